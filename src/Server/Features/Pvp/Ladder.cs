using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>The Ladder Arena: whoever beats somebody above him takes his place. The beaten come back for it.</summary>
internal sealed class Ladder() : BattleMode(Contest)
{
    private const string Mode = "arena";
    private const string Contest = "twm";
    private const string Title = "feature_twm_name";
    private const int ShownRows = 50;
    private const int StillAboveSample = 5;

    /// <summary>What a face in a row of heroes shows.</summary>
    private static readonly string[] s_face = ["uid", "id", "level", "quality", "sub_quality", "awake", "t_cp", "name2"];

    /// <summary>Strength of the three opponents, as a share of the player's own.</summary>
    private static readonly double[] s_strengths = [0.88, 1, 1.08];

    public override void Prepare(PlayerWriter player) => player.SetMissing("twm.challenge_times", Tries(player));

    /// <summary>Every day a place is worth honour. Nobody takes the place of whoever is away without touching him, so he gets it for his own.</summary>
    public override void StartDay(PlayerWriter player)
    {
        player.RenewTries("twm.challenge_times", Tries(player));
        if (FollowPlace(player) is not LadderPlaces.None and var place)
            player.SendDailyMail("ladder_honor", ("honor", HonorOf(place)), ("ps_0", (place + 1).ToString(CultureInfo.InvariantCulture)));
    }

    public override void PassTime(PlayerWriter player) => FollowPlace(player);

    /// <summary>Others may have come or gone above him.</summary>
    private int FollowPlace(PlayerWriter player)
    {
        if (RankOf(player) == LadderPlaces.None) return LadderPlaces.None;
        int place = World.Scores[LadderPlaces.ListOf(player.Role.Nation)].RankOf(player.Uid);
        if (place != LadderPlaces.None && place != RankOf(player)) Tell(player, place);
        return place;
    }

    // He has climbed to where his strength belongs, but for the last few, who are still to be beaten.
    public override void GrowSample(PlayerCall call, SampleStage stage)
    {
        PlayerWriter player = call.Player;
        if (!player.IsFeatureOpen(Contest)) return;
        foreach (string hero in player.Keys("hero")) player.RefreshHero(hero);
        LineUp(player);
        LadderPlaces places = LadderPlaces.Of(call, player.Role.Nation);
        int power = PlayerCard.TeamPower(World.Records.Get(player.Uid).Tree, Mode);
        places.Enter(player.Uid, Math.Max(StillAboveSample, World.Village.In(player.Role.Nation).All.Count(one => one.TeamPower > power)));
        Place(call, player);
    }

    public override void Leave(WorldCall call, PlayerWriter player)
    {
        if (RankOf(player) == LadderPlaces.None) return;
        LadderPlaces places = LadderPlaces.Of(call, player.Role.Nation);
        places.Leave(player.Uid);
        places.Forget($"revenge.{player.Uid}");
        player.Remove("twm.rank");
        player.Remove("twm.match");
    }

    [Endpoint("twm/assessTw")]
    private void Assess(PlayerCall call)
    {
        call.Player.RequireFeature(Contest);
        Place(call, call.Player);
    }

    [Endpoint("twm/syncData")]
    private void Refresh(PlayerCall call)
    {
        if (RankOf(call.Player) == LadderPlaces.None) return;
        Place(call, call.Player);
        LadderPlaces places = LadderPlaces.Of(call, call.Role.Nation);
        List<string> opponents = call.Player.Keys("twm.match.opponents").ConvertAll(key => call.Player.Text($"twm.match.opponents.{key}.uid"));
        if (opponents.Exists(uid => places.Find(uid) == LadderPlaces.None)) FindOpponents(call, call.Player);
        else ShowOpponents(call, call.Player, opponents.ConvertAll(uid => World.Roles.Find(uid)!));
    }

    [Endpoint("twm/matchOpponents")]
    private void Match(PlayerCall call)
    {
        RequirePlace(call);
        FindOpponents(call, call.Player);
    }

