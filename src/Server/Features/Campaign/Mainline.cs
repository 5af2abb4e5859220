namespace Dravo.Server.Features;

/// <summary>The campaign: entering and leaving levels, sweeping them, buying tries back and opening star boxes.</summary>
internal sealed class Mainline : Module
{
    private const string Run = "private.mainline_run";
    private const int HeroExperienceOfApple = 100;
    private const string Apple = "5004";

    public override void Prepare(PlayerCall call)
    {
        call.Player.SetMissing("mainline.areas", new JsonTree());
        GiveUp(call);
    }

    public override void StartDay(PlayerCall call)
    {
        foreach (var level in Campaign.PlayedLevels(call.Player))
        {
            call.Player.Set($"{level}.cur_times", 0);
            call.Player.Set($"{level}.reset_times", 0);
        }
    }

    [Endpoint("mainline/enter")]
    private void Enter(PlayerCall call)
    {
        GiveUp(call);
        CampaignLevel level = RequireLevel(call);
        Refusal.When(level.IsBoss && level.TriesLeft < 1, "s_mainline_not_enough_times");
        Refusal.When(Formations.Team(call, "mainline").Count == 0, "s_no_enough_team_hero");
        // Paid at once, so that the same stamina can't be spent elsewhere during the fight.
        call.Pay("stamina", level.Stamina);
        call.Player.Set(Run, Trees.Of(("level", level.Id), ("stamina", level.Stamina)));
    }

    [Endpoint("mainline/leave")]
    private void Leave(PlayerCall call)
    {
        if (call.Player.Text($"{Run}.level") != call.Body.GetString("level_id") || !call.Player.Has(Run))
        {
            call.Reply["repeat_request"] = true;
            return;
        }
        if (call.Body.GetString("result") != "success")
        {
            GiveUp(call);
            return;
        }
        call.Player.Remove(Run);
        CampaignLevel level = RequireLevel(call);
        var stars = call.Body.GetInt("dead_count") switch { <= 0 => 3, <= 2 => 2, _ => 1 };
        call.Reply["rewards"] = Win(call, level, stars);
    }

    [Endpoint("mainline/sweepsLevel")]
    private void Sweep(PlayerCall call)
    {
        CampaignLevel level = RequireLevel(call);
        var isMulti = call.Body.GetBool("multi");
        Refusal.When(level.Stars < 3, "s_sweep_needs_three_stars");
        Refusal.When(isMulti && call.Player.Int("vip_level") < call.Tables.Misc("mainline_multi_sweeps_vip"), "s_error_multi_sweep_need_vip");
        var count = !isMulti ? 1 : level.IsBoss ? level.TriesLeft : call.Tables.Misc("mainline_multi_sweeps_times", 10);
        Refusal.When(count < 1 || (level.IsBoss && level.TriesLeft < count), "s_mainline_not_enough_times");

        call.Pay("stamina", checked(level.Stamina * count));
        PaySweeps(call, count);
        JsonTree rewards = new JsonTree();
        for (var sweep = 0; sweep < count; sweep++) rewards[$"{sweep}"] = SweepOnce(call, level);
        CountTries(call, level, count);
        var apples = level.HeroExperience * PlayerCall.LargestTeam * count / HeroExperienceOfApple;
        call.GiveItem(Apple, apples);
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
        var area = call.Body.GetString("area_id");
        var boxes = call.Tables.Misc("mainline_area_star_count");
        JsonTree? row = call.Tables.Row("mainline_area", area);
        Refusal.Unless(row is not null && int.TryParse(call.Body.GetString("box_index"), out _), "s_error_input");
        var box = int.Parse(call.Body.GetString("box_index"));
        Refusal.Unless(box >= 1 && box <= boxes, "s_error_input");
        var path = $"mainline.areas.{area}.open_star_box_{box}";
        Refusal.When(call.Player.Bool(path), "s_can_not_open_area_box");
        var (stars, all) = Campaign.AreaStars(call, area);
        // In whole numbers: box b of n opens at b/n of all stars.
        Refusal.Unless(all > 0 && stars * boxes >= all * box, "s_can_not_open_area_box");

        call.Player.Set(path, true);
        List<string> items = row!.GetStringList($"star_rewards_items_{box}");
        call.GiveItems(items);
        call.Player.Add("money", row.GetInt($"star_rewards_money_{box}", 0));
        call.Player.Add("diamond", row.GetInt($"star_rewards_diamonds_{box}", 0));
        call.Reply["rewards"] = Trees.Of(("item_list", items));
    }

