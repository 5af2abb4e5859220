/*
 * Stretches the line renderers of an effect between an attach point on the source and one on the
 * target. Init finds both points and then the lines, and Follow draws them again as the fighters
 * move. All lines share the same two ends, and a child named "Hit", if there is one, is kept at
 * the target's end.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>The picture of a beam between attach points of two fighters.</summary>
[FxKind("chain")]
public sealed class ChainFxEffect : FlightFxEffect
{
    private readonly List<LineRenderer> m_lineRenders = [];
    private SceneObject? m_from;
    private SceneObject? m_to;
    private SceneObject? m_internal_hit_fx;

    public override void Init(FxRecord ps)
    {
        // Lines and ends are set before base.Init, so that a Follow during it would not meet those
        // of an earlier use.
        m_lineRenders.Clear();
        m_from = ps.SrcObject is { IsDestroyed: false } src ? AttachPointOf(src, ps.SrcBone) : null;
        m_to = ps.TargetObject is { IsDestroyed: false } target ? AttachPointOf(target, ps.TgtBone) : null;
        base.Init(ps);
        // The lines are set up only if the base has left the effect in the INITED state.
        if (State == STATE.INITED) SetUpLines();
    }

    public override void Dispose()
    {
        // The ends are reset while the list still holds the lines; after Clear they could not be
        // reached from here.
        foreach (LineRenderer line in m_lineRenders) line.From = line.To = default;
        m_lineRenders.Clear();
        (m_from, m_to, m_internal_hit_fx) = (null, null, null);
        base.Dispose();
    }

    protected override void Follow(Flight flight) => Draw();

    private void Draw()
    {
        // When either point is gone nothing is drawn anew, and the lines stay where they were
        // last.
        if (m_from.IsAlive() && m_to.IsAlive()) Draw(SeenPlace.OfPoint(m_from), SeenPlace.OfPoint(m_to));
    }

    private void SetUpLines()
    {
        if (!m_fx.IsAlive()) return;
        m_internal_hit_fx = m_fx.Find("Hit");
        m_fx.GetComponentsInChildren(m_lineRenders);
        string start = m_prop.Color1, end = m_prop.Color2;
        // Both names are needed: with just one given, the lines keep the colours they have.
        if (start.Length > 0 && end.Length > 0)
            foreach (LineRenderer line in m_lineRenders) (line.StartColour, line.EndColour) = (ColourOf(start), ColourOf(end));
        Draw();
    }

    private void Draw(Vector3 from, Vector3 to)
    {
        foreach (LineRenderer line in m_lineRenders) (line.From, line.To) = (from, to);
        if (m_internal_hit_fx.IsAlive()) m_internal_hit_fx.Position = to;
    }

    private static Vector4 ColourOf(string name)
    {
        SKColorF colour = XColorTable.NameToColor(name);
        return new Vector4(colour.Red, colour.Green, colour.Blue, colour.Alpha);
    }
}
