/*
 * Maps packed cell ids to GridInfo records, created on first need and recycled through a queue
 * when the grid is reset. SetStandPos and ClearStandPos follow where fighters are, SetWantGo and
 * ClearWantGo hold claims on cells they head for, and IsGridCanComeIn joins both with the terrain
 * flag. Reset must run with the spawn object before positions are turned into cells, because it
 * sets the axes and bounds the base class computes with. The distance helpers count in cells,
 * except the XZ ones, which give world lengths.
 */
namespace Dravo.Client;

/// <summary>
/// The battle grid: who stands or wants to stand in which cell. Where a fighter finds room is in GridManager.Search.cs.
/// </summary>
public sealed partial class GridManager : GridManagerBase
{
    private static GridManager? s_instance;

    private readonly Dictionary<int, GridInfo> m_grids = [];
    private readonly Queue<GridInfo> m_freeGrids = new();

    public static GridManager instance => s_instance ?? throw new InvalidOperationException("the battle grid has not started");

    public override void OnStart() => s_instance = this;

    protected override void OnCreated() => s_instance = this;

    /// <summary>After a scene was loaded: a battle scene marks side A's place, any other leaves the grid alone.</summary>
    public void Reset()
    {
        if (World.Current.Find(BattleState.MP_SPAWN_POINT) is { } sp) Reset(sp);
    }

    public void Reset(SceneObject sp)
    {
        // Cells are dropped before SetRefObject because their cached flags were derived from the
        // old bounds.
        foreach (GridInfo info in m_grids.Values) FreeGridInfo(info);
        m_grids.Clear();
        SetRefObject(sp);
    }

    public GridInfo? GetGridInfo(int grid_id) => m_grids.GetValueOrDefault(grid_id);

    public GridInfo? GetGridInfo(int x, int z) => GetGridInfo(ComposeGridID(x, z));

    public GridInfo? GetGridInfo(int grid_id, bool createifnotexist) =>
        createifnotexist ? GetOrCreate(grid_id) : GetGridInfo(grid_id);

    /// <summary>
    /// A living fighter that stands here goes before one on its way; the latter is returned without
    /// a check that it lives.
    /// </summary>
    public SceneObject? GetGridHero(XGridPos pos)
    {
        if (GetGridInfo(pos.x, pos.z) is not { } info) return null;
        return info.standing_master.IsAlive() ? info.standing_master : info.moving_in_master;
    }

    /// <summary>Registers the fighter in the cell where it is now.</summary>
    public void SetStandPos(SceneObject go)
    {
        // The old cell comes from the fighter's property, since its position may already have
        // moved on. Clearing comes first: ClearStandMaster writes NO_GRID and would wipe the new
        // id.
        int old = StandGrid(go);
        int now = GetGridID(go);
        if (old == now) return;
        GetGridInfo(old)?.ClearStandMaster(go);
        GetOrCreate(now).SetStandMaster(go);
    }

    public void ClearStandPos(SceneObject go) => GetGridInfo(StandGrid(go))?.ClearStandMaster(go);

    /// <summary>
    /// Replaces an earlier claim without asking, so check IsGridCanComeIn first.
    /// </summary>
    public void SetWantGo(SceneObject go, int grid_id) => GetOrCreate(grid_id).SetMovingInMaster(go);

    public void ClearWantGo(SceneObject go, int grid_id)
    {
        // Another fighter may have claimed the cell meanwhile; its claim must survive.
        if (GetGridInfo(grid_id) is { } info && info.moving_in_master == go) info.ClearMovingInMaster();
    }

    /// <param name="b">0 for what the field's range says.</param>
    public void SetBlockFlag(int x, int z, int b) =>
        GetOrCreate(ComposeGridID(x, z)).m_navigable = b == 0 ? RangeFlag(x, z) : b;

    public bool IsGridCanComeIn(SceneObject go, int x, int z) => IsGridCanComeIn(go, ComposeGridID(x, z));

    public bool IsGridCanComeIn(SceneObject go, int gridID)
    {
        // Creates the record even for a mere question, so that the flag can be cached in it.
        GridInfo info = GetOrCreate(gridID);
        return info.CanComeIn(go) && Grid_Nav.IsNavigable(go, Flag(info));
    }

    /// <summary>Looks at the ground only, not at who stands there.</summary>
    public bool IsHaveTerrainBlock(SceneObject go, int grid_id) => !Grid_Nav.IsNavigable(go, Flag(GetOrCreate(grid_id)));

