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
        var uid = $"c{Secrets.NewReadable(9)}";
        var seed = call.World.Seeds.Between(1, int.MaxValue - 1);
        call.Player.Set(Path, Trees.Of(("mode", mode), ("opponent", opponent), ("uid", uid), ("seed", seed), ("battles", 0), ("wins", 0)));
        call.World.Contests.Begin(call, call.Player.Uid, new Sides(uid, a, b, battles) { Begun = Environment.TickCount64 });
        call.World.Fights.Wake();
        call.Reply["seed"] = seed;
        return uid;
    }

    public static bool IsIn(this PlayerWriter player, string mode, string opponent, string? uid = null) =>
        player.IsInContest(mode) && player.Text($"{Path}.opponent") == opponent && (uid is null || player.ContestUid() == uid);

    public static bool IsInContest(this PlayerWriter player, string mode) => player.Has(Path) && player.Text($"{Path}.mode") == mode;

    public static string Opponent(this PlayerWriter player) => player.Text($"{Path}.opponent");

    /// <summary>Whether its battles are over: a series that was won so far can still be lost.</summary>
    public static bool IsDecided(this PlayerWriter player) => player.NextBattle() is { } next && (next.Number >= next.Sides.MostBattles || !next.Lineup.HasNext);

    /// <summary>The report that its battles belong to.</summary>
    public static string ContestUid(this PlayerWriter player) => player.Text($"{Path}.uid");

    public static int Battles(this PlayerWriter player) => player.Int($"{Path}.battles");

    public static int Wins(this PlayerWriter player) => player.Int($"{Path}.wins");

    /// <summary>Counts the battle that a request reports. Where the client saw another end it is told the true one.</summary>
    public static Verdict EndBattle(this PlayerCall call)
    {
        PlayerWriter player = call.Player;
        Verdict? verdict = call.Verdict;
        Refusal.Unless(verdict is not null && verdict.Contest == player.ContestUid() && verdict.Battle == player.Battles(), "s_error_input");
        // Of teams that were not there nobody has won.
        Refusal.When(player.IsDecided(), "s_error_input");
        Count(call, verdict!);
        if (call.Body.GetString("result") != verdict!.Result) call.Reply["result"] = verdict.Result;
        return verdict;
    }

    private static void Count(PlayerCall call, Verdict verdict)
    {
        PlayerWriter player = call.Player;
        player.Add($"{Path}.battles", 1);
        if (verdict.HasWon) player.Add($"{Path}.wins", 1);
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

    /// <summary>Ends the contest; returns the records of its battles.</summary>
    public static List<JsonTree> Close(this PlayerWriter player)
    {
        List<JsonTree> replays = [.. player.World.Contests.Find(player.Uid, player.ContestUid())?.Replays.Values ?? []];
        player.World.Contests.End(player.Call!, player.Uid);
        player.Remove(Path);
        return replays;
    }

    /// <summary>Ends what a player has left open, say because his power went out. The mode decides what that costs him.</summary>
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
        if (verdict is { WasSeen: true }) Count(call, verdict);
        var mode = call.Player.Text($"{Path}.mode");
        call.Left = call.Player.Opponent();
        foreach (Module module in call.World.Endpoints.Modules) module.Abandon(call, mode, verdict);
        if (call.Player.Has(Path)) call.Player.Close();
        // Nobody has asked for what it brought, and the reply belongs to something else.
        call.Reply.Clear();
        return null;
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
        foreach (var (hero, state) in player.Tree($"{Path}.states") ?? JsonTree.Empty) lineup.States[hero] = ((JsonTree)state!).CopyTrees();
        return new Bout(sides, lineup, player.Battles(), (uint)player.Int($"{Path}.seed") + (uint)player.Battles())
        {
            Seen = player.Has(Seen) ? new SeenEnd(player.Texts($"{Seen}.orders"), player.Float($"{Seen}.seconds")) : null,
        };
    }
}
