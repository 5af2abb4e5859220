/*
 * Runs campaign fights from the stamina taken on entry to the rewards, and sweeps that skip the
 * fight. Enter deposits the stamina and opens the contest; once it has ended, Settle either books
 * the win or lets GiveUp return all but one stamina. Sweep pays in full beforehand and uses the
 * same draws and the same count of tries as a win. Progress lies in the player's record under each
 * level's path, where cur_times counts the tries used since the day began or since more were
 * bought.
 */
namespace Dravo.Server.Features;

/// <summary>The campaign: entering and leaving levels, sweeping them, buying tries back and opening star boxes.</summary>
internal sealed class Mainline() : BattleMode(Mode)
{
    public const string Mode = "mainline";
    private const int HeroExperienceOfApple = 100;
    private const string Apple = "5004";

    /// <summary>Heroes' experience that made no whole apple yet.</summary>
    private const string Bite = $"{PlayerWriter.Hidden}.apple";

    public override void Prepare(PlayerWriter player) => player.SetMissing("mainline.areas", new JsonTree());

    public override void StartDay(PlayerWriter player)
    {
        foreach ((string id, JsonTree record) in Campaign.PlayedLevels(player))
        {
            if (record.GetInt("cur_times") == 0 && record.GetInt("reset_times") == 0 || CampaignLevel.Find(player, id) is not { } level) continue;
            player.Set($"{level.Path}.cur_times", 0);
            player.Set($"{level.Path}.reset_times", 0);
        }
        // Who has just begun gets to know the lands on foot.
        if (player.Int("level") >= player.Tables.Misc.SweepsFromLevel && player.Tables.Row<VipRow>(player.Int("vip_level")) is { SweepItemCount: > 0 } rank)
            player.GiveItem(player.Tables.Misc.SweepsUseItemId, rank.SweepItemCount);
    }

