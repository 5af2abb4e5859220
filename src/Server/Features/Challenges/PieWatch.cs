namespace Dravo.Server.Features;

/// <summary>
/// The watch over the pie: waves without end, a few times a day. What the guests carry is drawn when somebody begins, so that at
/// the end he can only have found what was there.
/// </summary>
internal sealed class PieWatch : Module
{
    public const string Mode = "endless";

    private const string Run = "private.watch_run";

    /// <summary>Whoever knows the first guests already begins so many waves before his best one.</summary>
    private const int WavesBeforeBest = 15;

    private const int RankRows = 50;

    /// <summary>No player can let a watch run faster, and nobody beats a wave sooner.</summary>
    private const float HighestSpeed = 2.5f;
    private const int QuickestWave = 5;

    /// <summary>Nobody holds out against so many times the power of his best six.</summary>
    private const int MostTimesPower = 2;

    private const string TornOff = $"{PlayerWriter.Hidden}.watch_torn";

    /// <summary>When those who are at it have begun, by the machine's own time. A server that has started anew doesn't know.</summary>
    private readonly Dictionary<string, long> _begun = [];

    /// <summary>
    /// A watch that was torn off, say by a power cut, has brought nothing and costs no try, once a day: whoever pulls the plug on purpose
    /// would find what he likes.
    /// </summary>
    public override void Prepare(PlayerWriter player)
    {
        if (player.Int("endless.wave_max") is > 0 and var best) player.Call?.SetScore(WatchOfNeighbours.Ever, player.Uid, best);
        if (!player.Has(Run)) return;
        player.Remove(Run);
        if (player.AddToday(TornOff) == 1) player.Add("endless.times", 1);
    }

