/*
 * Turns a list of fighters into places on the grid. A head cell is derived from the spawn point,
 * the list is sorted, FormationLayout deals it out over rows and columns, and Place moves each
 * fighter and notes its cell in "init_x" and "init_z". FindPositionInFormation later uses that
 * column, together with the rearmost living fighter, to lead a fighter back. The overloads for
 * JsonTree give the same kind of layout for records without fighters in the scene.
 */
namespace Dravo.Client;

/// <summary>Where the fighters of a side stand when the battle begins, and where one that left its place returns to.</summary>
public sealed partial class FormationController
{
    /// <summary>The front row stands this many rows ahead of the spawn point.</summary>
    private const int FrontRowAhead = 6;

    public void InitFormation(bool head, SceneObject spawn_point, List<SceneObject> heros) =>
        InitFormation(HeadGrid(Object, head, spawn_point), heros);

    /// <summary>
    /// The given list must not be m_heros itself, which is emptied before the copy.
    /// </summary>
    public void InitFormation(int head_grid, List<SceneObject> heros)
    {
        m_heros.Clear();
        m_initHeroData.Clear();
        m_heros.AddRange(heros);
        Lineup(Object, head_grid, m_heros);
        SortHeros(m_heros);
        // Taken after the sort, so the records lie in formation order. They stay here when a
        // fighter dies or leaves, which is how GetInitHeroDeadUidList can tell who is gone.
        foreach (SceneObject hero in m_heros) m_initHeroData.Add(hero.GetPropController()!.__GetJsonTree());
    }

    public static void Lineup(SceneObject master, bool head, SceneObject sp, List<SceneObject> heros) =>
        Lineup(master, HeadGrid(master, head, sp), heros);

    public static void Lineup(SceneObject master, int head_grid, List<SceneObject> heros)
    {
        // Rows behind the front go down in z for the main player's side and up for the other: with
        // the head at z 10, row 2 stands at 8 or at 12.
        int d = master.IsMainPlayerHero() ? 1 : -1;
        Vector3 facing = GridManager.instance.GetForwardDirection(master);
        GridManagerBase.GetGridXZ(head_grid, out int a, out int b);
        // Column 0 is the middle, so the first fighter in order stands at the centre: with the
        // head at x 5 the columns are 5, 6 and 4.
        ReadOnlySpan<int> columns = [a, a + 1, a - 1];

        FormationPos[,] layout = new FormationPos[FormationLayout.Rows, FormationLayout.Columns];
        Layout(heros, layout);
        for (int row = 0; row < FormationLayout.Rows; row++)
            for (int column = 0; column < FormationLayout.Columns; column++)
                foreach (SceneObject hero in layout[row, column].gos) Place(hero, columns[column], b - d * row, facing);
    }

    /// <summary>
    /// Sorts the caller's list in place and overwrites the cells of the array, which must be at
    /// least Rows by Columns large.
    /// </summary>
    public static void Layout(List<SceneObject> heroes, FormationPos[,] layout)
    {
        SortHeros(heroes);
        // Four fighters of formation row 2 get layout row 0 and the columns 0, 1, 2, 0. The fourth
        // shares a cell with the first and is pushed back to row 1.
        List<SceneObject>[,] cells = FormationLayout.Place(heroes, static h => h.GetPropController()!.As<HeroRecord>().FormationRow);
        for (int row = 0; row < FormationLayout.Rows; row++)
            for (int column = 0; column < FormationLayout.Columns; column++)
            {
                layout[row, column] = new FormationPos();
                layout[row, column].gos.AddRange(cells[row, column]);
            }
    }

    public static void Layout(List<JsonTree> heroes, FormationJsontreePos[,] layout)
    {
        SortHeros(heroes);
        List<JsonTree>[,] cells = FormationLayout.Place(heroes, static h => h.GetInt("formation_row"));
        for (int row = 0; row < FormationLayout.Rows; row++)
            for (int column = 0; column < FormationLayout.Columns; column++)
            {
                layout[row, column] = new FormationJsontreePos();
                layout[row, column].heroList.AddRange(cells[row, column]);
            }
    }

    /// <summary>
    /// Row weighs before column: row 2, column 3 gives 2003 and comes before row 3, column 1 with
    /// 3001. Destroyed fighters get the highest key and sink to the end.
    /// </summary>
    public static void SortHeros(List<SceneObject> heros) => FormationLayout.Sort(heros, static h => FormationLayout.Key(h));

    /// <summary>
    /// The order in which a team stands on the field, for all who show it. Two of one row stand by their names, so that the order in which
    /// somebody has named a team decides nothing.
    /// </summary>
    public static void SortHeros(List<JsonTree> heros)
    {
        List<JsonTree> sorted = [.. heros.OrderBy(static hero => FormationLayout.Key(hero)).ThenBy(static hero => hero.GetString("id"), StringComparer.Ordinal)];
        heros.Clear();
        heros.AddRange(sorted);
    }

    /// <summary>
    /// Keeps the distance in rows to the rearmost living fighter, so the place moves along with the
    /// side. If that one has formation row 5 and stands at z 10, a fighter of row 3 belongs at z 12
    /// when the attack direction is 1.
    /// </summary>
    public int FindPositionInFormation(SceneObject hero)
    {
        GridManager grid = GridManager.instance;
        SceneObject? rear = GetRearHero(excludeStaticHero: true);
        // With nobody else to measure from, the fighter's present cell is its place.
        if (rear is null || rear == hero) return grid.GetGridID(hero);

        PropController own = hero.GetPropController()!;
        grid.GetGridXZ(rear, out _, out int z);
        z += (rear.GetPropController()!.As<HeroRecord>().FormationRow - own.GetInt("formation_row"))
             * GlobalManager.GetCampAttackDirFactor(hero);
        int x = own.GetInt("init_x");
        return grid.GetGridInfo(x, z) is { } info && !info.CanComeIn(hero)
            ? grid.FindEmptyGridNearby(hero, x, z, front_to_behind: false, rand: false)
            : GridManagerBase.ComposeGridID(x, z);
    }

    /// <summary>
    /// With head set, the spawn point itself marks the front row. Otherwise a spawn point at z 10
    /// gives a front row at 16 or 4, depending on the attack direction.
    /// </summary>
    private static int HeadGrid(SceneObject master, bool head, SceneObject sp)
    {
        GridManager.instance.GetGridXZ(sp, out int x, out int z);
        return GridManagerBase.ComposeGridID(x, head ? z : z + FrontRowAhead * GlobalManager.GetCampAttackDirFactor(master));
    }

    private static void Place(SceneObject hero, int x, int z, Vector3 facing)
    {
        hero.Position = GridManager.instance.GetGridCenter(x, z);
        hero.SetForward(facing);
        PropController prop = hero.GetPropController()!;
        prop.SetInt("init_x", x, false);
        prop.SetInt("init_z", z, false);
    }
}
