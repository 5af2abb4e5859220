/*
 * Keeps a weekly star contest whose state lies in the player's record and in one score list for
 * each nation and week. Opening or matching draws opponents into the record, and a start accepts
 * only one of those, for one try. Battle results count only while they fit the open contest;
 * settling it then turns won battles into stars, seats, diamonds and a fresh draw. Stars of the
 * week go into the nation's list, which NobleWeek.Of merges with the neighbours' stars for ranks
 * and letters. The first entry in an empty list also sets the date on which that week is paid and
 * its list cleared.
 */
using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>
/// The Noble Arena: three teams against three. Each won battle is a star on the way to a higher seat, which nobody ever loses, and
/// counts for the ranking of the week.
/// </summary>
internal sealed class NobleArena() : BattleMode(Mode)
{
    private const string Mode = "nobility";
    private const string Feature = "ArenaUI";
    /// <summary>
    /// The uids offered last. A start against anybody else is refused.
    /// </summary>
    private const string Matched = $"{PlayerWriter.Hidden}.noble.match";
    /// <summary>
    /// The highest share in percent reached this week; it keeps a regained tenth from being paid
    /// twice.
    /// </summary>
    private const string BestShare = $"{PlayerWriter.Hidden}.noble.best";
    /// <summary>
    /// The week for which the weekly values were last reset.
    /// </summary>
    private const string CountedWeek = $"{PlayerWriter.Hidden}.noble.week";
    private const string YawnStone = "5040";
    private const double DropChance = 0.32;
    /// <summary>
    /// Used for the teams a player needs, the battles of a contest and the choice of opponents
    /// alike, so a change here moves them together.
    /// </summary>
    public const int Teams = 3;
    /// <summary>
    /// Limits only what is sent; ranks, shares and letters are reckoned from the whole list.
    /// </summary>
    private const int ShownRows = 50;

    /// <summary>
    /// One wished opponent power each, as a factor of the player's own: 10000 looks for 9600, 10400
    /// and 11200.
    /// </summary>
    private static readonly double[] s_strengths = [0.96, 1.04, 1.12];

    public override void Prepare(PlayerWriter player)
    {
        player.SetMissing("arena.match_times", player.Tables.Misc.MaxMatchTimes);
        player.SetMissing("arena.stars_weekly", 0);
        FollowSeat(player);
    }

    public override void StartDay(PlayerWriter player)
    {
        player.Set("arena.match_times", player.Tables.Misc.MaxMatchTimes);
        // Wages depend on the seat and come daily, so they stand before the return that ends an
        // ordinary day. A seat without a letter, or with one that the tables lack, sends nothing.
        if (Seat(player).DailyMailId is { Length: > 0 } wages && player.Tables.Row<MailTemplateRow>(wages) is not null) player.SendDailyMail(wages);
        // Compared for equality, so the reset happens once in a new week, however many weeks he
        // was away. The old week's list is left alone, because its letters are still reckoned from
        // it.
        if (player.Int(CountedWeek) == World.Clock.Week) return;
        player.Set(CountedWeek, World.Clock.Week);
        player.Set("arena.stars_weekly", 0);
        player.Set("arena.rank", -1);
        player.Remove(BestShare);
    }

    /// <summary>Where he comes to, he meets others.</summary>
    public override void Leave(WorldCall call, PlayerWriter player) => player.Remove(Matched);

