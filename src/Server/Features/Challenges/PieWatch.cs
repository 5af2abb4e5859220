namespace Dravo.Server.Features;

/// <summary>
/// The watch over the pie: waves without end, a few times a day. What the guests carry is drawn when somebody begins, and the server
/// fights the watch again to know who of them has lost it.
/// </summary>
internal sealed class PieWatch() : BattleMode(Mode)
{
    public const string Mode = "endless";

    /// <summary>
    /// A watch begins so many waves before the one in which the last has ended, and not before the best one: the weakest hero guards, who may have
    /// joined just now and falls at once where others have come.
    /// </summary>
    private const int WavesBeforeLast = 15;

    private const int RankRows = 50;

    private const string TornOff = $"{PlayerWriter.Hidden}.watch_torn";

    /// <summary>The guard's tricks that were paid in this watch, by skill.</summary>
    private const string Paid = $"{PlayerWriter.Hidden}.watch_paid";

    /// <summary>
    /// A watch that was torn off, say by a power cut, has brought nothing and costs nothing, once a day: whoever pulls the plug on purpose
    /// would find what he likes. Any other has gone on without helpers.
    /// </summary>
    public override void Abandon(PlayerCall call, ContestEnd end)
    {
        if (call.Player.AddToday(TornOff) == 1)
        {
            // Another day has brought its own.
            if (end.IsOfToday) call.Player.Add("endless.times", 1);
            call.Player.Add("stamina", call.Tables.Need<EndlessLevelRow>(end.Opponent).NeedStamina);
        }
        else if (end.Findings is not null)
        {
            Settle(call, end);
        }
    }