    private static CampaignLevel RequireLevel(PlayerCall call)
    {
        CampaignLevel? level = CampaignLevel.Find(call, call.Body.GetString("level_id"));
        Refusal.Unless(level is not null && Campaign.IsOpen(call, level), "s_level_not_activate");
        return level!;
    }

    // A lost or abandoned fight costs one stamina; the rest comes back.
    private static void GiveUp(PlayerCall call)
    {
        if (!call.Player.Has(Run)) return;
        call.Player.Add("stamina", Math.Max(0, call.Player.Int($"{Run}.stamina") - 1));
        call.Player.Remove(Run);
    }

    private static JsonTree Win(PlayerCall call, CampaignLevel level, int stars)
    {
        var isFirst = !level.IsPassed;
        call.Player.Set($"{level.Path}.pass", true);
        call.Player.Set($"{level.Path}.star_level", Math.Max(stars, level.Stars));
        call.Player.Add($"{level.Path}.pass_count", 1);
        CountTries(call, level, 1);

        JsonTree drops = Draw(call, level);
        if (isFirst) GiveFirstRewards(call, level, drops);
        var friend = isFirst ? Join(call, level) : null;
        call.Player.Add("money", level.Money);
        var experience = call.GainFightExperience(level.ActorExperience);
        JsonTree risen = new JsonTree();
        foreach (var hero in Formations.Team(call, "mainline"))
            if (call.GainHeroExperience(hero, level.HeroExperience)) risen[hero] = true;
        JsonTree rewards = Trees.Of(("money", level.Money), ("actor_exp", experience), ("hero_exp", level.HeroExperience),
            ("drop_items", drops), ("level_up_heros", risen), ("star_level", stars));
        if (friend is not null) rewards["hero"] = Trees.Of(("id", friend));
        return rewards;
    }

    private static JsonTree SweepOnce(PlayerCall call, CampaignLevel level)
    {
        call.Player.Add("money", level.Money);
        var experience = call.GainFightExperience(level.ActorExperience);
        return Trees.Of(("actor_exp", experience), ("money", level.Money), ("drop_items", Draw(call, level)));
    }

    /// <summary>Draws what a win leaves behind, and gives it.</summary>
    private static JsonTree Draw(PlayerCall call, CampaignLevel level)
    {
        JsonTree drops = new JsonTree();
        if (level.Row.GetString("hero_stone") is { Length: > 0 } invitation) Give(call, drops, invitation, 1);
        for (var draw = 0; draw < level.Row.GetInt("drop_draws", 1); draw++)
            if (call.Draw(level.Row.GetStringList("common_drop")) is { } drop) Give(call, drops, drop.Id, drop.Count);
        return drops;
    }

    private static void GiveFirstRewards(PlayerCall call, CampaignLevel level, JsonTree drops)
    {
        foreach (var (id, count) in PlayerCall.Pairs(level.Row.GetStringList("first_pass_items"))) Give(call, drops, id, count);
        if (level.Row.GetInt("first_pass_diamonds", 0) is > 0 and var diamonds) Give(call, drops, PlayerCall.DiamondItem, diamonds);
    }

    /// <returns>The hero who was met in the level and comes along, if he is new to the player.</returns>
    private static string? Join(PlayerCall call, CampaignLevel level)
    {
        if (level.Row.GetString("first_pass_hero") is not { Length: > 0 } hero || call.FindHero(hero) is not null) return null;
        call.AddHero(hero);
        return hero;
    }

    private static void Give(PlayerCall call, JsonTree shown, string id, int count)
    {
        call.GiveItem(id, count);
        shown[id] = shown.GetInt(id, 0) + count;
    }

    private static void PaySweeps(PlayerCall call, int count)
    {
        var ticket = call.Tables.Table("misc").GetString("sweeps_use_item_id");
        if (call.CountItem(ticket) >= count) call.TakeItem(ticket, count);
        else call.Pay("diamond", count * call.Tables.Misc("sweeps_once_need_diamond", 1));
    }

    /// <summary>Common levels go on when their tries are used up, but nobody has fewer than none left.</summary>
    private static void CountTries(PlayerCall call, CampaignLevel level, int count) =>
        call.Player.Add($"{level.Path}.cur_times", Math.Min(count, Math.Max(0, level.TriesLeft)));

    private static void BuyTries(PlayerCall call, bool isBoss, string price)
    {
        CampaignLevel level = RequireLevel(call);
        Refusal.Unless(level.IsBoss == isBoss, "s_error_input");
        call.BuyCounted($"{level.Path}.reset_times", price, $"{price}_times");
        call.Player.Set($"{level.Path}.cur_times", 0);
    }
}