    /// <summary>Whoever moves takes his stars of the week along.</summary>
    public override void Notice(PlayerWriter player, Deed deed)
    {
        // Without stars there is nothing to enter, and an entry would needlessly set a payday for
        // the new nation. The old entry may stay: NobleWeek.Of skips people whose role belongs to
        // another nation.
        if (deed.Name == "immigrate" && player.Int("arena.stars_weekly") > 0) Enter(player, player.Text("nation_id"));
    }

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        // Must come first, since Seat reads this value in the steps below.
        player.Set("arena.nobility", stage.Place.Whole("nobility"));
        player.Set("arena.stars", Seat(player).NeedStars / 2);
        player.Set("arena.challenge_times", Seat(player).MaxChallengeTimes);
        FollowSeat(player);
    }

    [Endpoint("arena/openArenaView")]
    private void Open(PlayerCall call)
    {
        ShowRank(call.Player);
        // Draws only when nothing is stored, so opening the view again shows the same opponents
        // and gives no free draw.
        SendOpponents(call, isNew: call.Player.Texts(Matched).Count == 0);
    }

    [Endpoint("arena/matchOpponents")]
    private void Match(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        // The day's free draws go first; only at 0 does a draw cost diamonds.
        if (call.Player.Int("arena.match_times") > 0) call.Player.Add("arena.match_times", -1);
        else call.Player.Pay("diamond", call.Tables.Misc.ArenaMatchCost);
        SendOpponents(call, isNew: true);
    }

    [Endpoint("vip/buyArenaChallengeTimes")]
    private void BuyTickets(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        // Tries that have grown back must be in the number before it is handed to BuyTries.
        Regeneration.BringUpToDate(call.Player, "arena.challenge_times");
        BuyResourceRow bought = call.Player.BuyTries(call.Player.Int("arena.challenge_times"), "vip.buy_arena_times", "buy_arena_times", "buy_arena_times");
        call.Player.Add("arena.challenge_times", bought.BuyArenaTimesCount);
    }

    [Endpoint("arena/startCombat", BeginsFight = true)]
    private void Start(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        string opponent = call.Body.GetString("opponent_uid");
        // The refusals stand before the try is taken, so a refused start does not use one up.
        Refusal.Unless(call.Player.Texts(Matched).Contains(opponent), "s_error_input");
        Refusal.When(TeamsOf(call.Player.Record.Tree) < Teams, "s_no_enough_team_hero");
        Regeneration.BringUpToDate(call.Player, "arena.challenge_times");
        Refusal.When(call.Player.Int("arena.challenge_times") < 1, "s_arena_no_challenge_times");
        call.Player.Add("arena.challenge_times", -1);
        Regeneration.BringUpToDate(call.Player, "arena.challenge_times");
        call.Reply["report_uid"] = call.Challenge(Mode, opponent, Mode, "s_nobility_arena", new() { MostBattles = Teams, TeamByTeam = true });
    }

    [Endpoint("arena/oneBattleOver", EndsFight = true)]
    private void EndBattle(PlayerCall call)
    {
        if (!IsOpen(call)) return;
        // Once the contest is decided a further result is only answered, not counted; otherwise a
        // repeated request could add wins.
        if (call.Player.IsDecided()) call.Reply["repeat_request"] = true;
        else call.CountBattle();
    }

    [Endpoint("arena/endCombat")]
    private void End(PlayerCall call)
    {
        if (IsOpen(call)) call.EndContest();
    }

    public override void Settle(PlayerCall call, ContestEnd end)
    {
        (string opponent, bool hasWon, int wins) = (end.Opponent, end.HasWon, end.Wins);
        new BattleReport(World, call.Player.Uid, opponent, hasWon, end.Battles).For(call.Player.Uid, Mode).For(opponent, Mode).Keep(call);
        call.Player.Did("arena.fight");
        if (hasWon) call.Player.Did("arena.win");
        if (hasWon) VillageVoices.Remember(call, opponent, call.Player.Uid, "match_lost");
        // Stars follow won battles, not the contest: whoever loses with one battle won still gets
        // 1 star.
        WinStars(call, wins);
        if (hasWon && World.Dice.Chance(DropChance))
        {
            call.Player.GiveItem(YawnStone, 1);
            call.Reply["drop_item"] = Trees.Of(("id", YawnStone), ("count", 1));
        }
        foreach ((string key, object? value) in Trees.Of(("result", hasWon ? "success" : "fail"), ("reward_stars", wins), ("combat_rewards", wins))) call.Reply[key] = value;
        // Replaces the stored uids without charging a draw, so the next start is checked against
        // the new ones.
        SendOpponents(call, isNew: true);
    }

    [Endpoint("arena/getRankList")]
    private void SendRanking(PlayerCall call) => call.Reply["rank"] = NobleWeek.Of(World, call.Role.Nation, World.Clock.Week).Take(ShownRows).Select(object? (one) =>
    {
        Role role = World.Roles.Find(one.Uid)!;
        return Trees.Of(("uid", role.Uid), ("name", role.Name), ("nobility", role.Nobility), ("title_id", role.Title), ("head_id", role.HeadId), ("stars_weekly", one.Score), ("arena_level", role.Nobility));
    }).ToList();

    /// <summary>When a week is over its places are worth a letter.</summary>
    [Due("noble.week")]
    private void PayWeek(WorldCall call, JsonTree what)
    {
        (string nation, int week) = (what.GetString("nation"), what.GetInt("week", 0));
        // The week comes from the stored order, as the clock is already in the next one. For a
        // past week NobleWeek.Of reckons neighbours with full 7 days.
        List<Neighbours.Standing> all = NobleWeek.Of(World, nation, week);
        List<string> rewards = World.Tables.Row<WeeklyRewardRow>("arena")?.Reward ?? [];
        foreach ((int place, Neighbours.Standing one) in all.Index())
        {
            // Places count from 0 here and from 1 in the letters. Neighbours take up places too.
            if (WeeklyReward.MailFor(place + 1, all.Count, rewards) is { } mail)
                call.Post(one.Uid, mail, ("ps_0", (place + 1).ToString(CultureInfo.InvariantCulture)));
        }
        // Only after the letters, because the standings are read from this list.
        call.ClearScores(NobleWeek.List(nation, week));
    }

    private static bool IsOpen(PlayerCall call) => call.Reports(Mode, call.Body.GetString("opponent_uid"), call.Body.GetString("report_uid"));

    private void WinStars(PlayerCall call, int stars)
    {
        PlayerWriter player = call.Player;
        // Has to run before the new stars are entered: without a stored best, the share he holds
        // now is the base, and only the climb from there pays.
        int before = player.Int(BestShare, ShowRank(player));
        if (stars > 0)
        {
            player.Add("arena.stars", stars);
            player.Add("arena.stars_weekly", stars);
            Enter(player, call.Role.Nation);
            Rise(player);
        }
        // Reckoned again after the entry. From 34 to 57 percent is 5 - 3 = 2 tenths; from 38 to 39
        // is none.
        int now = ShowRank(player);
        // Each tenth of all players that he leaves behind for the first time this week.
        int diamonds = Math.Max(0, now / 10 - before / 10) * player.Tables.Misc.NobleTenthDiamonds;
        // Keeps the higher one, so falling back and climbing again pays nothing until the week
        // changes.
        player.Set(BestShare, Math.Max(before, now));
        player.Add("diamond", diamonds);
        foreach ((string key, object? value) in Trees.Of(("arena_rank_weekly_diamonds", diamonds), ("highest_rank_percent", before / 100f), ("current_rank_percent", now / 100f)))
            call.Reply[key] = value;
    }

    /// <summary>Enters the player's stars into the week's ranking of a nation.</summary>
    private void Enter(PlayerWriter player, string nation)
    {
        (string list, int week) = (NobleWeek.List(nation, World.Clock.Week), World.Clock.Week);
        // Asked before the score is set, as afterwards the list is no longer empty and nobody
        // would be paid. Week 3 is paid at the start of day 28.
        if (World.Scores[list].Count == 0) World.Due.Add(player.Call!, World.Clock.StartOf((week + 1) * 7), "noble.week", Trees.Of(("nation", nation), ("week", week)));
        // Writes the week's total, not the stars just won.
        player.SetScore(list, player.Int("arena.stars_weekly"));
    }

    private static void Rise(PlayerWriter player)
    {
        // Surplus stars carry over and may lift him several seats: 12 stars where 10 are needed
        // leave 2 on the next seat.
        while (player.Int("arena.nobility") < player.Tables.Misc.MaxNobility && player.Int("arena.stars") >= Seat(player).NeedStars)
        {
            // Held before the seat changes: cost and reward belong to the seat he leaves, while
            // the letter names the one he reaches.
            NobilityRow left = Seat(player);
            player.Add("arena.stars", -left.NeedStars);
            player.Add("arena.nobility", 1);
            player.SendMail("noble_seat", ("diamond", left.RewardDiamonds), ("item_list", left.RewardItems), ("ps_0", Seat(player).Name));
            player.Did("nobility.up");
        }
        // Only on the highest seat can there be more.
        player.Set("arena.stars", Math.Min(player.Int("arena.stars"), Seat(player).NeedStars));
        FollowSeat(player);
    }

    /// <returns>The share of all players behind him, in percent.</returns>
    private int ShowRank(PlayerWriter player)
    {
        // Neighbours gain stars as days pass, so a place can sink without a battle and is reckoned
        // anew each time.
        List<Neighbours.Standing> all = NobleWeek.Of(World, player.Role.Nation, World.Clock.Week);
        int rank = all.FindIndex(one => one.Uid == player.Uid);
        player.Set("arena.rank", rank);
        player.Set("arena.rank_size", all.Count);
        // The share counts himself: place 10 from 0 among 200 gives 190 * 100 / 200 = 95, and the
        // first has 100. Whoever is not listed gets 0, which also avoids dividing by an empty
        // list.
        return rank < 0 ? 0 : (all.Count - rank) * 100 / all.Count;
    }

    private void SendOpponents(PlayerCall call, bool isNew)
    {
        if (isNew)
        {
            // Three teams fight, and who has only raised one would lose to anybody whose best team is like his.
            int power = call.Player.Int("t_cp");
            call.Player.Set(Matched, Neighbours.Company.NewWithPower(World, call.Role, s_strengths.Select(share => (int)(power * share)), call.Player.Texts(Matched),
                static role => role.NobleTeams >= Teams, static role => role.Power).ConvertAll(role => role.Uid));
        }
        World.Records.Bring(call.Player.Texts(Matched));
        // Somebody drawn earlier may no longer exist; he is left out of the reply, which can then
        // be shorter than the stored list.
        call.Reply["match"] = call.Player.Texts(Matched).Where(uid => World.Roles.Find(uid) is not null).Select(object? (uid) =>
        {
            JsonTree card = PlayerCard.Of(World, uid, Mode);
            card["diff"] = Teams;
            return card;
        }).ToList();
    }

    /// <summary>
    /// Counts only teams with at least one hero: three teams of which one is empty give 2, too few
    /// to start. Without a saved formation it is 0.
    /// </summary>
    public static int TeamsOf(JsonTree record) => record.GetSubJsonTree($"mode_form.{Mode}")?.Values.OfType<JsonTree>().Count(team => team.GetSubJsonTree("heroes") is { Count: > 0 }) ?? 0;

    /// <summary>
    /// A seat missing from the tables yields an empty row, so callers need no null check.
    /// </summary>
    private static NobilityRow Seat(PlayerWriter player) => player.Tables.Row<NobilityRow>(player.Int("arena.nobility")) ?? new();

    private static void FollowSeat(PlayerWriter player)
    {
        player.Set("arena.max_challenge_times", Seat(player).MaxChallengeTimes);
        // On a higher seat more tries grow back, also for whoever had all of them.
        Regeneration.BringUpToDate(player, "arena.challenge_times");
    }
}