    public override void StartDay(PlayerWriter player) =>
        player.Set("endless.times", Math.Max(player.Int("endless.times"), player.Tables.Misc.EndlessMaxTimes));

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        if (player.IsFeatureOpen("Endless")) Remember(player, WatchOfNeighbours.WaveAt(stage.Place.Whole("level"), player.Tables));
    }

    [Endpoint("endless/enter")]
    private void Enter(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature("Endless");
        EndlessLevelRow? row = call.Tables.Row<EndlessLevelRow>(call.Body.GetInt("level_id"));
        Refusal.When(row is null, "s_error_input");
        Refusal.When(player.Int("endless.times") < 1, "s_endless_challenge_times_not_enough");
        player.Pay("stamina", row!.NeedStamina);
        player.Add("endless.times", -1);
        JsonTree drops = DrawDrops(row, player.Int("endless.start_wave"));
        player.Set(Run, Trees.Of(("level", row.Id), ("drops", drops)));
        call.Reply["drop_info"] = drops;
        _begun[player.Uid] = Environment.TickCount64;
    }

    [Endpoint("endless/leave")]
    private void Leave(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        if (!player.Has(Run) || player.Text($"{Run}.level") != call.Body.GetString("id"))
        {
            call.Reply["repeat_request"] = true;
            return;
        }
        List<string> waves = call.Tables.Row<EndlessLevelRow>(player.Text($"{Run}.level"))!.Monster;
        var wave = Reached(player, waves, Math.Clamp(call.Body.GetInt("wave"), 0, waves.Count));
        var (score, items) = MostFound(player, waves.Take(wave));
        score = Math.Clamp(call.Body.GetInt("drop_score"), 0, score);
        player.Remove(Run);

        RequestBody sent = call.Body.GetTree("drop_items");
        JsonTree found = new JsonTree();
        foreach (var (item, most) in items)
        {
            var count = Math.Clamp(sent.GetInt(item), 0, most);
            if (count > 0) found[item] = count;
            player.GiveItem(item, count);
        }
        player.Add("endless_score", score);
        var held = wave - player.Int("endless.start_wave");
        Remember(player, wave);
        if (held > 0) player.Did("endless.wave", held);
        call.Reply["rewards"] = Trees.Of(("drop_score", score), ("drop_items", found));
        call.Reply["wave"] = wave;
        call.Reply["wave_max"] = player.Int("endless.wave_max");
    }

    /// <summary>
    /// Nobody fights a watch again, so what the client says has to be possible: the time for so many waves must have passed, and none of
    /// them may be far too strong. Testers may say anything.
    /// </summary>
    private int Reached(PlayerWriter player, List<string> waves, int said)
    {
        if (player.Bool("is_tester")) return said;
        var seconds = World.Options.IsHurried || !_begun.Remove(player.Uid, out var begun) ? double.MaxValue : (Environment.TickCount64 - begun) / 1000.0 * HighestSpeed;
        var power = MostTimesPower * player.Keys("hero").Select(hero => player.Int($"hero.{hero}.t_cp")).OrderDescending().Take(Formations.LargestTeam).Sum();
        var reached = Math.Min(said, player.Int("endless.start_wave"));
        for (var needed = QuickestWave; reached < said && needed <= seconds; reached++)
        {
            EndlessMonsterRow wave = player.Tables.Need<EndlessMonsterRow>(waves[reached]);
            if (PlayerCard.PowerOf(MonsterTeam.Spawned(World, "watch", player.Int("level"), wave.SpawnId)) > power) break;
            needed += wave.WaveTime;
        }
        return reached;
    }

    /// <summary>The next watch begins with the first wave.</summary>
    [Endpoint("endless/resetStartWave")]
    private void BeginAnew(PlayerCall call)
    {
        var wave = call.Player.Int("endless.start_wave");
        Refusal.When(wave < 1, "s_error_input");
        call.Player.Pay("diamond", (wave + 1) * call.Tables.Formula.ResetEndlessStartWaveDiamond);
        call.Player.Set("endless.start_wave", 0);
    }

    /// <summary>One cast of a skill of the guard. The client asks when it has struck.</summary>
    [Endpoint("endless/useskill")]
    private void PaySkill(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        var skill = call.Body.GetString("skill_id");
        Refusal.Unless(player.Has(Run) && call.Tables.Row<EndlessLevelRow>(player.Text($"{Run}.level"))!.ManualSkills.Contains(skill), "s_error_input");
        player.Pay("diamond", call.Tables.Row<SkillRow>(skill)!.NeedDiamond);
    }

    [Endpoint("vip/buyEndlessTimes")]
    private void BuyTry(PlayerCall call)
    {
        call.Player.RequireFeature("Endless");
        call.Player.BuyCounted("vip.buy_endless_times", "buy_endless_cost", "buy_endless_times");
        call.Player.Add("endless.times", 1);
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
        return Trees.Of(("uid", uid), ("name", role.Name), ("head_id", role.HeadId), ("score", wave), ("nobility", role.Nobility));
    }

    private void Remember(PlayerWriter player, int wave)
    {
        var best = Math.Max(wave, player.Int("endless.wave_max"));
        player.Set("endless.wave_max", best);
        player.Set("endless.start_wave", Math.Max(0, best - WavesBeforeBest));
        if (player.Int("endless.week") != World.Clock.Week) player.Set("endless.week_max", 0);
        player.Set("endless.week", World.Clock.Week);
        player.Set("endless.week_max", Math.Max(wave, player.Int("endless.week_max")));
        player.Call!.SetScore(WatchOfNeighbours.Ever, player.Uid, best);
        player.Call.SetScore(WatchOfNeighbours.Week, player.Uid, player.Int("endless.week_max"));
    }

    /// <summary>Every wave carries crumbs; those that a boss leads bring something for the kitchen as well.</summary>
    private JsonTree DrawDrops(EndlessLevelRow level, int firstWave)
    {
        JsonTree drops = new JsonTree();
        List<string> items = level.Items;
        foreach (var wave in level.Monster.Skip(firstWave))
        {
            EndlessMonsterRow row = World.Tables.Row<EndlessMonsterRow>(wave)!;
            JsonTree drop = Trees.Of(("score", row.Score));
            if (row.Boss && items.Count > 0) drop["drop"] = Trees.Of((items[World.Dice.Below(items.Count)], 1));
            drops[wave] = drop;
        }
        return drops;
    }

    private static (int Score, Dictionary<string, int> Items) MostFound(PlayerWriter player, IEnumerable<string> waves)
    {
        var score = 0;
        Dictionary<string, int> items = [];
        foreach (var wave in waves)
        {
            score += player.Int($"{Run}.drops.{wave}.score");
            foreach (var item in player.Keys($"{Run}.drops.{wave}.drop"))
                items[item] = items.GetValueOrDefault(item) + player.Int($"{Run}.drops.{wave}.drop.{item}");
        }
        return (score, items);
    }
}
