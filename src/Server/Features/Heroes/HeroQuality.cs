/*
 * Makes heroes stronger in three ways: memories raise quality step by step, breaches add up to
 * stars, and skills gain levels. Step turns a hero's quality and sub_quality into one number,
 * which serves both to find the next memory and to compare with what awakenings and skills demand.
 * Stars are given through AddStar, which refreshes the hero itself; the other two requests call
 * RefreshHero after their writes.
 */
namespace Dravo.Server.Features;

/// <summary>What makes a hero stronger besides his level: quality by memories, stars by awakening, and skills.</summary>
internal sealed class HeroQuality : Module
{
    public override void Prepare(PlayerWriter player)
    {
        player.SetMissing("skill_points", 0);
        player.SetMissing("awake", new JsonTree());
    }

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        JsonTree step = QualitySteps.RowOf(Math.Min(QualitySteps.HighestLevel, stage.Place.Whole("quality")), player.Tables);
        foreach (string hero in player.Keys("hero"))
        {
            string path = $"hero.{hero}";
            player.Set($"{path}.quality", step.GetInt("quality"));
            player.Set($"{path}.sub_quality", step.GetInt("sub_quality"));
            // A hero who already has more stars than the stage gives keeps them.
            player.Set($"{path}.awake.star", Math.Max(player.StarOf(path), stage.Place.Whole("star")));
            // The hero's own level is also the bound up to which TrainSkill lets a skill rise.
            foreach (string skill in player.Keys($"{path}.skill")) player.Set($"{path}.skill.{skill}.level", player.Int($"{path}.level"));
        }
    }

    /// <summary>The next step of quality. Steps are taken one after the other.</summary>
    [Endpoint("memory/activate")]
    private void ActivateMemory(PlayerCall call)
    {
        string uid = call.Body.GetString("hero_uid");
        string path = call.Player.RequireHero(uid);
        // Memory rows are found by the step they lead to: a hero at step 3 needs row 4. No such
        // row means that he has reached the last step.
        MemoryRow next = call.Tables.Row<MemoryRow>(Step(call.Player, path) + 1) ?? throw new Refusal("s_max_level");
        // The client has to name the very memory that comes next. A request sent twice is thus
        // refused the second time and does not buy a further step.
        Refusal.Unless(next.Id == call.Body.GetString("memory_id"), "s_error_input");

        call.Player.Pay("money", next.NeedMoney);
        call.Player.TakeItems(next.NeedItem);
        // The player's own hero has no invitations, and so none to give.
        string pieces = call.Tables.Need<ObjectRow>(call.Player.Text($"{path}.id")).FragmentId;
        if (pieces.Length > 0) call.Player.TakeItem(pieces, next.NeedFragCount);
        call.Player.Set($"{path}.quality", next.Quality);
        call.Player.Set($"{path}.sub_quality", next.SubQuality);
        call.Player.RefreshHero(uid);
        call.Player.Did("hero.memory", of: call.Player.Text($"{path}.id"));
    }

    /// <summary>One breach; enough of them make a new star.</summary>
    [Endpoint("awake/breach")]
    private void Breach(PlayerCall call)
    {
        string uid = call.Player.FindHero(call.Body.GetString("hero_id")) ?? throw new Refusal("s_error_input");
        call.Player.RequireFeature("awak");
        string path = $"hero.{uid}";
        HeroRecord hero = call.Player.Tree(path)!;
        // Two things end the stars with the same refusal: the hero counts as complete, or there is
        // no next row.
        Refusal.When(Awakenings.IsComplete(hero, call.Tables), "s_hero_max_star_tip");
        AwakeRow row = Awakenings.Next(hero, call.Tables) ?? throw new Refusal("s_hero_max_star_tip");
        Refusal.When(Step(call.Player, path) < row.NeedQuality, "s_error_input");

        call.Player.TakeItems(row.NeedItem);
        // A breach counts for at least 1, even where TrainAdd is 0. With 8 stored, TrainAdd 2 and
        // TrainLimit 10 the sum is 10, and the star comes now.
        int breach = call.Player.Int($"{path}.awake.breach") + Math.Max(1, row.TrainAdd);
        // On a new star the counter goes back to 0, so anything above the limit is not carried
        // over. If IsDone holds, the whole sum is kept.
        bool isNewStar = breach >= row.TrainLimit;
        // Where a deed had earned the star, the breaches are there for the next one.
        call.Player.Set($"{path}.awake.breach", isNewStar && !AwakeTasks.IsDone(call.Player, uid) ? 0 : breach);
        // This must stay after the IsDone test above, which has to see the hero before his new
        // star. AddStar also refreshes the hero, so a breach without a star does no refresh.
        if (isNewStar) call.Player.AddStar(uid);
        call.Reply["upgrade_star"] = isNewStar;
    }

    [Endpoint("skill/upgradeSkill")]
    private void TrainSkill(PlayerCall call)
    {
        string uid = call.Body.GetString("hero_uid");
        string hero = call.Player.RequireHero(uid);
        string skill = $"{hero}.skill.{call.Body.GetString("skill_id")}";
        Refusal.Unless(call.Player.Bool($"{skill}.usable"), "s_error_skill_cannot_use");
        int times = call.Body.GetInt("times", 1);
        // Bounds the loop below, which reads, checks and pays anew for each level.
        Refusal.Unless(times is >= 1 and <= CombatPower.HighestSkillLevel, "s_error_input");
        call.Player.Did("skill.train", times, call.Body.GetString("skill_id"));
        // Each round is priced by the level it starts from. Three times from level 5 pays the rows
        // 5, 6 and 7 and ends at level 8.
        for (; times > 0; times--)
        {
            int level = call.Player.Int($"{skill}.level");
            Refusal.When(level >= call.Tables.Misc.MaxSkillLevel, "s_max_level");
            // With a hero of level 20 a skill may go from 19 to 20, but not from 20 to 21.
            Refusal.When(level >= call.Player.Int($"{hero}.level"), "s_skill_needs_hero_level");
            SkillLevelupRow price = call.Tables.Need<SkillLevelupRow>($"{level}");
            // The quality demanded can grow with the level, so it is tested in each round and not
            // once for the whole request.
            Refusal.When(Step(call.Player, hero) < price.NeedHeroQualityLevel, "s_error_input");
            call.Player.Pay("money", price.NeedMoney);
            call.Player.Pay("skill_points", price.NeedSkillPoints);
            call.Player.Set($"{skill}.level", level + 1);
        }
        call.Player.RefreshHero(uid);
    }

    /// <summary>A hero's quality counted in steps, from 1.</summary>
    private static int Step(PlayerWriter player, string path) =>
        QualitySteps.LevelOf(QualityStep.Of(player.Tree(path)!), player.Tables);
}

/// <summary>
/// Gives a star to a hero of any PlayerWriter: the count is written, the hero refreshed and the
/// deed told, in this order. It tests no upper bound and leaves awake.breach alone, so the caller
/// sees to both, as Breach does.
/// </summary>
internal static class HeroStars
{
    /// <summary>A hero's next star. Breaches that were paid for count towards the one after it, where the star was earned by a deed.</summary>
    public static void AddStar(this PlayerWriter player, string uid)
    {
        string path = $"hero.{uid}";
        player.Set($"{path}.awake.star", player.StarOf(path) + 1);
        player.RefreshHero(uid);
        player.Did("hero.star", of: player.Text($"{path}.id"));
    }
}
