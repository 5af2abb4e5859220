namespace Dravo.Server.Features;

/// <summary>What an invitation brings. The chances in the table "lottery" are those that the game shows.</summary>
internal static class Draws
{
    private const int Boxes = 9;
    private const int Memory = 4;

    /// <summary>Draws a box by its chance, from 1; only from those that the guarantee allows, if there is one.</summary>
    public static int PickBox(Dice dice, LotteryRow row, Func<int, bool>? allowed = null)
    {
        List<int> chances = row.BoxChance;
        int Chance(int box) => chances[box - 1] > 0 && (allowed is null || allowed(box)) ? chances[box - 1] : 0;
        int all = 0;
        for (int box = 1; box <= chances.Count; box++) all += Chance(box);
        if (all == 0) throw new InvalidDataException($"lottery {row.Id} has no box to draw from");
        int ticket = dice.Below(all);
        for (int box = 1; ; box++)
        {
            ticket -= Chance(box);
            if (ticket < 0) return box;
        }
    }

    public static bool HoldsHeroes(GameTables tables, LotteryRow row, int box) => StarsIn(tables, row, box) > 0;

    /// <summary>The heroes with the most stars that can come.</summary>
    public static bool HoldsBest(GameTables tables, LotteryRow row, int box) =>
        StarsIn(tables, row, box) is > 0 and var stars && row.BoxChance.Index().All(other => other.Item <= 0 || StarsIn(tables, row, other.Index + 1) <= stars);

    private static int StarsIn(GameTables tables, LotteryRow row, int box) =>
        Invitations.HeroesIn(tables, row, $"box_{box}") is [var hero, ..] ? tables.Need<ObjectRow>(hero).Star : 0;

    public static bool HoldsPieces(GameTables tables, LotteryRow row, int box) =>
        !HoldsHeroes(tables, row, box) && tables.Row<ItemRow>(tables.Need<ItemGroupRow>(row.Tree.GetString($"box_{box}")).Items[0])?.Type == Memory;

    /// <summary>Every item that a draw can bring besides whole heroes.</summary>
    public static List<string> ItemsOf(GameTables tables, LotteryRow row)
    {
        List<string> items = [];
        for (int box = 1; box <= Boxes; box++)
            if (tables.Row<ItemGroupRow>(row.Tree.GetString($"box_{box}")) is { } group) items.AddRange(group.Items.Where(static (_, i) => i % 3 == 0));
        return items;
    }
}
