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
        Tint(m_hero, new Vector4(colour.Red, colour.Green, colour.Blue, colour.Alpha));
    }

    public override void Dispose()
    {
        if (m_hero.IsAlive()) Tint(m_hero, s_neutral);
        m_hero = null;
        base.Dispose();
    }

    private static void Tint(SceneObject hero, Vector4 colour)
    {
        hero.GetComponentsInChildren(s_renderers, includeInactive: true);
        foreach (Renderer renderer in s_renderers)
            if (renderer.Material.Shader.Length > 0) renderer.Material.SetColour(Colour, colour);
    }
}