    [Endpoint("twm/getTopRankInfo")]
    private void SendTop(PlayerCall call) => call.Reply["rank"] = LadderPlaces.Of(call, call.Role.Nation).From(0, 3).Select(object? (one) =>
    {
        JsonTree card = PlayerCard.Of(World, one.Role.Uid, Mode), record = World.Records.Get(one.Role.Uid).Tree;
        JsonTree heroes = card.GetSubJsonTree("formation.0.heroes") ?? new JsonTree();
        string leader = heroes.Keys.MaxBy(uid => heroes.GetInt($"{uid}.t_cp")) ?? "";
        return Trees.Of(("uid", one.Role.Uid), ("name", one.Role.Name), ("master_hero", heroes.GetString($"{leader}.id")),
            ("hero", leader.Length > 0 ? Trees.Of((leader, heroes.GetSubJsonTree(leader))) : new JsonTree()), ("ride", record.GetString("ride")));
    }).ToList();

    [Endpoint("twm/getRankList")]
    private void SendRanking(PlayerCall call) => call.Reply["rank"] = LadderPlaces.Of(call, call.Role.Nation).From(0, ShownRows).Select(object? (one) =>
        Trees.Of(("uid", one.Role.Uid), ("name", one.Role.Name), ("level", one.Role.Level), ("head_id", one.Role.HeadId),
            ("nobility", one.Role.Nobility), ("title_id", one.Role.Title))).ToList();

    [Endpoint("twm/clearChallengeCD")]
    private void ClearWait(PlayerCall call) => call.Player.Remove("twm.challenge_cd");

    /// <summary>From the foot of the ladder again, with all tries.</summary>
    [TesterCommand("resetTwm")]
    private void BeginAnew(PlayerCall call)
    {
        Leave(call, call.Player);
        call.Player.Remove("twm.best");
        call.Player.Remove("twm.challenge_cd");
        StartDay(call.Player);
        Place(call, call.Player);
    }

    [Endpoint("vip/buyTwmChallengeTimes")]
    private void BuyTries(PlayerCall call)
    {
        RequirePlace(call);
        BuyResourceRow bought = call.Player.BuyTries(call.Player.Int("twm.challenge_times"), "vip.buy_twm_times", "buy_twm_times", "buy_twm_times");
        call.Player.AddBoughtTries("twm.challenge_times", bought.BuyTwmTimesCount);
    }

    [Endpoint("twm/startCombat", BeginsFight = true)]
    private void Start(PlayerCall call)
    {
        RequirePlace(call);
        string opponent = call.Body.GetString("opponent_uid");
        Refusal.Unless(call.Player.Keys("twm.match.opponents").Exists(key => call.Player.Text($"twm.match.opponents.{key}.uid") == opponent), "s_error_input");
        // Whoever has moved away since has no place to win.
        Refusal.When(LadderPlaces.Of(call, call.Role.Nation).Find(opponent) == LadderPlaces.None, "s_player_gone");
        Refusal.When(Formations.Team(call.Player, Mode).Count == 0, "s_no_enough_team_hero");
        Refusal.When(call.Player.Int("twm.challenge_times") < 1, "s_arena_no_challenge_times");
        call.Player.Add("twm.challenge_times", -1);
        call.Challenge(Contest, opponent, Mode, Title);
    }

    [Endpoint("twm/endCombat", EndsFight = true)]
    private void End(PlayerCall call)
    {
        if (call.Reports(Contest, call.Body.GetString("opponent_uid"))) call.EndBattle();
    }

    public override void Settle(PlayerCall call, ContestEnd end)
    {
        (string opponent, bool hasWon) = (end.Opponent, end.HasWon);
        (int before, int now, int honor) = Settle(call, call.Player, opponent, hasWon);
        new BattleReport(World, call.Player.Uid, opponent, hasWon, end.Battles).For(call.Player.Uid, Mode).For(opponent, Mode).Keep(call);
        call.Player.Did("twm.fight");
        if (hasWon) call.Player.Did("twm.win");
        FindOpponents(call, call.Player);
        if (now < before) PlanRevenge(call, opponent);
        if (hasWon) VillageVoices.Remember(call, opponent, call.Player.Uid, now < before ? "beaten" : "match_lost");
        JsonTree result = Trees.Of(("result", hasWon ? "success" : "fail"), ("old_rank", before), ("rank", now), ("twm_rank_honor", honor));
        foreach ((string key, object? value) in result) call.Reply[key] = value;
    }

