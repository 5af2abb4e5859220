namespace Dravo.Client;

/// <summary>The back key and changes of the window's size.</summary>
public sealed partial class UIMgr
{
    /// <summary>Had the focus in the last frame: the Enter that it gave it up for was its own.</summary>
    private InputField? m_field;

    /// <summary>Gave the focus up to a screen that opened above it, and takes it again when that one has gone.</summary>
    private InputField? m_coveredField;

    public static Vector2 desktopFullSize => CalcRealScreenSize();

    /// <summary>Left, bottom, right and top of the screen in the UI's world.</summary>
    public static Vector4 ScreenRect => s_screenRect;

    public static Vector2 CalcRealScreenSize() => UiRoot.Current?.Size ?? desktopSize;

    public void ScreenSizeChanged()
    {
        s_screenRect = CalcScreenRect();
        foreach (SceneObject ui in m_uiMap.Values.ToArray())
            if (ui is { IsDestroyed: false, ActiveSelf: true }) ui.GetComponent<XUI>()?.ScreenSizeChanged();
    }

    /// <summary>Keys reach the screens by their own ways; this copy changes nothing.</summary>
    public void OnKey(Key code) { }

    /// <summary>What the player deals with now: the screen that the back key is for.</summary>
    public XUI? FrontUI => FindFront(static ui => ui.TakesEscape);

    public void OnEscape()
    {
        if (!ConfigManager.misc.SupportEscape) return;
        if (FrontUI is { } top) top.OnEscape();
        else StartExitGame();
    }

    public void StartExitGame() => GlobalManager.instance.StartRoutine(GlobalManager.LeaveGame());

    public override void OnRenderFrameUpdate()
    {
        ReopenChangedTemplates();
        // A field that is being typed into takes the key for itself, until a screen opens above it.
        InputField? field = UiInput.Current?.Selected?.GetComponent<InputField>() is { IsFocused: true } focused ? focused : null;
        NoteTyping(field);
        ShareFocus(field);
        // While the game waits for its server, it takes no input.
        if (UiInput.Current is { IsRunning: true })
        {
            if (World.Current.Input.WentDown(Key.Escape) && field is null && (!IsFrontUnseen || IsUnseenPage)) OnEscape();
            if (World.Current.Input.WentDown(Key.Enter) && !IsFrontUnseen && (m_field ?? field) is not { TakesEnter: true }) FindFront(static ui => ui.TakesEnter)?.OnEnter();
        }
        m_field = field;
    }

    private XUI? FindFront(Predicate<XUI> takes)
    {
        XUI? top = null;
        foreach (SceneObject ui in m_uiMap.Values)
            if (IsUIStarted(ui) && ui.GetComponent<XUI>() is { } xui && takes(xui) && (top is null || xui.depth > top.depth)) top = xui;
        return top;
    }

    private void ShareFocus(InputField? field)
    {
        if (field is not null && IsCovered(field))
        {
            m_coveredField = field;
            field.IsFocused = false;
        }
        else if (m_coveredField is { } waiting && !(waiting.IsAlive() && waiting.Object.ActiveInHierarchy && IsCovered(waiting)))
        {
            m_coveredField = null;
            if (field is null && waiting.IsAlive()) waiting.IsFocused = true;
        }
    }

    private bool IsCovered(InputField field) => field.Object.GetComponentInParent<XUI>() is { } screen && FrontUI is { } front && front.depth > screen.depth;

    private static Vector4 CalcScreenRect()
    {
        Vector2 half = CalcRealScreenSize() / 2;
        return new Vector4(-half.X, -half.Y, half.X, half.Y);
    }
}
