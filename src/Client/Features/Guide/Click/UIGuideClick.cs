namespace Dravo.Client;

/// <summary>A hand that points at a widget of another screen, or at something in the scene, and passes the click on.</summary>
[Screen("GuideClickUI")]
public sealed partial class UIGuideClick : XUI
{
    private const float SpeakerScale = 0.8f;
    private const float LengthOfHand = 88;
    private const string EditionWithOwnGuide = "zoduzoda";

    private JsonTree m_cfg = JsonTree.Empty;
    private Action<JsonTree>? m_cb;
    private bool m_cancel = true;
    private SceneObject? m_target_wg;
    private SceneObject? m_ui;
    private Action? m_stopListening;

    /// <summary>None since the shade was laid anew: it has no hole yet.</summary>
    private Vector3? m_pointsAt;

    /// <summary>The figure of who explains.</summary>
    internal static string SpeakerModel =>
        HeroController.android_package_name == EditionWithOwnGuide && ResourceManager.serverConfig.GetString("edition_guide_res_path") is { Length: > 0 } own
            ? own : ConfigManager.misc.GuideEnvoyResPath;

    /// <summary>What the hand shows now.</summary>
    internal static JsonTree? Shown => UIMgr.instance.IsUIActive("GuideClickUI") ? UIMgr.instance.FindUI("GuideClickUI")!.GetComponent<UIGuideClick>()!.m_cfg : null;

    /// <summary>It covers nothing, so it may also point at a question.</summary>
    public UIGuideClick() => m_clickThrough = true;

    internal override bool TakesEnter => IsInitOver() && !IsLeaving;

    private SceneObject ClickHand => xSubObject("Btn")!;

    private SceneObject sayArea => xSubObject("SayArea")!;

    /// <param name="cfg">"ui" and "widget_path" name the target; "is_force" darkens everything else, "words" is what is said.</param>
    /// <param name="cb">Gets "cancel": whether the screen closed without the click.</param>
    public static void ShowGuideClickUI(JsonTree cfg, Action<JsonTree>? cb) => UIMgr.instance.ShowUI("GuideClickUI", JsonTree.Create("cfg", cfg, "cb", cb));

    [Sample]
    private static void OpenSample() => ShowGuideClickUI(JsonTree.Create("widget_path", UIMgr.uiRoot.Name, "words", "s_ok"), null);

    public override void OnStart()
    {
        base.OnStart();
        // The hand may lie over a neighbour of its target.
        foreach (string part in (string[])["Btn", "FromBelow", "FromAbove"]) xSubObject(part)!.SetListener(PassOn);
    }

    public override void OnShow(XEvent e)
    {
        Tell(isCancelled: true); // whoever waits for a hand in whose place another comes would wait for ever
        m_cfg = e.ps.GetSubJsonTree("cfg") ?? JsonTree.Empty;
        m_cb = e.ps.GetObject("cb") as Action<JsonTree>;
        m_cancel = true;
        modal = m_cfg.GetBool("is_force") ? MODAL_TYPE.MODAL_WITH_DARK : MODAL_TYPE.NONE;
        base.OnShow(e);
        m_stopListening?.Invoke();
        m_ui = UIMgr.instance.FindUI(m_cfg.GetString("ui"));
        // In a long list, what is out of sight has nothing yet that could be pressed.
        if (m_ui?.FindSubObjectRecursiveByPath(m_cfg.GetString("widget_path")) is { } place) ScrollView.At(place)?.SetSceneObjectOnView(place, true);
        m_target_wg = FindTarget(m_cfg.GetString("ui"), m_cfg.GetString("widget_path"));
        if (m_target_wg is null)
        {
            CloseUI();
            return;
        }
        ListenToTarget();
        m_pointsAt = null;
        Point();
        Say(m_cfg.GetString("words"));
        if (TestManager.instance.isTesting) NextFrame(_ => End());
    }

    public override void ScreenSizeChanged()
    {
        base.ScreenSizeChanged();
        m_pointsAt = null;
    }