    /// <summary>Some hours after he lost his place a neighbour tries to win it back, wherever the player is by then.</summary>
    [Due("ladder.revenge")]
    private void BeginRevenge(WorldCall call, JsonTree what)
    {
        (string avenger, string holder) = (what.GetString("avenger"), what.GetString("holder"));
        if (World.Roles.Find(holder) is not { } role) return;
        LadderPlaces places = LadderPlaces.Of(call, role.Nation);
        places.Forget($"revenge.{holder}");
        // One of them may have left this ladder, and then there is nothing to win back.
        if (places.Find(avenger) < places.Find(holder) || places.Find(holder) == LadderPlaces.None) return;
        World.Matches.Begin($"ladder {avenger} {holder} {ServerClock.Text(call.Now)}", PlayerCard.Of(World, avenger, Mode), PlayerCard.Of(World, holder, Mode),
            isTeamByTeam: true, "ladder.avenged", what, Title);
    }

    [Due("ladder.avenged")]
    private void EndRevenge(WorldCall call, JsonTree what)
    {
        (string avenger, string holder) = (what.GetString("avenger"), what.GetString("holder"));
        if (World.Roles.Find(holder) is null || World.Roles.Find(avenger) is null) return;
        bool hasWon = what.GetString("match.winner") == "a";
        PlayerWriter player = call.Other(holder);
        Settle(call, call.Other(avenger), holder, hasWon);
        new BattleReport(World, avenger, holder, hasWon, what.GetSubJsonTreeList("match.battles")).For(holder, Mode).Keep(call);
        if (hasWon) VillageVoices.Remember(call, avenger, holder, "avenged");
        if (hasWon) ShowFirst(call, player, World.Roles.Find(avenger)!);
    }

    /// <summary>He is the first whom the player may want to see again. Whoever stood there takes his place in the list if he had one.</summary>
    private void ShowFirst(WorldCall call, PlayerWriter player, Role avenger)
    {
        const string List = "twm.match.opponents";
        if (player.Keys(List).Find(place => player.Text($"{List}.{place}.uid") == avenger.Uid) is { } known && player.Tree($"{List}.0") is { } first) player.Set($"{List}.{known}", first.CopyTrees());
        player.Set($"{List}.0", Opponent(call, LadderPlaces.Of(call, player.Role.Nation), avenger));
    }

    private void Place(WorldCall call, PlayerWriter player)
    {
        string nation = player.Role.Nation;
        LadderPlaces places = LadderPlaces.Of(call, nation);
        Tell(player, places.Join(player.Uid));
        if (Formations.Team(player, Mode).Count == 0) LineUp(player);
        if (player.Keys("twm.match.opponents").Count == 0) FindOpponents(call, player);
    }

    // Whoever has never lined up a team defends himself with his best.
    private static void LineUp(PlayerWriter player) => player.Set($"mode_form.{Mode}.0.heroes", PlayerCard.Strongest(player.Record.Tree));

    /// <returns>The challenger's place before and after, and the honour for a place that he has never had.</returns>
    private (int Before, int Now, int Honor) Settle(WorldCall call, PlayerWriter challenger, string defender, bool hasWon)
    {
        LadderPlaces places = LadderPlaces.Of(call, challenger.Role.Nation);
        (int before, int wanted) = (places.Find(challenger.Uid), places.Find(defender));
        if (!hasWon || wanted == LadderPlaces.None || wanted >= before) return (before, before, 0);
        // He is paid for the days in his old place first.
        PlayerWriter? beaten = World.Roles.FindPerson(defender) is null ? null : call.Other(defender);
        places.Swap(challenger.Uid, defender);
        if (beaten is not null) Tell(beaten, before);
        if (World.Roles.FindPerson(challenger.Uid) is null) return (before, wanted, 0);
        Tell(challenger, wanted);
        int best = challenger.Int("twm.best", before);
        if (wanted >= best) return (before, wanted, 0);
        challenger.Set("twm.best", wanted);
        // Near the top a single place is worth more than many further down.
        int honor = Math.Max(Math.Min(best - wanted, challenger.Tables.Misc.LadderRiseHonor), HonorOf(wanted) - HonorOf(best));
        challenger.Add("honor", honor);
        return (before, wanted, honor);
    }

