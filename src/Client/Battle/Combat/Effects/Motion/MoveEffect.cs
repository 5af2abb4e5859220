/*
 * Start sends the bearer running to the middle of a grid ahead of him, and OnStop halts him
 * wherever he is by then.
 */
namespace Dravo.Client;

/// <summary>Lets its bearer walk some rows forward.</summary>
[EffectType("Move")]
public sealed class MoveEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override bool Start()
    {
        base.Start();
        if (!m_master.IsAlive()) return true;
        GridManager grid = GridManager.instance;
        int ahead = grid.GetFrontGrid(m_master, m_prop.Distance);
        // If that grid is missing or closed to him he stays where he is; no shorter way is tried.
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
