/*
 * Scrolls a texture from its first frame and, once Times seconds have passed, also moves the alpha
 * of its tint from SetColor_a towards SetColor_b. AutoRest chooses between FadeOnce and
 * FadeBackAndForth. Both change Col by Step, and OnFrame shows the result one frame later.
 */
namespace Dravo.Client;

/// <summary>Scrolls a material's texture and fades the alpha of its tint, one way or back and forth, ever faster.</summary>
public sealed class UvAnims : Component
{
    private const string Tint = "_TintColor";

    [Layout] public bool AutoDelete_a, AutoDelete_b, AutoRest, AutoRestOnce;
    [Layout] public float XscrollSpeed = 0.5f, YscrollSpeed = 0.5f;
    [Layout] public float ColoSpeed;

    /// <summary>Seconds until the fading begins.</summary>
    [Layout] public float Times;

    /// <summary>
    /// Only the alpha of SetColor_b counts; red, green and blue stay those of SetColor_a.
    /// </summary>
    [Layout] public Vector4 SetColor_a, SetColor_b;
    [Layout] public float timenum;

    private Vector4 Col, ToCol;
    private bool go, ex, gobool, exbool, exrest, gorest;
    private Material? m_material;
    private double m_fadesFrom;

    /// <summary>
    /// Alpha per frame, not per second: with ColoSpeed 2 and timenum starting at 0, the steps are
    /// 0, 0.002, 0.004.
    /// </summary>
    private float Step => timenum * ColoSpeed;

    protected override void OnStarted()
    {
        m_material = Object.GetComponent<Renderer>()?.Material;
        (Col, ToCol) = (SetColor_a, SetColor_b);
        m_material?.SetColour(Tint, Col);
        m_fadesFrom = World.Current.Clock.Time + Times;
        gobool = exbool = true;
    }

    protected override void OnFrame()
    {
        if (m_material is null) return;
        double now = World.Current.Clock.Time;
        m_material.SetTextureOffset("_MainTex", new Vector2((float)(now * XscrollSpeed % 1), (float)(now * YscrollSpeed % 1)));
        if (now < m_fadesFrom) return;
        m_material.SetColour(Tint, Col);
        if (AutoRest) FadeBackAndForth();
        else FadeOnce();
        timenum += 0.001f;
    }

    private void FadeOnce()
    {
        if (Col.W >= ToCol.W)
        {
            Col.W -= Step;
            if (AutoDelete_b && Col.W <= ToCol.W) Object.Destroy();
        }
        // Also runs right after a crossing above: 0.51 less 0.02 passes a target of 0.5, then
        // returns to 0.51.
        if (Col.W <= ToCol.W)
        {
            Col.W += Step;
            if (AutoDelete_a && Col.W >= ToCol.W) Object.Destroy();
        }
    }

    private void FadeBackAndForth()
    {
        // Picks the first direction once, as both permits are cleared together.
        if (Col.W >= ToCol.W && exbool) (ex, go, exbool, gobool) = (true, false, false, false);
        else if (Col.W <= ToCol.W && gobool) (go, ex, exbool, gobool) = (true, false, false, false);

        // From 0.2 to 0.8, go climbs and gorest descends. Zeroing timenum makes each leg start
        // slowly.
        if (go && (Col.W += Step) >= ToCol.W) (gorest, timenum, go) = (true, 0, false);
        if (gorest && (Col.W -= Step) <= SetColor_a.W) Turn(ref go, ref gorest);
        if (ex && (Col.W -= Step) <= ToCol.W) (exrest, timenum, ex) = (true, 0, false);
        if (exrest && (Col.W += Step) >= SetColor_a.W) Turn(ref ex, ref exrest);
    }

    /// <summary>Back where it began: over, or once more.</summary>
    private void Turn(ref bool again, ref bool back)
    {
        if (AutoRestOnce) Object.Destroy();
        else (again, timenum, back) = (true, 0, false);
    }
}
