/*
 * Checks that cell and world position agree: B is set down two cells along z from the reference
 * cell, and a mismatch is logged as an error.
 */
namespace Dravo.Client;

/// <summary>Puts a fighter into a cell of the field and finds it there again.</summary>
[ActorComponent(35)]
public sealed class GridTestController : TestControllerBase
{
    public override IEnumerator Test()
    {
        yield return StartRoutine(EnterBatteleState());
        yield return StartRoutine(CreateAHero());
        yield return StartRoutine(CreateBHero());
        TestFrontGrid();
    }

    private void TestFrontGrid()
    {
        if (m_bHero.IsNullOrDead()) return;
        GridManager grid = GridManager.instance;
        (int x, int z) = (grid.GetRefPosGX(), grid.GetRefPosGZ() + 2);
        m_bHero.SetPositionByGrid(x, z);
        m_bHero.SetForward(-grid.GetForwardDirection());
        // Computed from the position in the world, so it tests the way back. From reference cell
        // 4,3 the fighter goes to 4,5 and must be found in 4,5.
        XGridPos found = grid.GetGridPos(m_bHero.Position);
        if ((found.x, found.z) != (x, z)) Log.Error($"put into cell {x},{z} and found in {found.x},{found.z}");
    }
}
