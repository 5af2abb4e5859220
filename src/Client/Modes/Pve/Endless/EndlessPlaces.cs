namespace Dravo.Client;

/// <summary>Where helpers may stand in the watch: three columns around the guard, one helper on a place.</summary>
public static class EndlessPlaces
{
    private const string Mark = "free_place";

    /// <summary>Up to this share of the screen's height one is still in the reserve: letting go there takes nothing.</summary>
    public const float ReserveHeight = 0.3f;

    /// <summary>Rows before and behind the guard in which places are shown.</summary>
    private const int ShownBehind = 1, ShownAhead = 9;

    private static readonly List<SceneObject> s_marks = [];

    /// <summary>Puts a wanted place into the room around the guard.</summary>
    public static (int X, int Z) ClampToGuard(EndlessBattleState battle, int x, int z)
    {
        if (battle.m_guardHero is not { IsDestroyed: false } guard) return (x, z);
        PropController prop = guard.GetPropController()!;
        (int column, int row) = (prop.GetInt("init_x"), prop.GetInt("init_z") + ConfigManager.misc.EndlessCameraOffset);
        return (Math.Clamp(x, column - 1, column + 1), Math.Clamp(z, row - EndlessBattleState.PLACE_ROWS, row + EndlessBattleState.PLACE_ROWS));
    }

    /// <summary>Moves a wanted place to a free one: in its own row, else further ahead, else behind.</summary>
    /// <returns>False when all places are taken.</returns>
    public static bool CheckHeroXZ(JsonTree table, int cx, int cz, out int x, out int z)
    {
        (x, z) = (cx, cz);
        while (Free(table, z) is { Count: 0 }) z++;
        if (Free(table, z) is null)
            for (z = Math.Min(z, cz) - 1; Free(table, z) is { Count: 0 }; z--) { }
        if (Free(table, z) is not { } row) return false;
        x = row.MinBy(column => Math.Abs(column - cx));
        return true;
    }

    /// <summary>Lights up the free places near the guard that a helper can be put on.</summary>
    public static void ShowMarks(EndlessBattleState battle)
    {
        if (s_marks.Count > 0 || battle.m_guardHero is not { IsDestroyed: false } guard) return;
        int from = guard.GetPropController()!.GetInt("init_z");
        for (int z = from - ShownBehind; z <= from + ShownAhead; z++)
            foreach (Vector3 place in (Free(battle.m_hero_xz, z) ?? []).Select(x => GridManager.instance.GetGridCenter(x, z)).Where(IsInReach))
                if (ResourceObjectPool.instance.Instantiate(GlobalManager.sceneRoot, Mark, place, Quaternion.Identity) is { } mark) s_marks.Add(mark);
    }

    private static bool IsInReach(Vector3 place) => GlobalManager.mainCamera is not { } camera || camera.WorldToViewport(place).Y >= ReserveHeight;

    public static void HideMarks()
    {
        foreach (SceneObject mark in s_marks.Where(static mark => mark.IsAlive())) ResourceObjectPool.instance.Free(mark);
        s_marks.Clear();
    }

    private static List<int>? Free(JsonTree table, int row)
    {
        string key = row.ToString(CultureInfo.InvariantCulture);
        return table.ContainsKey(key) ? table.GetIntList(key) : null;
    }
}
