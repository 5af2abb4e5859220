namespace Dravo.Client;

/// <summary>The back key and changes of the window's size.</summary>
public sealed partial class UIMgr
{
    /// <summary>Had the focus in the last frame: the Enter that it gave it up for was its own.</summary>
    private InputField? m_field;

    /// <summary>Whom the keys were for in the last frame.</summary>
    private XUI? m_keysFront;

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
        else if (!IsAnyAboutToOpen()) StartExitGame();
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
            if (World.Current.Input.WentDown(Key.Enter) && !IsFrontUnseen && (m_field ?? field) is not { TakesEnter: true } && FindFront(static ui => ui.TakesEnter) is { } front
                && !UiInput.Current.IsEnterMeantForAnother(front.Object)) front.OnEnter();
        }
        m_field = field;
    }

    /// <summary>The key is meant for a fight that is about to begin, or a page that hasn't had its first frame yet.</summary>
    private bool IsAnyAboutToOpen()
    {
        if (GlobalManager.instance.currentState is { isBattle: true }) return true;
        foreach (SceneObject ui in m_uiMap.Values)
            if (ui is { IsDestroyed: false, ActiveSelf: true } && ui.GetComponent<XUI>() is { TakesOver: true } xui && !xui.IsInitOver()) return true;
        return false;
    }

    private XUI? FindFront(Predicate<XUI> takes)
    {
        XUI? top = null;
        foreach (SceneObject ui in m_uiMap.Values)
            if (IsUIStarted(ui) && ui.GetComponent<XUI>() is { } xui && takes(xui) && (top is null || xui.depth > top.depth)) top = xui;
        return top;
    }

    /// <summary>A field gives the focus up to what opens above its screen, and takes it again when that has gone.</summary>
    private void ShareFocus(InputField? field)
    {
        XUI? screen = field?.Object.GetComponentInParent<XUI>(), front = FrontUI;
        bool isCovered = screen is not null && front?.depth > screen.depth;
        if (isCovered) field!.IsFocused = false;
        if (front == m_keysFront)
        {
            // That of a window which comes or goes is none of the screen below.
            if (front is not null && !isCovered && (screen == front || screen is not { TakesOver: true })) front.TypedInto = field;
            return;
        }
        m_keysFront = front;
        if (screen is not { IsLeaving: false } && front?.TypedInto is { } waiting && waiting.IsAlive()) waiting.IsFocused = true;
    }

    private static Vector4 CalcScreenRect()
    {
        Vector2 half = CalcRealScreenSize() / 2;
        return new Vector4(-half.X, -half.Y, half.X, half.Y);
    }
}
