namespace Dravo.Client;

public interface IXUI
{
    void OnForeground();
}

/// <summary>
/// Base of every screen. The manager opens it by its name; the hooks tell it that it is shown, shown again or closed.
/// Constructors set what kind of screen it is.
/// </summary>
public abstract partial class XUI : XUIBehaviour, IXUI
{
    public enum MODAL_TYPE { NONE = 0, MODAL = 1, MODAL_WITH_DARK = 2, MODAL_WITH_BLUR = 3 }

    public enum UI_TYPE { POP = 0, FULL_SCREEN = 1, TOP = 2 }

    public enum ANIMATION_MODE { NONE = 0, SCALE = 1, ALPHA = 2 }

    public int uiwidgetCount;
    public bool isSupportRestore;
    protected bool m_autoBringFront = true;
    protected string? m_mutexGroup;
    protected internal bool m_clickThrough;

    /// <summary>What lies below stays in reach, but Escape and Enter are for this pop-up.</summary>
    protected bool m_takesKeys;
    private MODAL_TYPE? m_modal;
    private ANIMATION_MODE? m_animationMode;
    private bool m_initOver;
    private bool m_hadSubject;
    private SceneObject? m_topFrame;
    private Action? m_startCallback;

    /// <summary>The name under which it is registered and opened.</summary>
    public string uiName => Object.Name;

    /// <summary>Unless the class says otherwise, windows have a dark shade and other screens have none.</summary>
    public MODAL_TYPE modal
    {
        get => m_modal ?? (Window is null ? MODAL_TYPE.NONE : MODAL_TYPE.MODAL_WITH_DARK);
        set => m_modal = value;
    }

    /// <summary>Opening it adds to the history for the way back.</summary>
    public bool isNeedGoBack { get; set; }

    /// <summary>It shows what the player has gained; what else there is to tell waits until it is closed.</summary>
    public bool holdsNews { get; protected set; }

    public UI_TYPE uiType { get; set; }

    /// <summary>Unless the class says otherwise, windows zoom and other screens come at once.</summary>
    public ANIMATION_MODE animationMode
    {
        get => m_animationMode ?? (Window is null ? ANIMATION_MODE.NONE : ANIMATION_MODE.SCALE);
        set => m_animationMode = value;
    }

    public string? mutexGroup
    {
        get => m_mutexGroup;
        set => m_mutexGroup = value;
    }

    public bool isFullScreenType => uiType == UI_TYPE.FULL_SCREEN;

    public int depth => Object.GetComponentInParent<Panel>()?.Depth ?? 0;

    /// <summary>The part that opens and closes with an animation and stops touches: the child "UI" or "ui".</summary>
    public SceneObject? topFrame => m_topFrame.IsAlive() ? m_topFrame : m_topFrame = Object.Find("UI") ?? Object.Find("ui");

    /// <summary>The parameters of the latest opening.</summary>
    internal JsonTree OpenedWith { get; private set; } = JsonTree.Empty;

    /// <summary>The player has closed it. When it opens again, nobody remembers where he had scrolled to.</summary>
    internal bool BeginsAnew { get; set; }

    /// <summary>Had the cursor when the keys were last for this screen; a tab's field counts as that of its page.</summary>
    internal InputField? TypedInto { get; set; }

    /// <summary>It has been closed, and only its animation still runs.</summary>
    internal bool IsLeaving { get; set; }

    /// <summary>It has opened by itself a moment ago, or long after it was asked for: presses are meant for what lay there before.</summary>
    internal bool IsUnseen => World.Current.Clock.UnscaledTime < UnseenUntil;

    internal double UnseenUntil { get; set; }

    /// <summary>What the back key is for. Toasts, overlays and pages of other screens leave it to what lies below.</summary>
    internal bool TakesEscape => m_initOver && !IsLeaving && TakesOver;

    /// <summary>While it is open, the player deals with it.</summary>
    internal bool TakesOver => isFullScreenType || (uiType == UI_TYPE.POP && (modal != MODAL_TYPE.NONE || m_takesKeys));

    /// <summary>Whom the Enter key is for: the screen of the back key, or what lies over it and says what to press.</summary>
    internal virtual bool TakesEnter => TakesEscape;

    /// <summary>
    /// What the screen is about is there: the player's guild, a festival. When it ends or is taken away, wherever that was decided,
    /// the manager closes the screen.
    /// </summary>
    protected virtual bool HasSubject => true;

    internal bool IsWithoutSubject => !HasSubject;

    private XWindow? Window => uiType == UI_TYPE.POP ? topFrame?.GetComponent<XWindow>() : null;

    /// <summary>The start step failed: the screen will never be ready.</summary>
    internal bool HasStartFailed { get; private set; }

    public void SetStartCallback(Action? cb) => m_startCallback = cb;

    public bool IsInitOver() => m_initOver;

    public bool IsActive() => Object.ActiveInHierarchy;

    public void MoveTo(Vector3 position)
    {
        if (topFrame is { } frame) frame.Position = position;
    }

    public override void OnStart() { }

    public virtual void OnShow(XEvent e)
    {
        InitModalType(modal);
        if (m_autoBringFront) UIMgr.instance.BringFront(this, null, true);
    }

    public virtual void OnRestore(XEvent e) => OnShow(e);

