using Dravo.Server.Accounts;

namespace Dravo.Server.Contests;

/// <summary>
/// The one contest that a player is in: a fight, or a series of them. A request begins it, and others that fit report its battles; for
/// anything else there is nothing to be had. What its battles bring is decided by the <see cref="Referee"/>.
/// </summary>
internal static class OpenContest
{
    private const string Path = $"{PlayerWriter.Hidden}.contest";
    private const string Seen = $"{Path}.seen";

    /// <summary>Begins a contest between two sides as they are now.</summary>
    /// <param name="opponent">Whom or what it is about, as the mode knows it.</param>
    /// <param name="a">The player's own card, and that of the other side.</param>
    /// <param name="battles">What its battles are told, as the client's mode has it, if it can change anything. A record where a report shows it later.</param>
    /// <returns>The uid of its report.</returns>
    public static string Open(this PlayerCall call, string mode, string opponent, JsonTree a, JsonTree b, JudgedBattleRecord battles)
    {
        string uid = $"c{Secrets.NewReadable(9)}";
        int seed = call.World.Seeds.Between(1, int.MaxValue - 1);
        call.Player.Set(Path, Trees.Of(("mode", mode), ("opponent", opponent), ("uid", uid), ("seed", seed), ("battles", 0), ("wins", 0), ("day", call.World.Clock.Day)));
        call.World.Contests.Begin(call, call.Player.Uid, new Sides(uid, a, b, battles) { Begun = Environment.TickCount64 });
        call.World.Fights.Wake();
        call.Reply["seed"] = seed;
        return uid;
    }

    public static bool IsIn(this PlayerWriter player, string mode, string opponent, string? uid = null) =>
        player.IsInContest(mode) && player.Text($"{Path}.opponent") == opponent && (uid is null || player.ContestUid() == uid);

    public static bool IsInContest(this PlayerWriter player, string mode) => player.Has(Path) && player.Text($"{Path}.mode") == mode;

    public static string Opponent(this PlayerWriter player) => player.Text($"{Path}.opponent");

    /// <summary>Whether it is over: a series that was won so far can still be lost.</summary>
    public static bool IsDecided(this PlayerWriter player)
    {
        if (player.NextBattle() is not { } next) return false;
        (int won, int needed) = (player.Int($"{Path}.wins"), next.Sides.Parameters.WinsNeeded);
        return player.Bool($"{Path}.over") || next.Number >= next.Sides.MostBattles || !next.Lineup.HasNext || needed > 0 && Math.Max(won, next.Number - won) >= needed;
    }

    /// <summary>The report that its battles belong to.</summary>
    public static string ContestUid(this PlayerWriter player) => player.Text($"{Path}.uid");

    public static int Battles(this PlayerWriter player) => player.Int($"{Path}.battles");

    /// <summary>Whether a report is about the contest that is open. If not, it has come before, and the client is told so.</summary>
    public static bool Reports(this PlayerCall call, string mode, string opponent, string? uid = null)
    {
        if (call.Player.IsIn(mode, opponent, uid)) return true;
        call.Reply["repeat_request"] = true;
        return false;
    }

    /// <summary>Counts the battle that a request reports. Where the client saw another end it is told the true one.</summary>
    public static void CountBattle(this PlayerCall call)
    {
        PlayerWriter player = call.Player;
        Verdict? verdict = call.Verdict;
        Refusal.Unless(verdict is not null && verdict.Contest == player.ContestUid() && verdict.Battle == player.Battles(), "s_error_input");
        // Of teams that were not there nobody has won.
        Refusal.When(player.IsDecided(), "s_error_input");
        Count(call, verdict!);
        if (call.Body.GetString("result") != verdict!.Result) call.Reply["result"] = verdict.Result;
    }

    /// <summary>The same where the last battle's report is the last that is heard of a contest.</summary>
    public static void EndBattle(this PlayerCall call)
    {
        call.CountBattle();
        if (call.Player.IsDecided()) call.EndContest();
    }

    /// <summary>The battles are over, and whoever has fought them wants to know what they have brought.</summary>
    public static void EndContest(this PlayerCall call)
    {
        Refusal.Unless(call.Player.IsDecided(), "s_error_input");
        Finish(call, call.Verdict);
    }