    public Vector3 GetForwardDirection() => m_zdir;

    public Vector3 GetRightDirection() => m_xdir;

    public Vector3 GetUpDirection() => m_ydir;

    /// <summary>The side's attack direction.</summary>
    public Vector3 GetForwardDirection(SceneObject go) => go.IsMainPlayerHero() ? m_zdir : -m_zdir;

    public Vector3 GetRightDirection(SceneObject go) => go.IsMainPlayerHero() ? m_xdir : -m_xdir;

    /// <summary>
    /// Goes by where the fighter looks, not by its side; looking exactly sideways gives -1.
    /// </summary>
    public int GetDirZFactor(SceneObject hero) => Vector3.Dot(hero.Forward, m_zdir) > 0 ? 1 : -1;

    public int GetForwardFactor(SceneObject hero) => GetDirZFactor(hero);

    public Vector3 GetRefPos() => m_transform?.Position ?? Vector3.Zero;

    public SceneObject? GetRefTransform() => m_transform;

    public int GetGridZDistance(Vector3 pos1, Vector3 pos2)
    {
        GetGridXZ(pos1, out _, out int z1);
        GetGridXZ(pos2, out _, out int z2);
        return Math.Abs(z1 - z2);
    }

    /// <summary>
    /// Whole cells, cut down: offsets of 2 columns and 2 rows give 8, whose root 2.83 becomes 2.
    /// </summary>
    public int GetGridDistance(Vector3 pos1, Vector3 pos2) => (int)MathF.Sqrt(GetGridDistanceSquare(pos1, pos2));

    public static int GetGridDistance(int grid1, int grid2) => (int)MathF.Sqrt(GetGridDistanceSquare(grid1, grid2));

    public static int GetGridDistance(int x1, int z1, int x2, int z2) =>
        (int)MathF.Sqrt(GetGridDistanceSquare(x1, z1, x2, z2));

    public int GetGridDistanceSquare(Vector3 pos1, Vector3 pos2)
    {
        GetGridXZ(pos1, out int x1, out int z1);
        GetGridXZ(pos2, out int x2, out int z2);
        return GetGridDistanceSquare(x1, z1, x2, z2);
    }

    public static int GetGridDistanceSquare(int grid1, int grid2)
    {
        GetGridXZ(grid1, out int x1, out int z1);
        GetGridXZ(grid2, out int x2, out int z2);
        return GetGridDistanceSquare(x1, z1, x2, z2);
    }

    /// <summary>
    /// A column and a row count the same here although a cell measures 2.6 by 1.6, so compare the
    /// result with cell ranges, not world lengths.
    /// </summary>
    public static int GetGridDistanceSquare(int x1, int z1, int x2, int z2) => (x1 - x2) * (x1 - x2) + (z1 - z2) * (z1 - z2);

    public static float SqrDistanceXZ(Vector3 p1, Vector3 p2) => (p1.X - p2.X) * (p1.X - p2.X) + (p1.Z - p2.Z) * (p1.Z - p2.Z);

    public static float DistanceXZ(Vector3 p1, Vector3 p2) => MathF.Sqrt(SqrDistanceXZ(p1, p2));

    /// <summary>
    /// NO_GRID for a fighter without a property controller or without a registered cell.
    /// </summary>
    private static int StandGrid(SceneObject go) => go.GetPropController()?.GetInt("grid_id", NO_GRID) ?? NO_GRID;

    private GridInfo GetOrCreate(int grid_id)
    {
        if (m_grids.TryGetValue(grid_id, out GridInfo? info)) return info;
        info = AllocateGrid(grid_id);
        m_grids.Add(grid_id, info);
        return info;
    }

    private GridInfo AllocateGrid(int grid_id)
    {
        if (!m_freeGrids.TryDequeue(out GridInfo? info)) info = new GridInfo();
        info.Reset(grid_id);
        return info;
    }

    private void FreeGridInfo(GridInfo info)
    {
        info.Reset(NO_GRID);
        m_freeGrids.Enqueue(info);
    }

    private int Flag(GridInfo info)
    {
        // The range is checked once per cell and kept until the grid is reset or SetBlockFlag
        // overwrites it.
        if (info.m_navigable is { } known) return known;
        GetGridXZ(info.m_gridID, out int x, out int z);
        info.m_navigable = RangeFlag(x, z);
        return info.m_navigable.Value;
    }

    private int RangeFlag(int x, int z) => IsGridInValidRange(x, z) ? 0 : Grid_Nav.BLOCK_INVALID;
}
