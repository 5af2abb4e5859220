namespace Dravo.Client;

/// <summary>
/// The order of a side and its places: 7 rows of 3, row 0 in front. The column follows from the place in the whole
/// sorted list, not within a row.
/// </summary>
internal static class FormationLayout
{
    public const int Rows = 7;
    public const int Columns = 3;

    public static int Key(HeroRecord hero) => hero.FormationRow * 1000 + hero.FormationCol;

    public static int Key(SceneObject? hero) =>
        hero.IsAlive() && hero.GetPropController() is { } prop ? Key(prop.__GetJsonTree()) : int.MaxValue;

    /// <summary>Sorts stably, so that fighters with equal keys keep their order in every run.</summary>
    public static void Sort<T>(List<T> heros, Func<T, int> key)
    {
        for (int i = 1; i < heros.Count; i++)
        {
            T hero = heros[i];
            int own = key(hero);
            int at = i;
            for (; at > 0 && key(heros[at - 1]) > own; at--) heros[at] = heros[at - 1];
            heros[at] = hero;
        }
    }

    public static List<T>[,] Place<T>(List<T> sorted, Func<T, int> formationRow)
    {
        List<T>[,] cells = new List<T>[Rows, Columns];
        for (int row = 0; row < Rows; row++)
            for (int column = 0; column < Columns; column++) cells[row, column] = [];

        for (int i = 0; i < sorted.Count; i++)
            cells[Math.Clamp(formationRow(sorted[i]) - 2, 0, Rows - 1), i % Columns].Add(sorted[i]);

        for (int row = 0; row < Rows - 1; row++)
            for (int column = 0; column < Columns; column++) PushSurplusBack(cells[row, column], cells[row + 1, column]);
        return cells;
    }

    private static void PushSurplusBack<T>(List<T> cell, List<T> behind)
    {
        if (cell.Count < 2) return;
        behind.InsertRange(0, cell.GetRange(1, cell.Count - 1));
        cell.RemoveRange(1, cell.Count - 1);
    }
}