    /// <summary>The hand goes along with a window that still opens, and leaves with its target.</summary>
    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        if (m_target_wg is not { IsDestroyed: false, ActiveInHierarchy: true })
        {
            CloseUI();
            return;
        }
        // Another page of the screen below has come to the front, which is no reason to cover the hand and its words.
        if (UIMgr.uiRoot.Children.Any(ui => ui.ActiveSelf && ui.GetComponent<XUI>() is { modal: MODAL_TYPE.NONE, mutexGroup.Length: > 0 } page && page.depth > depth))
            UIMgr.instance.BringFront(this, null, true);
        Point();
    }

    /// <summary>A shade that can't be clicked away must not hold anybody.</summary>
    public override void OnEscape() => CloseUI();

    public override void OnEnter() => PassOn();

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        m_stopListening?.Invoke();
        m_stopListening = null;
        Tell(m_cancel);
    }

    private void Tell(bool isCancelled)
    {
        Action<JsonTree>? callback = m_cb;
        m_cb = null;
        if (!GlobalManager.isQuitting) callback?.Invoke(JsonTree.Create("cancel", isCancelled));
    }

    /// <summary>What there is to be clicked of a widget; without a screen, something in the scene.</summary>
    internal static SceneObject? FindTarget(string screen, string path)
    {
        if (UIMgr.instance.FindUI(screen) is not { } ui) return GlobalManager.FindObject("/" + path.TrimStart('/'));
        SceneObject? found = ui.FindSubObjectRecursiveByPath(path);
        return Seen<Button>(found) ?? Seen<TouchEvents>(found);
    }

    private static SceneObject? Seen<T>(SceneObject? below) where T : Component =>
        below?.GetComponentsInChildren<T>().Select(static part => part.Object).FirstOrDefault(static o => o.GetComponent<Widget>()?.Enabled != false);

    /// <summary>Whoever clicks beside the hand, but on what it points at, has understood, too.</summary>
    private void ListenToTarget()
    {
        if (m_ui is null) return;
        TouchEvents events = TouchEvents.Of(m_target_wg!);
        Action<SceneObject>? own = events.Click;
        Action<SceneObject> heard = clicked =>
        {
            End();
            own?.Invoke(clicked);
        };
        events.Click = heard;
        m_stopListening = () =>
        {
            if (events.Click == heard) events.Click = own;
        };
    }

    private void Point()
    {
        SceneObject target = m_target_wg!;
        Vector3 place = m_ui is null ? UIMgr.WorldPosToUIWorldPos(target.Position) : PlaceOn(target);
        if (place == m_pointsAt) return;
        m_pointsAt = ClickHand.Position = place;
        bool isLow = place.Y - UIMgr.ScreenRect.Y < LengthOfHand;
        xSubObject("FromBelow")!.SetActive(!isLow);
        xSubObject("FromAbove")!.SetActive(isLow);
        if (modal == MODAL_TYPE.MODAL_WITH_DARK) HighlightHand();
        if (sayArea.ActiveSelf) PlaceWords();
    }

    /// <summary>The middle. Where a click on the shade goes on, the last line of the window, which says so: anything behind the shade would seem to be meant.</summary>
    private Vector3 PlaceOn(SceneObject target)
    {
        Widget? widget = target.GetComponent<XScreenModalShade>() is null ? target.GetComponent<Widget>() : LastLine();
        if (widget is null) return target.Position;
        Vector3[] corners = widget.WorldCorners;
        return (corners[0] + corners[2]) / 2;
    }

    private Label? LastLine() => m_ui!.GetComponent<XUI>()?.topFrame?.GetComponentsInChildren<Label>()
        .Where(static label => label.Text.Length > 0).MinBy(static label => label.WorldCorners[0].Y);

    private void HighlightHand()
    {
        Vector3[] corners = ClickHand.GetComponent<Widget>()!.WorldCorners;
        int radius = (int)MathF.Round((corners[2].X - corners[0].X) / 2 * (UiRoot.Current?.Scale ?? 1));
        Object.GetComponentInChildren<XScreenModalShade>()?.SetAreaHighlight(ClickHand.Position.X, ClickHand.Position.Y, radius);
    }

    private void PassOn()
    {
        SceneObject? target = m_target_wg;
        End();
        if (target.IsAlive()) UiInput.Current?.Click(target);
    }

    private void End()
    {
        m_cancel = false;
        CloseUI();
    }
}
