/*
 * Moves the bearer once, in Start, to a free grid near the place in front of the first target, or
 * stops and returns false.
 */
namespace Dravo.Client;

/// <summary>Puts its bearer in front of the attack's first target.</summary>
[EffectType("Teleport")]
public sealed class TeleportEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override bool Start()
    {
        base.Start();
        // Only the first target counts: if it is gone or has no place before it, the others aren't
        // tried.
        if (m_master.IsAlive() && m_prop.Targets is List<SceneObject> { Count: > 0 } targets
            && targets[0].IsAlive() && targets[0].GetFrontGridPosition(1) is { } place)
        {
            GridManager grid = GridManager.instance;
            MoveController.Teleport(m_master, grid.GetGridCenter(grid.FindNearestFreeGrid(m_master, place)), targets[0]);
            grid.SetStandPos(m_master);
            return true;
        }
        Stop();
        return false;
    }
}