    // The last two levels that he won cost him a star each.
    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        List<string> won = player.Tables.Table<LevelsRow>().GetKeys().Take(stage.Place.Whole("cleared")).ToList();
        foreach ((int number, string id) in won.Index())
        {
            string path = CampaignLevel.Find(player, id)!.Path;
            player.Set($"{path}.pass", true);
            // With 10 levels won, numbers 0 to 7 get three stars and 8 and 9 get two; a sample
            // that has all gets three everywhere.
            player.Set($"{path}.star_level", stage.HasAll || number < won.Count - 2 ? 3 : 2);
            player.Set($"{path}.pass_count", 1);
        }
        Campaign.RankStars(player);
    }

    [Endpoint("mainline/enter", BeginsFight = true)]
    private void Enter(PlayerCall call)
    {
        CampaignLevel level = RequireLevel(call);
        Refusal.When(level.IsBoss && level.TriesLeft < 1, "s_mainline_not_enough_times");
        Refusal.When(Formations.Team(call.Player, Mode).Count == 0, "s_no_enough_team_hero");
        // Taken at once, so that the same stamina can't be spent elsewhere during the fight.
        call.Player.Deposit("stamina", level.Stamina);
        call.Open(Mode, level.Id, PlayerCard.Own(World, call.Player.Uid, Mode), MonsterTeam.Spawned(World, level.Id, level.Row.GetInt("level"), level.Row.GetString("spawn_id")),
            new() { SceneName = level.Row.GetString("map"), MaxBattleTime = level.Row.GetInt("max_battle_time"), CanFreeze = true, IsLesson = IsLesson(call.Player, level) });
    }

    [Endpoint("mainline/leave", EndsFight = true)]
    private void Leave(PlayerCall call)
    {
        if (!call.Reports(Mode, call.Body.GetString("level_id"))) return;
        RequireLevel(call);
        call.EndBattle();
    }

    public override void Settle(PlayerCall call, ContestEnd end)
    {
        CampaignLevel level = CampaignLevel.Find(call.Player, end.Opponent)!;
        if (!end.HasWon)
        {
            GiveUp(call.Player, level);
            return;
        }
        // The stamina left the player in Enter; this only reports it as paid, so a win takes
        // nothing more.
        Spend(call.Player, level.Stamina);
        call.Reply["rewards"] = Win(call.Player, level, stars: end.Dead switch { 0 => 3, <= 2 => 2, _ => 1 });
    }

    /// <summary>
    /// Even a fight that was won counts as lost when it is abandoned, so it costs at most one
    /// stamina and gives nothing.
    /// </summary>
    public override void Abandon(PlayerCall call, ContestEnd end) => Settle(call, end with { HasWon = false });

    [Endpoint("mainline/sweepsLevel")]
    private void Sweep(PlayerCall call)
    {
        CampaignLevel level = RequireLevel(call);
        bool isMulti = call.Body.GetBool("multi");
        Refusal.When(level.Stars < 3, "s_sweep_needs_three_stars");
        Refusal.When(isMulti && call.Player.Int("vip_level") < call.Tables.Misc.MainlineMultiSweepsVip, "s_vip_rank_too_low");
        // A multiple sweep takes all tries left of a boss, but a fixed number from the tables for
        // a common level. A boss with no tries left makes the count 0, which the next line
        // refuses.
        int count = !isMulti ? 1 : level.IsBoss ? level.TriesLeft : call.Tables.Misc.MainlineMultiSweepsTimes;
        Refusal.When(count < 1 || (level.IsBoss && level.TriesLeft < count), "s_mainline_not_enough_times");

        // Checked arithmetic, so that a product too large for an int throws and does not wrap
        // round to a negative price. Both payments come before the first reward.
        call.Player.Pay("stamina", checked(level.Stamina * count));
        PaySweeps(call.Player, count);
        JsonTree rewards = new JsonTree();
        for (int sweep = 0; sweep < count; sweep++) rewards[$"{sweep}"] = SweepOnce(call.Player, level);
        // A common level with 1 try left that is swept 10 times counts only 1, so its tries left
        // stop at 0.
        CountTries(call.Player, level, count);
        call.Player.Did("mainline.sweep", count, level.Id);
        // As good as a win for whoever counts them, but nobody has fought in that level.
        call.Player.Did("mainline.win", count);
        // Nobody fought, so no hero gains experience; what a full team would have earned is turned
        // into apples, however many heroes the player's team has.
        int apples = PickApples(call.Player, level.HeroExperience * Formations.LargestTeam * count);
        call.Player.GiveItem(Apple, apples);
        call.Reply["rewards"] = rewards;
        call.Reply["extra_items"] = apples > 0 ? Trees.Of((Apple, apples)) : new JsonTree();
    }

    [Endpoint("mainline/resetBossLevelTimes")]
    private void BuyBossTries(PlayerCall call) => BuyTries(call, isBoss: true, "reset_mainline_boss_level");

    [Endpoint("mainline/resetCommonLevelTimes")]
    private void BuyCommonTries(PlayerCall call) => BuyTries(call, isBoss: false, "reset_mainline_level");

    [Endpoint("mainline/openAreaStarBox")]
    private void OpenStarBox(PlayerCall call)
    {
        string area = call.Body.GetString("area_id");
        // The number of boxes also divides the stars: with 3 boxes and 30 stars in the area, box 2
        // opens at 20, since 20 * 3 reaches 30 * 2.
        int boxes = call.Tables.Misc.MainlineAreaStarCount;
        MainlineAreaRow? row = call.Tables.Row<MainlineAreaRow>(area);
        Refusal.Unless(row is not null && int.TryParse(call.Body.GetString("box_index"), out _), "s_error_input");
        int box = int.Parse(call.Body.GetString("box_index"));
        Refusal.Unless(box >= 1 && box <= boxes, "s_error_input");
        string path = $"mainline.areas.{area}.open_star_box_{box}";
        Refusal.When(call.Player.Bool(path), "s_area_box_had_opened");
        (int stars, int all) = Campaign.AreaStars(call.Player, area);
        // In whole numbers: box b of n opens at b/n of all stars.
        Refusal.Unless(all > 0 && stars * boxes >= all * box, "s_error_input");

        call.Player.Set(path, true);
        List<string> items = row!.Tree.GetStringList($"star_rewards_items_{box}");
        call.Player.GiveItems(items);
        call.Player.Add("money", row.Tree.GetInt($"star_rewards_money_{box}", 0));
        call.Player.Add("diamond", row.Tree.GetInt($"star_rewards_diamonds_{box}", 0));
        call.Reply["rewards"] = Trees.Of(("item_list", items));
    }

    /// <summary>The guide has a hand in this fight.</summary>
    private static bool IsLesson(PlayerWriter player, CampaignLevel level) =>
        player.Tables.Rows<GuideTypeRow>().Any(lesson => lesson.LevelId == level.Id && !player.Has($"guide.{lesson.Id}"));

    /// <summary>
    /// Reads the level from the request's level_id and refuses an unknown one and a closed one
    /// alike, so callers get a level that exists and is open to the player.
    /// </summary>
    private static CampaignLevel RequireLevel(PlayerCall call)
    {
        CampaignLevel? level = CampaignLevel.Find(call.Player, call.Body.GetString("level_id"));
        Refusal.Unless(level is not null && Campaign.IsOpen(call.Player, level), "s_level_not_activate");
        return level!;
    }

    // A lost or abandoned fight costs one stamina; the rest comes back.
    private static void GiveUp(PlayerWriter player, CampaignLevel level)
    {
        // A level of 6 stamina gives 5 back and reports 1 as paid. One that costs nothing gives
        // nothing back, and Spend then stays silent.
        player.Add("stamina", Math.Max(0, level.Stamina - 1));
        Spend(player, Math.Min(1, level.Stamina));
    }

    private static void Spend(PlayerWriter player, int stamina)
    {
        if (stamina > 0) player.Did(Deeds.Paid, stamina, "stamina");
    }

    private static JsonTree Win(PlayerWriter player, CampaignLevel level, int stars)
    {
        // Read before the next line sets the mark; afterwards every win would look like a repeat
        // and first rewards would never be given.
        bool isFirst = !level.IsPassed;
        player.Set($"{level.Path}.pass", true);
        // A worse repeat keeps the better result: 1 star after 3 leaves 3. The reply below still
        // shows the stars of this fight.
        player.Set($"{level.Path}.star_level", Math.Max(stars, level.Stars));
        player.Add($"{level.Path}.pass_count", 1);
        Campaign.RankStars(player);
        CountTries(player, level, 1);
        player.Did("mainline.win", of: level.Id);

        // First rewards and a hero's pieces are added to this same tree, so the client sees them
        // among the drops.
        JsonTree drops = Draw(player, level);
        if (isFirst) GiveFirstRewards(player, level, drops);
        string? friend = isFirst ? Join(player, level, drops) : null;
        player.Add("money", level.Money);
        int experience = player.GainFightExperience(level.ActorExperience);
        JsonTree risen = new JsonTree();
        foreach (string hero in Formations.Team(player, Mode))
            if (player.GainHeroExperience(hero, level.HeroExperience)) risen[hero] = true;
        JsonTree rewards = Trees.Of(("money", level.Money), ("actor_exp", experience), ("hero_exp", level.HeroExperience),
            ("drop_items", drops), ("level_up_heros", risen), ("star_level", stars));
        if (friend is not null) rewards["hero"] = Trees.Of(("id", friend));
        return rewards;
    }

    /// <summary>
    /// Gives one round of money, experience and drops. Hero experience is left to Sweep, which
    /// turns the sum of all rounds into apples at once.
    /// </summary>
    private static JsonTree SweepOnce(PlayerWriter player, CampaignLevel level)
    {
        player.Add("money", level.Money);
        int experience = player.GainFightExperience(level.ActorExperience);
        return Trees.Of(("actor_exp", experience), ("money", level.Money), ("drop_items", Draw(player, level)));
    }

    /// <summary>What is left over counts towards the next sweep's, so that ten single ones bring as much as ten at once.</summary>
    private static int PickApples(PlayerWriter player, int experience)
    {
        // With 80 left from before, 250 experience makes 330: three apples now, and 30 are kept
        // for the next sweep.
        experience += player.Int(Bite);
        player.Set(Bite, experience % HeroExperienceOfApple);
        return experience / HeroExperienceOfApple;
    }

    /// <summary>Draws what a win leaves behind, and gives it.</summary>
    private static JsonTree Draw(PlayerWriter player, CampaignLevel level)
    {
        JsonTree drops = new JsonTree();
        // The factor is the number of pieces itself, cut to a whole number, so 1.5 gives 1.
        if (level.Row.GetString("hero_stone") is { Length: > 0 } invitation) Give(player, drops, invitation, (int)Activities.FactorOf(player, ACTIVITY_TYPE.HERO_STONE_DROP));
        float draws = level.Row.GetInt("drop_draws", 1) * (level.IsBoss ? 1 : Activities.FactorOf(player, ACTIVITY_TYPE.MAINLINE_NOT_BOSS_LEVEL_DROP));
        // A fraction of a draw counts as a whole one: 1 draw at a factor of 1.5 runs for 0 and 1,
        // so twice. A draw that yields null leaves nothing.
        for (int draw = 0; draw < draws; draw++)
            if (player.Draw(level.Row.GetStringList("common_drop")) is { } drop) Give(player, drops, drop.Id, drop.Count);
        return drops;
    }

    private static void GiveFirstRewards(PlayerWriter player, CampaignLevel level, JsonTree drops)
    {
        foreach ((string id, int count) in Bag.Pairs(level.Row.GetStringList("first_pass_items"))) Give(player, drops, id, count);
        // Given as an item and not added to the balance directly, so that they show up among the
        // drops.
        if (level.Row.GetInt("first_pass_diamonds", 0) is > 0 and var diamonds) Give(player, drops, ItemRow.Diamonds, diamonds);
    }

    /// <summary>Whoever is met in the level comes along, or brings pieces of his invitation if he is here already.</summary>
    /// <returns>The hero, if he is new to the player.</returns>
    private static string? Join(PlayerWriter player, CampaignLevel level, JsonTree drops)
    {
        if (level.Row.GetString("first_pass_hero") is not { Length: > 0 } hero) return null;
        if (player.FindHero(hero) is null)
        {
            player.AddHero(hero);
            return hero;
        }
        foreach ((string id, int count) in Bag.Pairs(player.Tables.Need<ObjectRow>(hero).DecomposeItem)) Give(player, drops, id, count);
        return null;
    }

    /// <summary>
    /// Each gift also goes into the tree for the reply, summed by id: 2 of an item from a draw and
    /// 3 as a first reward read 5.
    /// </summary>
    private static void Give(PlayerWriter player, JsonTree shown, string id, int count)
    {
        player.GiveItem(id, count);
        shown[id] = shown.GetInt(id, 0) + count;
    }

    /// <summary>A ticket for each level that is swept, or diamonds.</summary>
    public static void PaySweeps(PlayerWriter player, int count)
    {
        // All in one coin: with 4 tickets for 5 sweeps the tickets stay and all 5 are paid in
        // diamonds. The march uses this, too.
        string ticket = player.Tables.Misc.SweepsUseItemId;
        if (player.CountItem(ticket) >= count) player.TakeItem(ticket, count);
        else player.Pay("diamond", Prices.Sweeps(player.Tables, count));
    }

    /// <summary>Common levels go on when their tries are used up, but nobody has fewer than none left.</summary>
    private static void CountTries(PlayerWriter player, CampaignLevel level, int count) =>
        player.Add($"{level.Path}.cur_times", Math.Min(count, Math.Max(0, level.TriesLeft)));

    private static void BuyTries(PlayerCall call, bool isBoss, string price)
    {
        CampaignLevel level = RequireLevel(call);
        // The two endpoints have prices of their own, so a boss can't be bought through the common
        // one, nor the other way round.
        Refusal.Unless(level.IsBoss == isBoss, "s_error_input");
        call.Player.BuyTries(level.TriesLeft, $"{level.Path}.reset_times", price, $"{price}_times");
        call.Player.Set($"{level.Path}.cur_times", 0);
    }
}
