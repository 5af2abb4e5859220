namespace Dravo.Client;

/// <summary>Pulls its bearer to a ring around the middle of the attacked area; everybody stays on his own side of it.</summary>
[EffectType("Vortex")]
public sealed class VortexEffect(EffectRecord prop) : XObjectEffect(prop)
{
    private const float Radius = 1.04f;

    public override bool Start()
    {
        base.Start();
        if (m_master.IsNullOrDead()) return false;
        if (m_prop.AreaCenter is not Vector3 centre) return true;
        Vector3 at = m_master.Position;
        Vector3 way = at with { Y = GlobalManager.GetHeight(at.X, at.Z) } - centre;
        Vector3 goal = way == Vector3.Zero ? centre : centre + Vector3.Normalize(way) * Radius;
        m_master.GetComponent<PositionModifier>()?.ModifyPosition(goal, m_prop.Speed, keep_time);
        return true;
    }
}