    /// <summary>
    /// The server's day has begun while the screen is open: one that can be told to draw itself again does so. What the player has chosen, typed or
    /// scrolled stays.
    /// </summary>
    public virtual void OnNewDay() => Object.SendMessage("UpdateUI");

    /// <summary>Does something again and again for as long as the screen is open. Call it once, when it starts.</summary>
    protected void Repeat(float seconds, Action action) => CallRepeatedly(seconds, seconds, () =>
    {
        if (IsActive()) action();
    });

    public virtual void OnClose(XEvent e)
    {
        if (!GlobalManager.isQuitting && m_autoBringFront) UIMgr.instance.BringBack(this);
    }

    /// <summary>A window that had closed itself for this one is there again: it has said how in this one's parameters, as "back_to".</summary>
    public virtual void CloseUI()
    {
        if (!Object.IsAlive()) return;
        Action? back = IsActive() && HasSubject ? OpenedWith.GetObject("back_to") as Action : null;
        UIMgr.instance.CloseUI(uiName);
        back?.Invoke();
    }

    /// <summary>The shade behind the screen was clicked. That closes a window that has a close button.</summary>
    public virtual void OnClickScreen() => Window?.Dismiss();

    public virtual void ScreenSizeChanged() => InitModalType(modal);

    /// <summary>The back key: a full screen goes back, a pop-up does the same as after a click beside it.</summary>
    public virtual void OnEscape()
    {
        if (isFullScreenType) GlobalManager.instance.currentState?.ReturnToLastUI();
        else OnClickScreen();
    }

    /// <summary>Knows a better press than a page's bright button, and shows it.</summary>
    public static Predicate<SceneObject>? ShowsBetter { get; set; }

    /// <summary>The Enter key presses the one bright button; news without a button has been read.</summary>
    public virtual void OnEnter()
    {
        List<Widget> bright = Object.GetComponentsInChildren<Widget>().FindAll(static widget => widget.Style is "button.primary" or "button.primary.large");
        if (bright.Count == 0 && holdsNews) OnClickScreen();
        else if (bright.Count == 1 && bright[0].Object.GetComponentInChildren<Button>() is { } button && ShowsBetter?.Invoke(button.Object) != true) UiInput.Current?.Click(button.Object);
    }

    public virtual void OnForeground() { }

    protected sealed override void OnStarted()
    {
        try
        {
            ListenToManager();
            m_initDepth = depth;
            xButton("Close")?.SetListener(CloseUI);
            // A close button of another name may have more to do; then the screen listens itself.
            Window?.CloseButton?.GetComponent<Button>()?.SetListener(CloseUI);
            xButton("BackToLastUI")?.SetListener(() => GlobalManager.instance.currentState?.ReturnToLastUI());
            BlockTouches();
            OnStart();
            m_initOver = true;
        }
        catch (Exception e)
        {
            HasStartFailed = true;
            Log.Exception(e);
            UIMgr.instance.DropFailedUI(this);
            return;
        }
        Action? callback = m_startCallback;
        m_startCallback = null;
        callback?.Invoke();
        // What was opened after it, and had started long ago, stands over it already.
        if (UIMgr.instance.GetCurrentUI() is { m_initOver: true, m_autoBringFront: true } latest && latest != this) UIMgr.instance.BringFront(latest, null, true);
    }

    /// <summary>The manager is about to show the screen, also when it is open already.</summary>
    internal void NoteOpening(JsonTree ps)
    {
        OpenedWith = ps;
        m_showing++;
        // What it is about may go before the screen has started.
        m_hadSubject = HasSubject;
    }

    /// <summary>True once after what it was about has gone. Whoever opened it without has nothing to lose.</summary>
    internal bool HasLostSubject()
    {
        bool had = m_hadSubject;
        m_hadSubject = HasSubject;
        return had && !m_hadSubject;
    }

    protected override void OnDisabled()
    {
        if (Object.ActiveInHierarchy) return;
        UiInput.Current?.NoteChange(Object);
        m_hadSubject = false;
        m_showing++;
        if (m_initOver) OnClose(XEvent.Empty);
    }

    private void ListenToManager()
    {
        EventController events = UIMgr.instance.eventService;
        events.SetEventListener("ui_show." + uiName, this, e => ShowWithWindows(OnShow, e), false);
        events.SetEventListener("ui_restore." + uiName, this, e => ShowWithWindows(OnRestore, e), false);
    }

    /// <summary>What stood over a page stands over the page's bar, too, so it comes last.</summary>
    private void ShowWithWindows(Action<XEvent> show, XEvent e)
    {
        show(e);
        if (isFullScreenType && !e.ps.GetBool("no_show_sub_ui")) UIOpenRecordMgr.instance.ShowSubUI(Object);
    }

    /// <summary>Touches on the window must not reach the shade behind it. News in a window without a button goes at any click.</summary>
    private void BlockTouches()
    {
        if (topFrame is not { } frame) return;
        if (m_clickThrough)
        {
            if (Window is { CloseButton: null }) frame.SetListener(OnClickScreen);
            return;
        }
        TouchArea area = frame.GetOrAddComponent<TouchArea>();
        area.FollowsWidget = true;
        area.FitToWidget();
    }

    private void InitModalType(MODAL_TYPE type)
    {
        if (type == MODAL_TYPE.NONE) XScreenModalShade.Hide(Object);
        else XScreenModalShade.Show(Object, type == MODAL_TYPE.MODAL_WITH_DARK, OnClickScreen);
    }
}
