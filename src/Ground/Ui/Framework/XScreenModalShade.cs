namespace Dravo.Client;

/// <summary>The shade behind a modal screen: it darkens what lies below and catches every touch beside the screen.</summary>
public sealed class XScreenModalShade : XUIBehaviour
{
    private const float LightAlpha = 0.1f;
    private const int FadeRadius = 30;

    private const float FadeTime = 0.15f;

    [Layout] public float darkAlpha = 0.6f;
    private float m_alpha;

    private static SceneObject? s_screenModalShade;

    public static string screenModalShadeName => "ScreenModalShade";

    /// <summary>The object in the start scene that all shades are copies of.</summary>
    public static SceneObject? screenModalShadeSource =>
        s_screenModalShade.IsAlive() ? s_screenModalShade : s_screenModalShade = UIMgr.uiRoot.FindSubObjectRecursive(screenModalShadeName);

    public static void Show(SceneObject ui, bool isDark, Action cb)
    {
        SceneObject shade = ui.FindSubObjectRecursive(screenModalShadeName) ?? Create(ui, isDark, cb);
        shade.SetActive(true);
        Widget widget = shade.GetComponent<Widget>()!;
        Vector2 size = UIMgr.desktopFullSize;
        (widget.Width, widget.Height) = ((int)size.X, (int)size.Y);
        shade.GetComponent<XTextureWithScreenMask>()!.SetMaskCenter(0, 0, 0, 0);
        TweenAlpha.Begin(shade, FadeTime, shade.GetComponent<XScreenModalShade>()!.m_alpha);
    }

    /// <summary>Goes with a window that closes.</summary>
    public static void FadeOut(SceneObject ui)
    {
        if (ui.FindSubObjectRecursive(screenModalShadeName) is { ActiveSelf: true } shade) TweenAlpha.Begin(shade, FadeTime, 0);
    }

    public static void Hide(SceneObject ui) => ui.FindSubObjectRecursive(screenModalShadeName)?.SetActive(false);

    /// <summary>Leaves a circle clear, which the player is to touch.</summary>
    /// <param name="radius">In pixels of the screen.</param>
    public void SetAreaHighlight(float center_x, float center_y, int radius) =>
        Object.GetComponent<XTextureWithScreenMask>()!.SetMaskCenter(center_x, center_y, radius, FadeRadius);

    protected override void OnDisabled() => Object.GetComponent<Widget>()!.Alpha = 0;

    private static SceneObject Create(SceneObject ui, bool isDark, Action cb)
    {
        int depth = UIMgr.GetMinDepth(ui) - 1;
        SceneObject source = screenModalShadeSource ?? throw new InvalidOperationException("the start scene has no " + screenModalShadeName);
        SceneObject shade = source.Clone(ui);
        shade.Name = screenModalShadeName;
        shade.SetParent(ui);
        Widget widget = shade.GetComponent<Widget>()!;
        widget.Depth = depth;
        XScreenModalShade kind = shade.GetComponent<XScreenModalShade>()!;
        kind.m_alpha = isDark ? kind.darkAlpha : LightAlpha;
        widget.Alpha = 0;
        shade.GetComponent<Button>()!.SetListener(cb);
        return shade;
    }
}