    public override void StartDay(PlayerWriter player) => player.RenewTries("endless.times", player.Tables.Misc.EndlessMaxTimes);

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        if (player.IsFeatureOpen("Endless")) Remember(player, WatchOfNeighbours.WaveAt(stage.Place.Whole("level"), player.Tables));
    }

    [Endpoint("endless/enter", BeginsFight = true)]
    private void Enter(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature("Endless");
        EndlessLevelRow? row = call.Tables.Row<EndlessLevelRow>(call.Body.GetInt("level_id"));
        Refusal.When(row is null, "s_error_input");
        Refusal.When(player.Int("endless.times") < 1, "s_endless_challenge_times_not_enough");
        player.Pay("stamina", row!.NeedStamina);
        player.Add("endless.times", -1);
        player.Remove(Paid);
        int first = player.Int("endless.start_wave");
        JsonTree drops = DrawDrops(row, first), heroes = new JsonTree();
        foreach (string hero in player.Keys("hero")) heroes[hero] = new JsonTree();
        string guard = heroes.Keys.MinBy(hero => CombatPower.Of(player.Tree($"hero.{hero}")!, call.Tables))!;
        call.Reply["drop_info"] = drops;
        call.Reply["guard"] = guard;
        int purse = player.Int("diamond");
        call.Reply["purse"] = purse;
        call.Open(Mode, row.Id, PlayerCard.Own(World, player.Uid, heroes), GuestsOf(player, row.Monster[Math.Min(first, row.Monster.Count - 1)]),
            new() { SceneName = row.Map, MaxBattleTime = row.MaxBattleTime, LevelInfo = row, StartWave = first, DropInfo = drops, Guard = guard, Purse = purse });
    }

    [Endpoint("endless/leave", EndsFight = true)]
    private void Leave(PlayerCall call)
    {
        if (call.Reports(Mode, call.Body.GetString("id"))) call.EndBattle();
    }

    public override void Settle(PlayerCall call, ContestEnd end)
    {
        PlayerWriter player = call.Player;
        JsonTree findings = end.Findings ?? Believe(call, end);
        // The client tells of a trick when it has struck; one of the last moment may still be on its way. A watch is over whether there is
        // money for it or not.
        foreach (KeyValuePair<string, int> trick in findings.GetStringList("casts").CountBy(static trick => trick))
            player.Pay("diamond", Math.Min(player.Int("diamond"), Math.Max(0, trick.Value - player.Int($"{Paid}.{trick.Key}")) * PriceOf(player, trick.Key)));
        (int wave, int score) = (findings.GetInt("wave"), findings.GetInt("drop_score"));
        JsonTree items = findings.GetSubJsonTree("drop_items") ?? new JsonTree();
        foreach (string item in items.Keys) player.GiveItem(item, items.GetInt(item));
        player.Add("endless_score", score);
        int held = wave - player.Int("endless.start_wave");
        Remember(player, wave);
        if (held > 0) player.Did("endless.wave", held);
        call.Reply["rewards"] = Trees.Of(("drop_score", score), ("drop_items", items));
        call.Reply["wave"] = wave;
        call.Reply["wave_max"] = player.Int("endless.wave_max");
    }

    /// <summary>Where nobody can fight it again: what the client says, as far as there was time for so many waves and they carried so much.</summary>
    private static JsonTree Believe(PlayerCall call, ContestEnd end)
    {
        List<string> waves = call.Tables.Need<EndlessLevelRow>(end.Opponent).Monster;
        int wave = Math.Clamp(call.Body.GetInt("wave"), 0, waves.Count);
        if (!call.Player.Bool("is_tester")) wave = Math.Min(wave, WatchClaims.MostWaves(call, end.Sides, waves));
        return WatchClaims.Found(call.Body, end.Sides.Parameters.DropInfo!, waves.Take(wave), wave);
    }

    /// <summary>The next watch begins with the first wave.</summary>
    [Endpoint("endless/resetStartWave", BeginsFight = true)]
    private void BeginAnew(PlayerCall call)
    {
        int wave = call.Player.Int("endless.start_wave");
        Refusal.When(wave < 1, "s_error_input");
        call.Player.Pay("diamond", Prices.FirstWave(call.Tables, wave));
        call.Player.Set("endless.start_wave", 0);
    }

    [TesterCommand("setEndlessStartWave")]
    private static void BeginWith(PlayerCall call) => call.Player.Set("endless.start_wave", Math.Max(0, call.Body.GetInt("level")));

    /// <summary>One cast of a skill of the guard. The client asks when it has struck.</summary>
    [Endpoint("endless/useskill")]
    private void PaySkill(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        string skill = call.Body.GetString("skill_id");
        Refusal.Unless(player.IsInContest(Mode) && call.Tables.Row<EndlessLevelRow>(player.Opponent())!.ManualSkills.Contains(skill), "s_error_input");
        player.Pay("diamond", PriceOf(player, skill));
        player.Add($"{Paid}.{skill}", 1);
    }

    private static int PriceOf(PlayerWriter player, string skill) => player.Tables.Row<SkillRow>(skill)!.NeedDiamond;

    [Endpoint("vip/buyEndlessTimes")]
    private void BuyTry(PlayerCall call)
    {
        call.Player.RequireFeature("Endless");
        call.Player.BuyTries(call.Player.Int("endless.times"), "vip.buy_endless_times", "buy_endless_cost", "buy_endless_times");
        call.Player.AddBoughtTries("endless.times", 1);
    }

    /// <summary>The best of this week.</summary>
    [Endpoint("endless/getWaveRankList")]
    private void SendWeek(PlayerCall call) =>
        SendRanking(call, WatchOfNeighbours.Week);

    [Endpoint("endless/getWaveRankHistoryList")]
    private void SendBest(PlayerCall call) => SendRanking(call, WatchOfNeighbours.Ever);

    private void SendRanking(PlayerCall call, string board) =>
        call.Reply["rank"] = new Ranking(World, board, [call.Role.Nation]).All.Take(RankRows).Select(object? (one) => Row(one.Uid, one.Score)).ToList();

    /// <summary>The week's ranking begins again.</summary>
    public override void StartWeek(WorldCall call) => call.ClearScores(WatchOfNeighbours.Week);

    private JsonTree Row(string uid, int wave)
    {
        Role role = World.Roles.Find(uid)!;
        return Trees.Of(("uid", uid), ("name", role.Name), ("head_id", role.HeadId), ("score", wave), ("nobility", role.Nobility), ("title_id", role.Title));
    }

    private void Remember(PlayerWriter player, int wave)
    {
        int best = Math.Max(wave, player.Int("endless.wave_max"));
        player.Set("endless.wave_max", best);
        player.Set("endless.start_wave", Math.Max(0, Math.Min(wave, WavesFor(player)) - WavesBeforeLast));
        if (player.Int("endless.week") != World.Clock.Week) player.Set("endless.week_max", 0);
        player.Set("endless.week", World.Clock.Week);
        player.Set("endless.week_max", Math.Max(wave, player.Int("endless.week_max")));
        player.SetScore(WatchOfNeighbours.Ever, best);
        player.SetScore(WatchOfNeighbours.Week, player.Int("endless.week_max"));
    }

    private static int WavesFor(PlayerWriter player) => player.Tables.Rows<EndlessLevelRow>().Min(static level => level.Monster.Count);

    /// <summary>Every wave carries crumbs; those that a boss leads bring something for the kitchen as well.</summary>
    private JsonTree DrawDrops(EndlessLevelRow level, int firstWave)
    {
        JsonTree drops = new JsonTree();
        List<string> items = level.Items;
        foreach (string wave in level.Monster.Skip(firstWave))
        {
            EndlessMonsterRow row = World.Tables.Row<EndlessMonsterRow>(wave)!;
            JsonTree drop = Trees.Of(("score", row.Score));
            if (row.Boss && items.Count > 0) drop["drop"] = Trees.Of((items[World.Dice.Below(items.Count)], 1));
            drops[wave] = drop;
        }
        return drops;
    }

    private JsonTree GuestsOf(PlayerWriter player, string wave) =>
        MonsterTeam.Spawned(World, "watch", player.Int("level"), World.Tables.Need<EndlessMonsterRow>(wave).SpawnId);
}
