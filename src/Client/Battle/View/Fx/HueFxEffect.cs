/*
 * Colours the renderers of the source object while the effect runs, and on its end gives them the
 * colour of the newest tint still on that object, or the neutral one. The running effects are
 * found through FxBuilder's list, whose order decides which is newest.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>Tints a whole fighter for as long as it lasts.</summary>
[FxKind("color_hue")]
public sealed class HueFxEffect : FxEffect
{
    private const string Colour = "_Color";

    private static readonly List<Renderer> s_renderers = [];
    private static readonly Vector4 s_neutral = new(0.5f);

    private SceneObject? m_hero;
    private Vector4 m_colour;

    public override void Init(FxRecord ps)
    {
        base.Init(ps);
        m_hero = ps.SrcObject;
        if (!m_hero.IsAlive())
        {
            OnPlayOver();
            return;
        }
        SKColorF colour = XColorTable.NameToColor(ps.Color1);
        m_colour = new Vector4(colour.Red, colour.Green, colour.Blue, colour.Alpha);
        Tint(m_hero, m_colour);
    }

    public override void Dispose()
    {
        SceneObject? hero = m_hero;
        // Cleared before the search, because this effect is still in the builder's list while it
        // is disposed and would otherwise find itself. If red and then blue were set, the end of
        // blue brings back red.
        m_hero = null;
        if (hero.IsAlive()) Tint(hero, NewestOn(hero)?.m_colour ?? s_neutral);
        base.Dispose();
    }

    /// <summary>Who is angry twice stays red until both are over.</summary>
    private static HueFxEffect? NewestOn(SceneObject hero) =>
        FxBuilder.IsThere ? FxBuilder.instance.fxs.FindLast(fx => fx is HueFxEffect tint && tint.m_hero == hero) as HueFxEffect : null;

    private static void Tint(SceneObject hero, Vector4 colour)
    {
        hero.GetComponentsInChildren(s_renderers, includeInactive: true);
        foreach (Renderer renderer in s_renderers)
            if (renderer.Material.Shader.Length > 0) renderer.Material.SetColour(Colour, colour);
    }
}
