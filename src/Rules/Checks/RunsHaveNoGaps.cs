/*
 * Looks for gaps in three sorts of runs: tables whose ids count up by one, the stages of each
 * outfit, and the level bands of xilian_limit. The first two are compared step by step; the bands
 * are followed by the highest level reached so far.
 */
using System.Globalization;

namespace Dravo.Rules;

/// <summary>Tables by level have a row for each level, in order: a missing one would stop a player's progress.</summary>
[DataCheck]
internal sealed class RunsHaveNoGaps : IDataCheck
{
    /// <summary>
    /// TablesAreFilled reads this list too, so a table named here must also have rows.
    /// </summary>
    public static readonly IReadOnlyList<string> Runs =
    [
        "actor_grow", "hero_grow", "hero_awake_grow", "level2quality", "memory", "skill_levelup", "enchant_grow", "enchant_cost", "vip", "nobility", "store", "aureole",
        "college", "city_wall", "blood_pool", "battle_temple", "nature_temple", "prison", "sacrifice", "babel", "blood_battle", "buy_resource", "jackpot", "help"
    ];

    public void Run(GameData data, Report report)
    {
        foreach (string table in Runs)
        {
            List<string> rows = data.Tables.Table(table).Keys;
            for (int i = 1; i < rows.Count; i++)
            {
                // Only neighbours are compared, so a run may start at any number. After "3" only
                // the text "4" follows: "5" and "04" are both reported.
                bool follows = int.TryParse(rows[i - 1], CultureInfo.InvariantCulture, out int before) && rows[i] == (before + 1).ToString(CultureInfo.InvariantCulture);
                // Purchase prices may jump: the row below serves the counts between.
                if (!follows && table != "buy_resource") report.Error(table, rows[i], $"follows row {rows[i - 1]}");
            }
        }
        // Stages count from 1 in each outfit: 1, 3 is reported as lacking stage 2.
        foreach (IGrouping<int, SkinRow> outfit in data.Tables.Rows<SkinRow>().GroupBy(static row => row.SkinId))
            foreach ((int before, SkinRow row) in outfit.OrderBy(static row => row.Stage).Index())
                if (row.Stage != before + 1) report.Error("skin", row.Id, $"outfit {outfit.Key} has no stage {before + 1}");
        int reached = 0;
        foreach (XilianLimitRow band in data.Tables.Rows<XilianLimitRow>())
        {
            if (band.LevelRange is not [var low, var high]) continue;
            // Bands may overlap. After 1 to 20, a band from 21 passes, and one from 22 leaves
            // level 21 without any.
            if (reached > 0 && low > reached + 1) report.Error("xilian_limit", band.Id, $"heroes of level {reached + 1} have no band");
            reached = Math.Max(reached, high);
        }
        // Heroes can go beyond the last band only if hero_grow has a row for the next level.
        if (reached > 0 && data.Tables.Row<HeroGrowRow>(reached + 1) is not null) report.Error("xilian_limit", data.Tables.Table("xilian_limit").Keys[^1], $"heroes above level {reached} have no band");
    }
}
