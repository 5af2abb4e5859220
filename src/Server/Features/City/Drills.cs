/*
 * Keeps what a player's heroes have drilled, as one level for each skill under the study job.
 * Study checks a drill, takes its price, notes its id and starts the clock through TownJobs; it
 * doesn't raise the level itself. While the job's in_cd is set, no second drill can begin. A hero
 * who joins is taught through Notice.
 */
namespace Dravo.Server.Features;

/// <summary>The Drill Hall: heroes of one class learn to do one thing better, one drill at a time.</summary>
internal sealed class Drills : Module
{
    private const string Learned = $"{TownJobs.Study}.skills";

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        // A full sample has levels at most two short of the top: with 5 upgrades, rows 0, 1 and 2
        // get 5, 4 and 3. Otherwise the first six rows get level 4.
        foreach ((int number, WarTempleSkillRow row) in player.Tables.Rows<WarTempleSkillRow>().Index())
            if (stage.HasAll || number < 6) player.Set($"{Learned}.{row.Id}.level", stage.HasAll ? row.UpgradeIds.Count - number % 3 : 4);
        if (stage.HasAll) return;
        player.Set($"{TownJobs.Study}.skill_id", player.Tables.Rows<WarTempleSkillRow>().First().Id);
        TownJobs.Start(player, TownJobs.Study, 4000);
    }

    public override void Notice(PlayerWriter player, Deed deed)
    {
        if (deed.Name == "hero.join" && player.FindHero(deed.Of) is { } hero) Training.Teach(player, hero);
    }

    [Endpoint("war_temple/upgradeWarTempleSkill")]
    private void Study(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature(TownBuilding.Feature);
        string id = call.Body.GetString("skill_id");
        WarTempleSkillRow row = call.Tables.Row<WarTempleSkillRow>(id) ?? throw new Refusal("s_error_input");
        Refusal.When(player.Bool($"{TownJobs.Study}.in_cd"), "s_drill_is_running");
        int level = player.Int($"{Learned}.{id}.level");
        Refusal.When(level >= row.UpgradeIds.Count, "s_war_temple_skill_max");
        // The level counts the upgrades already learned, so it is also the index of the next one:
        // level 0 reads UpgradeIds[0], and the refusal above keeps it inside the list.
        WarTempleSkillUpgradeRow next = call.Tables.Need<WarTempleSkillUpgradeRow>(row.UpgradeIds[level]);
        Refusal.When(player.Int("war_temple.level") < next.NeedBuildingLevel, "s_build_condition");
        // PreId pairs other drills with the level that must be reached in them first.
        foreach ((string before, int needed) in Bag.Pairs(next.PreId))
            Refusal.When(player.Int($"{Learned}.{before}.level") < needed, "s_build_condition");
        foreach (string resource in (ReadOnlySpan<string>)["wood", "water", "crystal"]) player.Pay(resource, next.Tree.GetInt($"cost_{resource}", 0));
        player.Set($"{TownJobs.Study}.skill_id", id);
        TownJobs.Start(player, TownJobs.Study, next.NeedTime);
        call.Reply["cd"] = player.Text($"{TownJobs.Study}.cd");
    }

    // What has ended is finished before any request.
    [Endpoint("war_temple/checkUpgradeSkillFinish")]
    private void Look(PlayerCall call)
    {
    }
}
