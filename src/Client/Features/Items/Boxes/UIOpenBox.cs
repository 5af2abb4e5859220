/*
 * Moves a chest from its begin mark to its end mark, lets it pulse there and plays its opening
 * animation. ShowBoxUI passes the mode and the frame callback through the screen parameters to
 * OnShow, which resets the chest and starts the slide; the end of the slide calls Pulse. From
 * there a timer starts the animation in automatic mode, otherwise OnClickScreen does.
 */
namespace Dravo.Client;

/// <summary>A chest slides in and opens, by itself or at a touch. Whoever opened it hears of each frame and closes the screen.</summary>
[Screen("OpenBoxUI")]
public sealed class UIOpenBox : XUI
{
    private const string ScreenName = "OpenBoxUI";
    private const float SlideTime = 0.2f;
    private const float PulseTime = 0.5f;
    private const float PulseScale = 1.1f;

    /// <summary>
    /// Static so that animationFrameCount can be asked without the screen at hand. The sprite may
    /// be gone by then, so readers check IsAlive first and get 0 for a dead one.
    /// </summary>
    private static UISpriteAnimationEx? s_boxAnimation;

    private UISpriteAnimationEx.OnAnimationCallBack? m_cb;
    private bool m_autoOpenBox;

    public UIOpenBox()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        m_clickThrough = true;
    }

    public static int animationFrameCount => s_boxAnimation.IsAlive() ? s_boxAnimation.frameCount : 0;

    /// <param name="cb">Gets the number of each frame that is shown.</param>
    public static void ShowBoxUI(bool autoOpenBox, UISpriteAnimationEx.OnAnimationCallBack? cb) =>
        UIMgr.instance.ShowUI(ScreenName, JsonTree.Create("autoOpenBox", autoOpenBox, "cb", cb));

    public static void CloseBox() => UIMgr.instance.CloseUI(ScreenName);

    [Sample]
    private static void OpenSample() => ShowBoxUI(true, null);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_cb = e.ps.GetObject("cb") as UISpriteAnimationEx.OnAnimationCallBack;
        m_autoOpenBox = e.ps.GetBool("autoOpenBox");
        // Brings the layout up to date before the positions of "begin" and "end" are read below.
        Layouts.UpdateAll();
        SceneObject box = xSubObject("boxSprite")!;
        box.Position = xSubObject("begin")!.Position;
        box.LocalScale = Vector3.One;
        s_boxAnimation = box.GetComponentInChildren<UISpriteAnimationEx>()!;
        s_boxAnimation.active = false;
        s_boxAnimation.ResetSprite();
        s_boxAnimation.animationCallBack = m_cb;
        UITweenSequence slide = box.CheckAddComponent<UITweenSequence>();
        // CheckAddComponent can return the sequence of an earlier showing, whose steps would
        // otherwise run again.
        slide.Clear();
        slide.AddTweener(JsonTree.Create("type", "position", "duration", SlideTime, "position", xSubObject("end")!.Position, "world_space", true));
        slide.SetOnFinished(() => Pulse(box));
        slide.Begin();
    }

    public override void OnClickScreen()
    {
        if (!m_autoOpenBox && s_boxAnimation.IsAlive()) s_boxAnimation.Play();
    }

    public override void OnEscape() => CloseUI();

    private void Pulse(SceneObject box)
    {
        // The screen may have been closed during the slide.
        if (!IsActive()) return;
        TweenScale.Begin(box, PulseTime, new Vector3(PulseScale)).Repeat = TweenRepeat.PingPong;
        if (!m_autoOpenBox) return;
        TimeSequence time = Object.CheckAddComponent<TimeSequence>();
        time.Clear();
        // Counted from the start of the pulse, so the chest opens about 0.7 seconds after the
        // slide begins: 0.2 plus 0.5.
        time.AddDelayedAction(PulseTime, null, static (_, _) => s_boxAnimation!.Play());
        time.Begin();
    }
}
