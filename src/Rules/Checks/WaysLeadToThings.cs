/*
 * Compares what rows promise with what the tables give, in two passes. First each level's list of
 * shown things is held against its drops, both ways. Then ThingsIn works out once for each screen
 * in s_givers what can be had there, and MissedPlaces follows the ways of each item to levels,
 * malls and screens and yields those that fail. Of the ways in DropSourceList, only the kinds Mall
 * and Screen are looked into.
 */
namespace Dravo.Rules;

/// <summary>A level tells all that it can drop and nothing else, and whoever follows "Where to find it" finds it there.</summary>
[DataCheck(IsForTests = true)]
internal sealed class WaysLeadToThings : IDataCheck
{
    private const string Mall = "1";
    private const string Screen = "3";

    /// <summary>The tables, or one row of them, from which a screen gives things away.</summary>
    private static readonly Dictionary<string, string[]> s_givers = new()
    {
        ["LotteryUI"] = ["lottery"],
        ["DailyTaskUI"] = ["task", "daily_active_reward"],
        ["AchievementUI"] = ["task"],
        ["SignInUI"] = ["signin", "signin_list"],
        ["MaterialShopUI"] = ["item_group/spare_shelf"],
        ["AlchemyUI"] = ["alchemy"],
        ["WorldMapUI"] = ["land"],
    };

    public void Run(GameData data, Report report)
    {
        foreach (LevelsRow level in data.Tables.Rows<LevelsRow>())
        {
            // CommonDrop goes in threes with the thing first, so places 0, 3, 6 are taken. An
            // empty HeroStone lands in the set as well; the "" added to told keeps it from being
            // reported.
            HashSet<string> dropped = [.. level.CommonDrop.Where(static (_, i) => i % 3 == 0), level.HeroStone], told = [.. level.DropItemIds, ""];
            foreach (string thing in dropped.Except(told)) report.Error("levels", level.Id, $"drops {thing} and doesn't tell");
            foreach (string thing in told.Except(dropped).Where(static thing => thing.Length > 0)) report.Error("levels", level.Id, $"tells of {thing}, which never drops");
        }
        Dictionary<string, HashSet<string>> found = s_givers.ToDictionary(static way => way.Key, way => ThingsIn(data.Tables, way.Value));
        foreach (ItemRow thing in data.Tables.Rows<ItemRow>())
            foreach (string place in MissedPlaces(data.Tables, thing, found)) report.Error("item", thing.Id, $"is said to be found in {place}, and isn't there");
    }

    private static IEnumerable<string> MissedPlaces(GameTables tables, ItemRow thing, Dictionary<string, HashSet<string>> found)
    {
        // A level that has no row counts as missed too, since null isn't true.
        foreach (string level in thing.DropLevels?.Keys ?? [])
            if (tables.Row<LevelsRow>(level)?.DropItemIds.Contains(thing.Id) != true) yield return $"level {level}";
        foreach (string[] way in thing.DropSourceList.Chunk(2))
        {
            // Ways are pairs of kind and place, and only what stands before a colon names the
            // place: "LotteryUI:2" leads to "LotteryUI".
            string place = way[^1].Split(':')[0];
            bool isThere = way[0] switch
            {
                Mall => tables.Row<MallRow>(place)?.ShopList.Exists(shop => IsSold(tables, shop, thing.Id)) == true,
                Screen => IsMadeIn(place, thing) || (found.TryGetValue(place, out HashSet<string>? things) && things.Contains(thing.Id)),
                _ => true,
            };
            if (!isThere) yield return place;
        }
    }

    /// <summary>
    /// Goes from the shop to its shelves to their things; both lists go in threes, with the name
    /// first.
    /// </summary>
    private static bool IsSold(GameTables tables, string shop, string thing) =>
        tables.Need<ShopRow>(shop).IgGroup.Where(static (_, i) => i % 3 == 0).Any(shelf => tables.Need<ItemGroupRow>(shelf).Items.Where(static (_, i) => i % 3 == 0).Contains(thing));

    private static bool IsMadeIn(string screen, ItemRow thing) => screen switch
    {
        "UpgradeGemUI" => thing.Type == Gems.ItemType,
        "MakeRuneUI" => thing.Type == Runes.ItemType,
        // Beside the marches it sells what makes them faster.
        "WorldMapUI" => thing.BuyPriceDiamond > 0,
        _ => false,
    };

    /// <summary>Everything that rows name, with what lies in the boxes among it.</summary>
    private static HashSet<string> ThingsIn(GameTables tables, string[] places)
    {
        HashSet<string> known = [];
        // A place such as "item_group/spare_shelf" is one row and keeps all its names. From a
        // whole table the prices are taken out before boxes are opened.
        Queue<string> open = new(places.SelectMany(place => place.Split('/') is [var table, var row] ? NamesIn(tables.Row(table, row)) : NamesIn(tables.Table(place)).Except(PricesIn(tables, place))));
        while (open.TryDequeue(out string? name))
        {
            // Opens each name once, so boxes that hold one another can't keep the loop going.
            if (!known.Add(name)) continue;
            ItemRow? box = tables.Row<ItemRow>(name);
            foreach (string inside in (string[])[.. tables.Row<ItemGroupRow>(name)?.Items ?? [], box?.IgBox ?? "", .. box?.SpecialBoxItem ?? [], tables.Row<ObjectRow>(name)?.FragmentId ?? ""]) open.Enqueue(inside);
        }
        return known;
    }

    /// <summary>Whoever asks for a thing doesn't give it.</summary>
    private static IEnumerable<string> PricesIn(GameTables tables, string table) => TableColumn.Of(TableClasses.Of(table)!).Values
        .Where(static column => column.Refers?.IsPrice == true).SelectMany(column => TableColumn.RowsOf(tables.Table(table)).SelectMany(column.NamedBy));

    /// <summary>
    /// Keys count as names too, so the result also holds row ids and member names. Numbers and
    /// lists of mixed kinds yield nothing.
    /// </summary>
    private static IEnumerable<string> NamesIn(object? value) => value switch
    {
        string text => [text],
        JsonTree tree => tree.Keys.Concat(tree.Values.SelectMany(NamesIn)),
        IEnumerable<string> list => list,
        _ => [],
    };
}
