namespace Dravo.Client;

/// <summary>Searches for free cells. Their order decides where fighters end up.</summary>
public sealed partial class GridManager
{
    private const int SideColumns = 2;
    private const int MostRowsAside = 6;

    private static readonly (int dx, int dz)[] s_ring = [(0, 1), (1, 1), (1, 0), (1, -1), (0, -1), (-1, -1), (-1, 0), (-1, 1)];

    public int FindEmptyGridNearby(SceneObject go) => FindEmptyGridNearby(go, front_to_behind: true, rand: false);

    public int FindEmptyGridNearby(SceneObject go, bool front_to_behind, bool rand)
    {
        GetGridXZ(go, out int x, out int z);
        return FindEmptyGridNearby(go, x, z, front_to_behind, rand);
    }

    public XGridPos FindEmptyGridNearby2(SceneObject go, bool front_to_behind, bool rand) =>
        GetGridPosByGridID(FindEmptyGridNearby(go, front_to_behind, rand));

    /// <summary>The first of the eight cells around in which nobody stands, beginning before or behind the fighter.</summary>
    public int FindEmptyGridNearby(SceneObject go, int init_x, int init_z, bool front_to_behind, bool rand)
    {
        int sign = front_to_behind == GlobalManager.IsPositiveAttackDirection(go) ? 1 : -1;
        int start = rand ? BattleRandom.RangeInt(0, 7) : 0;
        for (int k = 0; k < s_ring.Length; k++)
        {
            (int dx, int dz) = s_ring[(start + k) % s_ring.Length];
            int id = ComposeGridID(init_x + dx, init_z + sign * dz);
            if (GetGridInfo(id) is not { } info || !info.HaveStandMaster(false)) return id;
        }
        return ComposeGridID(init_x, init_z + 1);
    }

    /// <summary>The cell of a place, or the nearest one that takes the fighter in.</summary>
    public int FindNearestFreeGrid(SceneObject go, Vector3 place)
    {
        GetGridXZ(place, out int x, out int z);
        int best = ComposeGridID(x, z);
        if (IsGridCanComeIn(go, best)) return best;
        float nearest = float.MaxValue;
        for (int column = m_refPosGX - SideColumns; column <= m_refPosGX + SideColumns; column++)
            for (int row = z - MostRowsAside; row <= z + MostRowsAside; row++)
            {
                (float dx, float dz) = ((column - x) * GRID_SIZE_X, (row - z) * GRID_SIZE_Z);
                if (dx * dx + dz * dz >= nearest || !IsGridCanComeIn(go, column, row)) continue;
                (nearest, best) = (dx * dx + dz * dz, ComposeGridID(column, row));
            }
        return best;
    }

    /// <summary>The column in which a fighter that appears at a place can walk.</summary>
    public int NearestColumn(int x) => Math.Clamp(x, m_refPosGX - SideColumns, m_refPosGX + SideColumns);

    /// <summary>
    /// The cell of the fighter's own column from which its target is within reach: as few steps as possible, never onto
    /// the target's row.
    /// </summary>
    public FindGridResult FindEmptyGridToGo(SceneObject go, XGridPos target_grid, int max_atk_distance)
    {
        GetGridXZ(go, out int gx, out int gz);
        int dir = target_grid.z > gz ? 1 : -1;
        int rows = Math.Abs(target_grid.z - gz);
        int column = go.GetPropController()?.GetInt("init_x") ?? 0;
        int need = Math.Max(0, rows - max_atk_distance);
        int limit = Math.Max(0, rows - 1);
        for (int s = 0; s <= limit; s++)
        {
            if (!IsHaveTerrainBlock(go, ComposeGridID(column, gz + s * dir))) continue;
            if (s < need) return FindGridResult.NO_SPACE;
            limit = s;
        }
        if (column < m_refPosGX - SideColumns || column > m_refPosGX + SideColumns) return FindGridResult.NO_SPACE;

        for (int s = need; s <= limit; s++)
        {
            int id = ComposeGridID(column, gz + s * dir);
            if (!IsGridCanComeIn(go, id)) continue;
            bool isThere = column == gx && s == 0 && SqrDistanceXZ(go.Position, GetGridCenterXZ(id)) < 0.01f;
            return new FindGridResult(isThere ? FIND_GRID_RESULT.REACH : FIND_GRID_RESULT.FOUND, id, rows);
        }
        return FindGridResult.NO_SPACE;
    }

    public int GetFrontGrid(SceneObject hero, int d) =>
        GetGridAhead(hero, d, GlobalManager.IsPositiveAttackDirection(hero) ? 1 : -1);

    public int GetRearGrid(SceneObject go, int d) =>
        GetGridAhead(go, d, GlobalManager.IsPositiveAttackDirection(go) ? -1 : 1);

    /// <summary>The cell some rows on, fewer where the field ends; none when not one row is left.</summary>
    public XGridPos? GetGridByZDistance(Vector3 pos, int d, int dir_factor)
    {
        GetGridXZ(pos, out int x, out int z);
        z += dir_factor * d;
        for (; d > 0 && !IsGridInValidRange(x, z); d--) z -= dir_factor;
        return d > 0 ? new XGridPos(x, z) : null;
    }

    /// <summary>Distinct cell centres from a block that begins at the base cell's row and is centred on its column.</summary>
    public Vector3[] GetRandomPoints(Vector3 basePos, bool positive, int grid_width, int grid_length, int count)
    {
        GetGridXZ(basePos, out int x, out int z);
        int[] picked = BattleRandom.Select(grid_width * grid_length, count);
        Vector3[] points = new Vector3[picked.Length];
        for (int i = 0; i < picked.Length; i++)
        {
            int row = picked[i] / grid_width;
            points[i] = GetGridCenter(x - grid_width / 2 + picked[i] % grid_width, positive ? z + row : z - row);
        }
        return points;
    }

    private int GetGridAhead(SceneObject go, int d, int sign)
    {
        // A negative distance asks for no step at all.
        if (d < 0) return GetGridID(go);
        return GetGridByZDistance(go.Position, d, sign) is { } found ? ComposeGridID(found.x, found.z) : NO_GRID;
    }
}
