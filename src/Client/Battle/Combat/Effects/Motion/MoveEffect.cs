namespace Dravo.Client;

/// <summary>Lets its bearer walk some rows forward.</summary>
[EffectType("Move")]
public sealed class MoveEffect(JsonTree prop) : XObjectEffect(prop)
{
    public override bool Start()
    {
        base.Start();
        if (!m_master.IsAlive()) return true;
        GridManager grid = GridManager.instance;
        int ahead = grid.GetFrontGrid(m_master, m_prop.GetInt("distance"));
        if (ahead != GridManagerBase.NO_GRID && grid.IsGridCanComeIn(m_master, ahead))
            m_master.GetMoveController()?.RunToFixedPos(grid.GetGridCenter(ahead), MoveController.OwnSpeed);
        return true;
    }

    protected override void OnStop()
    {
        base.OnStop();
        m_master?.GetMoveController()?.StopMove();
    }
}

/// <summary>Pulls its bearer to a ring around the middle of the attacked area; everybody stays on his own side of it.</summary>
[EffectType("Vortex")]
public sealed class VortexEffect(JsonTree prop) : XObjectEffect(prop)
{
    private const float Radius = 1.04f;

    public override bool Start()
    {
        base.Start();
        if (m_master.IsNullOrDead()) return false;
        if (m_prop.GetObject("area_center") is not Vector3 centre) return true;
        Vector3 at = m_master.Position;
        Vector3 way = at with { Y = GlobalManager.GetHeight(at.X, at.Z) } - centre;
        Vector3 goal = way == Vector3.Zero ? centre : centre + Vector3.Normalize(way) * Radius;
        m_master.GetComponent<PositionModifier>()?.ModifyPosition(goal, m_prop.GetFloat("speed", 1), keep_time);
        return true;
    }
}