    private void FindOpponents(WorldCall call, PlayerWriter player)
    {
        LadderPlaces places = LadderPlaces.Of(call, player.Role.Nation);
        (int own, int power) = (places.Find(player.Uid), PlayerCard.BestPower(player.Record.Tree));
        List<int> wanted = s_strengths.Select(share => (int)(power * share)).ToList();
        List<string> shown = player.Keys("twm.match.opponents").ConvertAll(key => player.Text($"twm.match.opponents.{key}.uid"));
        List<Role> found = [];
        // Whoever stands lower than he could climbs first.
        Add(wanted.Count, role => IsAbove(role) && role.TeamPower <= power && !shown.Contains(role.Uid));
        // Where he belongs a weaker one and an equal one are there for a good fight, and a stronger one has a place to win.
        Add(wanted.Count - 1, IsPlaced);
        Add(wanted.Count, IsAbove);
        Add(wanted.Count, IsPlaced);
        ShowOpponents(call, player, found);

        void Add(int most, Func<Role, bool> may)
        {
            if (found.Count < most) found.AddRange(Neighbours.Company.NewWithPower(World, player.Role, wanted[found.Count..most], shown, role => !found.Contains(role) && may(role)));
        }

        bool IsPlaced(Role role) => places.Find(role.Uid) != LadderPlaces.None;

        bool IsAbove(Role role) => IsPlaced(role) && places.Find(role.Uid) < own;
    }

    /// <summary>As they are now: they grow from day to day, and a fight meets them as they are.</summary>
    private void ShowOpponents(WorldCall call, PlayerWriter player, List<Role> roles)
    {
        World.Records.Bring(roles.Select(static role => role.Uid));
        LadderPlaces places = LadderPlaces.Of(call, player.Role.Nation);
        JsonTree opponents = new JsonTree();
        foreach (Role role in roles) opponents[opponents.Count.ToString(CultureInfo.InvariantCulture)] = Opponent(call, places, role);
        player.Set("twm.match.opponents", opponents);
    }

    private JsonTree Opponent(WorldCall call, LadderPlaces places, Role role)
    {
        JsonTree record = World.Records.Get(role.Uid).Tree;
        return Trees.Of(("uid", role.Uid), ("name", role.Name), ("level", role.Level), ("head_id", role.HeadId), ("t_cp", PlayerCard.TeamPower(record, Mode)),
            ("twm", Trees.Of(("rank", places.Find(role.Uid)))), ("arena", Trees.Of(("nobility", record.GetInt("arena.nobility", 0)))),
            ("title", Trees.Of(("activated", record.GetString("title.activated")))), ("formation", Trees.Of(("0", Trees.Of(("heroes", Faces(role.Uid)))))));
    }

    // The whole heroes come when the battle begins.
    private JsonTree Faces(string uid)
    {
        JsonTree faces = new JsonTree();
        foreach ((string key, object? hero) in PlayerCard.Of(World, uid, Mode).GetSubJsonTree("formation.0.heroes")!)
            faces[key] = Trees.Of([.. s_face.Where(((JsonTree)hero!).ContainsKey).Select(part => (part, ((JsonTree)hero!)[part]))]);
        return faces;
    }

    private void PlanRevenge(WorldCall call, string loser)
    {
        PlayerWriter holder = (PlayerWriter)call.Writers[0];
        if (!World.Village.Has(loser) || !LadderPlaces.Of(call, holder.Role.Nation).IsFirst($"revenge.{holder.Uid}")) return;
        World.Due.Add(call, call.Now.AddMinutes(World.Dice.Between(120, 540)), "ladder.revenge", Trees.Of(("avenger", loser), ("holder", holder.Uid)));
    }

    private static int RankOf(PlayerWriter player) => player.Int("twm.rank", LadderPlaces.None);

    private static void RequirePlace(PlayerCall call)
    {
        call.Player.RequireFeature(Contest);
        Refusal.When(RankOf(call.Player) == LadderPlaces.None, "s_error_input");
    }

    private static void Tell(PlayerWriter player, int place)
    {
        player.Set("twm.rank", place);
        player.Set("twm.bonus_honor", HonorOf(place, player.Tables));
        player.Set("twm.bonus_add_p", 100f * HonorOf(place, player.Tables) / HonorOf(int.MaxValue, player.Tables) - 100);
    }

    private int HonorOf(int place) => HonorOf(place, World.Tables);

    /// <summary>Each of the best has an honour of his own; below them it falls by a fifth of the place, down to a floor.</summary>
    private static int HonorOf(int place, GameTables tables) => place < tables.Misc.LadderTopHonor.Count
        ? tables.Misc.LadderTopHonor[place]
        : Math.Max(tables.Misc.LadderLeastHonor, tables.Misc.LadderMostHonor - place / 5);

    private static int Tries(PlayerWriter player) => player.Tables.Misc.TwmMaxChallengeTimes;
}
