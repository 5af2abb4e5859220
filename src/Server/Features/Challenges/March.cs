/*
 * Leads a player through a row of battles whose wounds carry over, with its state kept under
 * blood_battle in his record. MarchOpponents fills in the match of the current level, Enter opens
 * the fight with both sides' stored states, and Settle writes the states back. A win marks the
 * level as passed and moves current_challenge_level on; a loss keeps what the opponents have left.
 * Sweep books the wins up to top_level without fights, and Reset clears levels and wounds but
 * leaves top_level.
 */
using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>
/// The march: a row of battles against teams like one's own, without a rest. Both sides keep their wounds until the march
/// begins anew, which everybody may do once a day.
/// </summary>
internal sealed class March() : BattleMode(Mode)
{
    public const string Mode = "blood";

    private const string Root = "blood_battle";
    private const string Feature = "BloodBattleUI";
    private const int Normal = 1;
    private const int WithoutSnacks = 2;

    /// <summary>The first battle brings one, then every second; so the last has one, too.</summary>
    private const int LevelsPerKeepsake = 2;

    // His opponents are looked for by the strength of his heroes.
    public override int Order => 1;

    public override void StartDay(PlayerWriter player) => player.RenewTries($"{Root}.reset_times", player.Tables.Misc.BloodBattleMaxResetTimes);

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        if (!player.IsFeatureOpen(Feature)) return;
        // Four levels are passed and the fifth is only matched, so the sample stands before an
        // open battle.
        for (int level = 1; level <= 4; level++)
        {
            MarchOpponents.Match(player, level);
            Pass(player, level);
        }
        MarchOpponents.Match(player, 5);
        foreach ((int number, string hero) in player.Keys("hero").Take(Formations.LargestTeam).Index())
        {
            int health = player.Int($"hero.{hero}.n_cp.max_hp");
            // The first hero keeps 40 percent of his health, the next 50 and so on; 1000 points
            // give 400. Multiplying before dividing keeps the whole-number division from cutting
            // the share to 0.
            player.Set($"{Root}.hero_state.{hero}", HeroState.Of(health * (number + 4) / 10, health, 500, 1000));
        }
    }

    [Endpoint("blood_battle/checkAndMatchCurrentLevelArmy")]
    private void MatchCurrentLevel(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        MarchOpponents.Match(call.Player, CurrentLevel(call.Player));
    }

    [Endpoint("blood_battle/enter", BeginsFight = true)]
    private void Enter(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature(Feature);
        RequireOpenLevel(player);
        RequestBody team = call.Body.GetSubJsonTree("team");
        // Comes before the team is saved, so a refused one does not replace the team in the
        // record.
        Refusal.When(team.Keys.Exists(hero => HeroState.IsDead(player.Tree($"{Root}.hero_state.{hero}"))), "s_hero_death");
        Formations.SaveTeam(player, Mode, 0, team);
        int level = CurrentLevel(player);
        MarchOpponents.Match(player, level);
        JsonTree own = new JsonTree();
        foreach (string hero in team.Keys) own[hero] = player.Tree($"{Root}.hero_state.{hero}") is { } state ? Trees.Of(("state", state)) : new JsonTree();
        // A copy, since hero_state is added to it below and must not end up in the stored match.
        // Match has to run first, or there is nothing to copy.
        JsonTree other = player.Tree($"{Root}.levels.{level}.match")!.CopyTrees();
        other["hero_state"] = player.Tree($"{Root}.levels.{level}.opponent_state")?.CopyTrees() ?? new JsonTree();
        BloodBattleRow row = player.Tables.Row<BloodBattleRow>(level)!;
        call.Open(Mode, Key(level), PlayerCard.Own(World, player.Uid, own), other,
            new() { SceneName = row.Map, MaxBattleTime = row.MaxBattleTime, CanFreeze = true });
    }

    [Endpoint("blood_battle/leave", EndsFight = true)]
    private void Leave(PlayerCall call)
    {
        if (call.Reports(Mode, call.Player.Opponent())) call.EndBattle();
    }

    public override void Settle(PlayerCall call, ContestEnd end)
    {
        int level = int.Parse(end.Opponent, CultureInfo.InvariantCulture);
        // Own wounds stay after a win and a loss; those of the opponents are kept only after a
        // loss, for the next try at the same level.
        RememberOwn(call.Player, end);
        if (end.HasWon) call.Reply["rewards"] = Win(call.Player, level);
        else RememberOthers(call.Player, level, end);
    }

    /// <summary>His heroes are as hurt as they are. Whoever was beaten without him stands there again.</summary>
    public override void Abandon(PlayerCall call, ContestEnd end)
    {
        // A win without the player passes no level: his heroes' states are kept, but he gets no
        // rewards and the opponents' wounds are not stored.
        if (end.HasWon) RememberOwn(call.Player, end);
        else Settle(call, end);
    }

    /// <summary>Marches as far as the player has ever come, without a fight.</summary>
    [Endpoint("blood_battle/sweepsAll", BeginsFight = true)]
    private void Sweep(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature(Feature);
        Refusal.When(player.Int("vip_level") < player.Tables.Misc.BloodBattleSweepVipLevel, "s_vip_rank_too_low");
        RequireOpenLevel(player);
        (int from, int to) = (CurrentLevel(player), player.Int($"{Root}.top_level"));
        // top_level outlasts a reset, so after one there is a way to sweep; once the player stands
        // beyond it, the next levels have to be fought.
        Refusal.When(to < from, "s_blood_battle_sweep_own_way");
        // Both ends count: from level 3 to level 10 makes 8 sweeps.
        Mainline.PaySweeps(player, to - from + 1);
        JsonTree rewards = new JsonTree();
        for (int level = from; level <= to; level++)
        {
            _ = MarchOpponents.TryMatch(player, level); // nobody fights, so nobody need be there
            // Each win moves the current level on, so the player ends up right behind his best
            // level, or with the march complete if that was the last.
            rewards[Key(level)] = Win(player, level);
        }
        call.Reply["rewards"] = rewards;
    }

    [Endpoint("blood_battle/reset", BeginsFight = true)]
    private void Reset(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature(Feature);
        int mode = call.Body.GetInt("mode");
        Refusal.Unless(mode is Normal or WithoutSnacks, "s_error_input");
        if (mode == WithoutSnacks) player.RequireFeature("bloodbattle_nightmare");
        Refusal.When(player.Int($"{Root}.reset_times") < 1, "s_blood_battle_reset_time_use_up");
        // reset_times holds the resets still left, so it goes down here and up when one is bought.
        player.Add($"{Root}.reset_times", -1);
        player.Set($"{Root}.mode", mode);
        player.Set($"{Root}.levels", new JsonTree());
        player.Set($"{Root}.hero_state", new JsonTree());
        player.Set($"{Root}.all_level_pass", false);
        player.Set($"{Root}.current_challenge_level", 1);
    }

    [Endpoint("vip/buyResetBloodBattleTimes")]
    private void BuyReset(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        call.Player.BuyTries(call.Player.Int($"{Root}.reset_times"), "vip.buy_reset_blood_battle_times", "buy_reset_blood_battle", "buy_reset_blood_battle_times");
        call.Player.AddBoughtTries($"{Root}.reset_times", 1);
    }

    [Endpoint("blood_battle/updateTeam")]
    private void SaveTeam(PlayerCall call) => Formations.SaveTeam(call.Player, Mode, 0, call.Body.GetSubJsonTree("team"));

    private static JsonTree Win(PlayerWriter player, int level)
    {
        BloodBattleRow row = player.Tables.Row<BloodBattleRow>(level)!;
        Pass(player, level);
        player.Did("blood_battle.win", of: Key(level));
        // Only the mode without snacks adds a share; otherwise it is 0. The reply gives base
        // amounts and this share apart, not the sums that were paid.
        float factor = player.Int($"{Root}.mode") == WithoutSnacks ? player.Tables.Formula.BloodBattleNightmareMoneyAddPercent : 0;
        (int money, int score) = (Prices.MarchMoney(player.Tables, level, player.Int("level")), row.BattleBaseScore);
        player.Add("money", Prices.WithShare(money, factor));
        player.Add("b_score", Prices.WithShare(score, factor));
        JsonTree drops = new JsonTree();
        // Odd levels bring a keepsake: 1 % 2, 3 % 2 and 5 % 2 are 1. A draw that yields null
        // brings none.
        if (level % LevelsPerKeepsake == 1 && player.Draw(player.Tables.Need<ItemGroupRow>("march_keepsakes").Items) is { } drop)
        {
            int count = (int)(drop.Count * Activities.FactorOf(player, ACTIVITY_TYPE.BLOOD_WAR_DROP));
            player.GiveItem(drop.Id, count);
            drops[drop.Id] = count;
        }
        return Trees.Of(("base_b_score", score), ("base_money", money), ("nightmare_money_add_factor", factor), ("drop_items", drops));
    }

    private static void Pass(PlayerWriter player, int level)
    {
        player.Set($"{Root}.levels.{level}.activate", true);
        player.Set($"{Root}.levels.{level}.pass", true);
        // Passing level 2 again after a reset leaves a best of 9 at 9.
        player.Set($"{Root}.top_level", Math.Max(level, player.Int($"{Root}.top_level")));
        // After the last level the current one stays where it is, and since it is passed,
        // RequireOpenLevel asks for a reset.
        if (player.Tables.Row<BloodBattleRow>(level + 1) is null) player.Set($"{Root}.all_level_pass", true);
        else player.Set($"{Root}.current_challenge_level", level + 1);
    }

    private static void RememberOwn(PlayerWriter player, ContestEnd end)
    {
        bool isHungry = end.HasWon && player.Int($"{Root}.mode") == WithoutSnacks;
        // The team may be another one by now.
        foreach (string hero in player.Keys("hero"))
        {
            // Heroes without a state in this fight keep the wounds they had.
            if (end.States.GetSubJsonTree(hero) is not { } state) continue;
            int hunger = isHungry ? MarchHunger.Of(player.Tables, state.GetInt("max_hp")) : 0;
            player.Set($"{Root}.hero_state.{hero}", HeroState.Of(state.GetInt("hp") - hunger, state.GetInt("max_hp"), state.GetInt("rage"), state.GetInt("max_rage")));
        }
    }

    private static void RememberOthers(PlayerWriter player, int level, ContestEnd end)
    {
        foreach (string hero in player.Keys($"{Root}.levels.{level}.match.team"))
            if (end.States.GetSubJsonTree(hero) is { } state) player.Set($"{Root}.levels.{level}.opponent_state.{hero}", state);
    }

    private static void RequireOpenLevel(PlayerWriter player)
    {
        int level = CurrentLevel(player);
        Refusal.When(player.Bool($"{Root}.levels.{level}.pass"), "s_reset_blood_battle_first");
        Refusal.When(player.Int("level") < player.Tables.Row<BloodBattleRow>(level)!.ActivateLevel, "s_blood_battle_level_not_activate");
    }

    /// <summary>
    /// A player without a stored level stands before the first.
    /// </summary>
    private static int CurrentLevel(PlayerWriter player) => player.Int($"{Root}.current_challenge_level", 1);

    /// <summary>
    /// Written without regard to the server's language, as Settle parses it the same way.
    /// </summary>
    private static string Key(int level) => level.ToString(CultureInfo.InvariantCulture);
}
