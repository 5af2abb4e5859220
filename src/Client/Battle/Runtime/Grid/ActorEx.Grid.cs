namespace Dravo.Client;

/// <summary>Places on the battle grid.</summary>
public static partial class ActorEx
{
    public static void SetPositionByGrid(this SceneObject o, int x, int z) => o.Position = GridManager.instance.GetGridCenter(x, z);

    public static Vector3 GetGridPosition(this SceneObject o) => GridManager.instance.GetGridCenter(o.Position);

    public static Vector3 GetGridPositionXZ(this SceneObject o) => GridManager.instance.GetGridCenterXZ(GridManager.instance.GetGridID(o));

    /// <summary>The cell some rows ahead as the actor faces, nearer where the field ends; -1 when there is none.</summary>
    public static int GetFrontGrid(this SceneObject actor, int d) => GridManager.instance.GetFrontGrid(actor, d);

    public static int GetRearGrid(this SceneObject actor, int d) => GridManager.instance.GetRearGrid(actor, d);

    public static Vector3? GetFrontGridPosition(this SceneObject actor, int d) => CenterOf(actor.GetFrontGrid(d));

    public static Vector3? GetRearGridPosition(this SceneObject actor, int d) => CenterOf(actor.GetRearGrid(d));

    private static Vector3? CenterOf(int grid) => grid == GridManagerBase.NO_GRID ? null : GridManager.instance.GetGridCenter(grid);
}
