/*
 * Registers the interface's screens by object name and answers whether one is known, shown or
 * started. OnCreated publishes the manager as `instance`, sizes the root, registers the screens
 * already placed under it and sets up events and input, so nothing that goes through `instance`
 * works before it has run; OnDestroyed unhooks from the root and gives the singleton up. The
 * current screens are static and can outlast both their objects and a manager, so they are checked
 * for life on reading.
 */
namespace Dravo.Client;

/// <summary>Opens, stacks and closes screens by name, and keeps closed ones for a while.</summary>
public sealed partial class UIMgr : XSmartBehaviour
{
    /// <summary>Children of the UI's root that are no screens.</summary>
    private static readonly string[] s_noScreens = ["Camera", "hudRoot", "Resources", "ScreenModalShade", "ScreenMask", "uiObjectPool"];

    /// <summary>
    /// Copied into the root only in OnCreated, so a later change does not reach the root from
    /// there.
    /// </summary>
    public static Vector2 desktopSize = new(1280, 800);

    private static UIMgr? s_instance;
    private static SceneObject? s_currentFullScreenUI;
    private static SceneObject? s_currentUI;
    private static Vector4 s_screenRect;
    /// <summary>
    /// An entry does not prove that its object still lives, which is why the queries below test
    /// IsDestroyed as well.
    /// </summary>
    private readonly Dictionary<string, SceneObject> m_uiMap = [];
    private XUI? m_lastForeground;
    private TemplateWatcher? m_watcher;

    public static UIMgr instance => s_instance ?? throw new InvalidOperationException("the screen manager is not running");

    /// <summary>Tells of screens that are shown ("ui_show."), shown again ("ui_restore.") and closed ("ui_close.").</summary>
    public EventController eventService { get; private set; } = null!;

    public static SceneObject uiRoot => UiRoot.Current?.Object ?? throw new InvalidOperationException("there is no interface");

    public override void OnStart()
    {
        StartSmartUpdate();
        s_screenRect = CalcScreenRect();
        Vector2 size = desktopFullSize;
        Screen screen = World.Current.Screen;
        Log.Info($"Screen desktopFullSize {size.X},{size.Y},{screen.Width},{screen.Height}");
    }

    public SceneObject? FindUI(string name) => m_uiMap.GetValueOrDefault(name);

    public bool IsUIActive(string name) => FindUI(name) is { IsDestroyed: false, ActiveSelf: true };

    public bool IsUIStarted(SceneObject? ui) => ui is { IsDestroyed: false, ActiveSelf: true } && ui.GetComponent<XUI>() is { isStarted: true };

    public XUI? GetCurrentUI() => s_currentUI.IsAlive() ? s_currentUI.GetComponentInChildren<XUI>() : null;

    public XUI? GetCurrentFullScreenUI() => s_currentFullScreenUI.IsAlive() ? s_currentFullScreenUI.GetComponentInChildren<XUI>() : null;

    /// <summary>Calls a marked method of an open screen by its name. One that opens just now reads everything anew by itself.</summary>
    public void OnEvent(string uiname, string eventName, object? userdata)
    {
        // An unknown or hidden screen, or one without an XUI, drops the event; nothing is queued
        // for later.
        if (FindUI(uiname) is { ActiveInHierarchy: true } ui && ui.GetComponent<XUI>()?.IsInitOver() == true) ui.SendMessage(eventName, userdata);
    }

    public void ResetAllUI()
    {
        // The way back and the recently used list go together with the map, so neither leads to a
        // destroyed screen.
        UIOpenRecordMgr.instance.ClearUIRecord();
        m_recentlyUseUIList.Clear();
        foreach (SceneObject ui in m_uiMap.Values) ui.Destroy();
        m_uiMap.Clear();
    }

    protected override void OnCreated()
    {
        UIOpenRecordMgr.instance.ClearUIRecord();
        m_waitInterval = 5;
        // Statics survive an earlier manager, so its current screens are dropped as this one takes
        // over.
        s_instance = this;
        (s_currentUI, s_currentFullScreenUI) = (null, null);
        UiRoot root = uiRoot.GetComponent<UiRoot>()!;
        root.ManualHeight = (int)desktopSize.Y;
        root.ManualWidth = (int)desktopSize.X;
        SharedMaterialLib.Init();
        root.ScreenArranged += ScreenSizeChanged;
        RegisterPlacedScreens(root.Object);
        Log.Info("ui cache count " + s_uiCacheCount);
        eventService = root.Object.CheckAddComponent<EventController>();
        eventService.isAutoUpdate = true;
        SceneObject handler = Object.CheckCreateChildObject("msg_handler");
        handler.CheckAddComponent<GenericMessageHandler>();
        UiInput.GenericHandler = handler;
        // An object with no XUI above it matches neither pattern and keeps receiving touches.
        UiInput.IsDeaf = static touched => touched.GetComponentInParent<XUI>() is { IsLeaving: true } or { IsUnseen: true };
        if (UiTemplates.SourceFolder is { } sources) m_watcher = new TemplateWatcher(sources);
    }

    protected override void OnDestroyed()
    {
        m_watcher?.Dispose();
        // Uses UiRoot.Current because the uiRoot property throws when the root has already gone.
        if (UiRoot.Current is { } root) root.ScreenArranged -= ScreenSizeChanged;
        // A newer manager may have taken the place already, and its registration must stay.
        if (s_instance == this) s_instance = null;
    }

    private void RegisterPlacedScreens(SceneObject root)
    {
        // Loops over a copy, so a change to the children on the way cannot upset the enumeration.
        foreach (SceneObject child in root.Children.ToArray())
        {
            // Has to come before the skip below: "Resources" is no screen, yet it must be hidden.
            if (child.Name == "Resources") child.SetActive(false);
            if (s_noScreens.Contains(child.Name)) continue;
            // Of two children with the same name the later one stays in the map, though both are
            // hidden.
            m_uiMap[child.Name] = child;
            child.SetActive(false);
        }
    }
}
