/*
 * Looks up the bearer's grid in the current formation, teleports him there and turns him the way
 * his camp attacks.
 */
namespace Dravo.Client;

/// <summary>Puts its bearer back to its place in the formation.</summary>
[EffectType("TeleportBack")]
public sealed class TeleportBackEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override bool Start()
    {
        base.Start();
        // A lost bearer, a missing formation and a bearer without a place in it all come out as
        // NO_GRID, so one check below covers them.
        int grid = m_master.IsAlive()
            ? GlobalManager.instance.GetCurrentFormationController(m_master)?.FindPositionInFormation(m_master) ?? GridManagerBase.NO_GRID
            : GridManagerBase.NO_GRID;
        if (grid == GridManagerBase.NO_GRID)
        {
            Stop();
            return false;
        }
        MoveController.Teleport(m_master!, GridManager.instance.GetPlaceInField(grid), (SceneObject?)null);
        MoveController.SetForward(m_master!, GlobalManager.GetCampAttackDirection(m_master!));
        // Gets only the bearer and no place, so it has to follow the teleport.
        GridManager.instance.SetStandPos(m_master!);
        return true;
    }
}
