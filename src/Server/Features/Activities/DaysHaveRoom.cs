/*
 * Holds the goals of daily quests and of activities that end against the most that the tables
 * allow of a deed in one day, and reports those out of reach. Run gathers these limits first,
 * since Compare looks them up for both kinds. Separately it reports when no shop sells what any
 * brew needs.
 */
namespace Dravo.Server.Features;

/// <summary>What a day or an event asks for can be done in that time: some fights are there a few times a day, and a brew needs a mushroom.</summary>
[DataCheck(IsForTests = true)]
internal sealed class DaysHaveRoom : IDataCheck
{
    private const int Daily = 2;

    public void Run(GameData data, Report report)
    {
        GameTables tables = data.Tables;
        Dictionary<string, int> most = new()
        {
            ["twm.fight"] = tables.Misc.TwmMaxChallengeTimes,
            ["twm.win"] = tables.Misc.TwmMaxChallengeTimes,
            ["endless.wave"] = tables.Misc.EndlessMaxTimes * tables.Table<EndlessMonsterRow>().Count,
            ["blood_battle.win"] = tables.Table<BloodBattleRow>().Count,
        };
        foreach (QuestTypeRow kind in tables.Rows<QuestTypeRow>())
            if (kind.Category == Daily && tables.Row<QuestRow>(kind.FirstTask) is { } quest) Compare("task", quest.Id, kind.Deed, quest.TargetValue, 1);
        // Steps reads only the row, so the round's days can be 0 here. An activity of 0 days never
        // ends and has no limit to break.
        foreach (ActivityRow row in tables.Rows<ActivityRow>())
            foreach ((int goal, string _) in row.Days > 0 ? new ActivityRound(row, 0, 0).Steps : []) Compare("activity", row.Id, row.Deed, goal, row.Days);

        // Each third entry, from the first, is an id: of item groups in a shop, of items in a
        // group.
        HashSet<string> sold = [.. tables.Rows<ShopRow>().SelectMany(static shop => shop.IgGroup.Where(static (_, i) => i % 3 == 0))
            .SelectMany(shelf => tables.Row<ItemGroupRow>(shelf)?.Items.Where(static (_, i) => i % 3 == 0) ?? [])];
        List<AlchemyRow> brews = [.. tables.Rows<AlchemyRow>()];
        if (brews.Count > 0 && !brews.Exists(brew => sold.Contains(brew.NeedItemId)))
            report.Error("alchemy", brews[0].Id, $"needs {brews[0].NeedItemId}, and no shop sells that or anything else to brew: one day there is nothing left");

        void Compare(string table, string row, string deed, int wanted, int days)
        {
            // With 5 a day, 12 in 2 days is reported and 10 is not. Deeds without a limit pass.
            if (most.TryGetValue(deed, out int aDay) && wanted > aDay * days)
                report.Error(table, row, $"asks for {wanted} of \"{deed}\" in {days} days, and a day has {aDay}");
        }
    }
}