    private static void Count(PlayerCall call, Verdict verdict)
    {
        PlayerWriter player = call.Player;
        player.Add($"{Path}.battles", 1);
        if (verdict.HasWon) player.Add($"{Path}.wins", 1);
        player.Add($"{Path}.dead", verdict.Dead);
        player.Add($"{Path}.damage", verdict.Damage);
        player.Set($"{Path}.time", player.Float($"{Path}.time") + verdict.Time);
        player.Set($"{Path}.last_won", verdict.HasWon);
        player.Set($"{Path}.over", verdict.IsLast);
        player.Set($"{Path}.states", verdict.Next.States);
        player.Set($"{Path}.a_team", verdict.Next.TeamOfA);
        player.Set($"{Path}.b_team", verdict.Next.TeamOfB);
        player.Remove(Seen);
        if (verdict.Replay is { } replay) call.World.Contests.AddReplay(call, player.Uid, verdict.Contest, verdict.Battle, replay);
    }

    /// <summary>The player has seen how his battle has ended: whatever happens to him or his program now, it has ended so.</summary>
    public static void Note(this PlayerWriter player, SeenEnd end)
    {
        if (!player.Has(Seen)) player.Set(Seen, Trees.Of(("orders", end.Orders), ("seconds", end.Seconds)));
    }

    /// <summary>Nobody is in it any more, and it brings nothing.</summary>
    public static void Close(this PlayerWriter player)
    {
        player.World.Contests.End(player.Call!, player.Uid);
        player.Remove(Path);
    }

    /// <summary>Ends what a player has left open, say because his power went out. What he has seen to its end counts as if he had reported it.</summary>
    /// <param name="patience">Where its battle still has to be fought when this ends, nothing happens.</param>
    /// <returns>The battle that is still being fought.</returns>
    public static Bout? Abandon(this PlayerCall call, Task patience)
    {
        if (!call.Player.Has(Path)) return null;
        // Battles are fought by another program, which ends with the server: it would tell that he has lost.
        if (call.World.IsEnding) throw new IOException("the server ends");
        Bout? left = call.Player.IsDecided() ? null : call.Player.NextBattle();
        Verdict? verdict = left is null ? null : call.World.Referee.JudgeLeft(left, patience);
        if (left is not null && verdict is null) return left;
        call.Left = call.Player.Opponent();
        if (verdict is { WasSeen: true }) Count(call, verdict);
        Finish(call, verdict);
        // Nobody has asked for what it brought, and the reply belongs to something else.
        call.Reply.Clear();
        return null;
    }

    /// <summary>Closes the contest, and its mode gives what it has brought: if it is decided all of it, however that was heard of.</summary>
    /// <param name="last">The last battle, as far as this request knows it; it isn't counted where the player has left it.</param>
    private static void Finish(PlayerCall call, Verdict? last)
    {
        PlayerWriter player = call.Player;
        (string name, bool isDecided) = (player.Text($"{Path}.mode"), player.IsDecided());
        ContestEnd? end = player.NextBattle() is { } next ? Sum(player, name, next) : null;
        player.Close();
        if (end is null || call.World.Endpoints.Modules.OfType<BattleMode>().FirstOrDefault(mode => mode.Holds(name)) is not { } mode) return;
        if (isDecided) mode.Settle(call, end with { Findings = last?.Findings });
        else mode.Abandon(call, last is null or { WasSeen: true } ? end : end.After(last));
    }

    private static ContestEnd Sum(PlayerWriter player, string name, Bout next)
    {
        int wins = player.Int($"{Path}.wins");
        return new ContestEnd(name, player.Opponent(), next.Sides, next.Lineup.HasWon(next.Number, wins, player.Bool($"{Path}.last_won")), wins, player.Int($"{Path}.dead"),
            player.Int($"{Path}.damage"), player.Float($"{Path}.time"), next.Lineup.States, [.. next.Sides.Replays.Values])
        {
            IsOfToday = player.Int($"{Path}.day", player.World.Clock.Day) == player.World.Clock.Day,
        };
    }

    /// <summary>The battle that is next in the player's contest; null when he is in none.</summary>
    public static Bout? NextBattle(this PlayerWriter player)
    {
        if (!player.Has(Path) || player.World.Contests.Find(player.Uid, player.ContestUid()) is not { } sides) return null;
        Lineup lineup = new Lineup(sides.A, sides.B, sides.Parameters.TeamByTeam)
        {
            TeamOfA = player.Int($"{Path}.a_team"),
            TeamOfB = player.Int($"{Path}.b_team"),
        };
        foreach ((string hero, object? state) in player.Tree($"{Path}.states") ?? JsonTree.Empty) lineup.States[hero] = ((JsonTree)state!).CopyTrees();
        return new Bout(sides, lineup, player.Battles(), (uint)player.Int($"{Path}.seed") + (uint)player.Battles())
        {
            Seen = player.Has(Seen) ? new SeenEnd(player.Texts($"{Seen}.orders"), player.Float($"{Seen}.seconds")) : null,
        };
    }
}
