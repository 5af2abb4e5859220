/*
 * Checks how much experience the levels in actor_grow and hero_grow take. LevelsAreEarned judges
 * each row by itself: at least 1 everywhere, but exactly 0 in the last hero row. LevelsGetHarder
 * compares neighbours in table order and leaves that last hero row out.
 */
namespace Dravo.Rules;

/// <summary>Each level takes experience. Only what would follow a hero's last one takes none: there he is full.</summary>
[DataCheck]
internal sealed class LevelsAreEarned : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        foreach (ActorGrowRow row in data.Tables.Rows<ActorGrowRow>())
            if (row.NeedExp < 1) report.Error("actor_grow", row.Id, $"need_exp is {row.NeedExp}, and must be 1 at least");
        // Last by the order of the keys, not by the highest number. An empty table gives "", and
        // then the loop below has no rows.
        string last = data.Tables.Table<HeroGrowRow>().Keys.LastOrDefault("");
        foreach (HeroGrowRow row in data.Tables.Rows<HeroGrowRow>())
            if (row.Id == last && row.NeedExp != 0) report.Error("hero_grow", row.Id, "need_exp must be 0: heroes would eat for a level that never comes");
            else if (row.Id != last && row.NeedExp < 1) report.Error("hero_grow", row.Id, $"need_exp is {row.NeedExp}, and must be 1 at least");
    }
}

/// <summary>No level is easier than the one before.</summary>
[DataCheck(IsForTests = true)]
internal sealed class LevelsGetHarder : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        InOrder("actor_grow", data.Tables.Rows<ActorGrowRow>().Select(static row => (row.Id, row.NeedExp)));
        // The last hero row must need 0, which would count as a drop after the row before it.
        InOrder("hero_grow", data.Tables.Rows<HeroGrowRow>().Select(static row => (row.Id, row.NeedExp)).SkipLast(1));

        void InOrder(string table, IEnumerable<(string Id, int Need)> levels)
        {
            int before = 0;
            foreach ((string id, int need) in levels)
            {
                // Equal needs pass: of 100, 100, 90 only the third is reported.
                if (need < before) report.Error(table, id, $"need_exp is {need}, below {before}");
                before = need;
            }
        }
    }
}
