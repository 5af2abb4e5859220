using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Dravo.Server.Contests;

/// <summary>
/// Decides how a player's battles have ended. The server hands out the seed, the client sends what its player has ordered, and a program
/// fights the battle again. Nobody waits for it but who has fought.
/// </summary>
internal sealed partial class Referee(GameWorld world)
{
    private const int MostOrders = 2000;
    private const int TriesForLeft = 3;

    /// <summary>No player can let a battle run faster.</summary>
    private const float HighestSpeed = 2.5f;

    /// <summary>What a player can let a fighter or his team do, with the step before which he has said so.</summary>
    [GeneratedRegex("^([0-9]{1,6}) (rage|auto|manual|pause|resume|leave|ready|call|skill) [0-9A-Za-z_,-]{0,100}$")]
    private static partial Regex OrderForm();

    /// <summary>Told of each battle that was fought again, by its seed, and how long it took, for whoever wants to compare it with what was seen.</summary>
    public event Action<uint, Verdict, TimeSpan>? Judged;

    /// <summary>Judges the battle that is next in the player's contest; null when there is none, or when the message was answered before.</summary>
    /// <param name="report">What the client says of it.</param>
    public async Task<Verdict?> Judge(string uid, RequestBody report, string message)
    {
        if (await Begin(uid, report, message) is not var (bout, isTester, fight)) return null;
        // Nobody is believed because the program could not fight: his client offers to send the report again, and then the program tries again.
        Fought? fought = fight is null ? null : await fight;
        Verdict verdict = fought?.Found is { } found ? bout.Read(found) : bout.Believe(report, isTester);
        if (fight is null) return verdict;
        // Nobody can have seen the end of it yet.
        Refusal.Unless(isTester || CanHaveSeen(verdict, SecondsOf(bout.Sides)), "s_error_input");
        if (fought?.Found is null) return verdict;
        Judged?.Invoke(bout.Seed, verdict, fought.Time);
        if (verdict.Result != report.GetString("result") || verdict.Steps != report.GetInt("steps")) Note(uid, bout, report, verdict);
        return verdict;
    }

    /// <summary>Whether so many seconds after the beginning of a contest somebody can have seen the end of a battle.</summary>
    private bool CanHaveSeen(Verdict verdict, float seconds) => world.Options.IsHurried || seconds >= verdict.Time / HighestSpeed;

    private static float SecondsOf(Sides sides) => sides.Begun is { } begun ? (Environment.TickCount64 - begun) / 1000f : float.MaxValue;

    /// <summary>
    /// How a battle has gone on that its player has left: without orders, unless he had seen its end. The rule that asks is begun anew once it is fought, so the verdict
    /// is always that of the battle which is open then.
    /// </summary>
    /// <param name="patience">Ends when the player has waited long enough.</param>
    /// <returns>Null where the battle isn't fought by then: see <see cref="EndLater"/>.</returns>
    public Verdict? JudgeLeft(Bout bout, Task patience)
    {
        Task<Fought> fight = FightLeft(bout);
        if (!patience.IsCompleted) world.Errands.Await(Task.WhenAny(fight, patience));
        if (!fight.IsCompleted) return null;
        // Where it could not be fought nobody knows the end, and whoever begins another one shall not be kept from it.
        if (!fight.IsCompletedSuccessfully || fight.Result.Found is not { } found) return bout.Believe(null, isTester: false);
        Verdict verdict = bout.Read(found);
        return verdict with { WasSeen = bout.Seen is { } end && CanHaveSeen(verdict, end.Seconds) };
    }

    /// <summary>Ends the contest that a player has left as soon as its battle is fought, however many wait for theirs.</summary>
    public async Task EndLater(string uid, Bout bout)
    {
        Task fight = FightLeft(bout);
        await fight.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        try
        {
            await world.Transactions.RunFor(uid, call =>
            {
                if (call.Player.ContestUid() == bout.Sides.Contest) call.Abandon(Task.CompletedTask);
            });
        }
        // The role is given up, the server ends, or the disk is full: then it ends when he comes back.
        catch (Exception failure) when (failure is Refusal or IOException)
        {
        }
        catch (Exception failure)
        {
            world.Log.Error($"a fight that {uid} has left", failure);
        }
    }

    private Task<Fought> FightLeft(Bout bout) => bout.Sides.OnceLeft(bout.Number, () => Task.Run(async () =>
    {
        for (int turn = 1; ; turn++)
        {
            try
            {
                return await Fight(bout, bout.Seen?.Orders ?? []);
            }
            // On a busy machine the program may give up. Nobody sends this battle again.
            catch (IOException) when (turn < TriesForLeft && !world.IsEnding)
            {
            }
        }
    }));

    /// <summary>A battle has ended on the player's screen. While he looks at the winners it is fought again, and his mode's report finds it judged.</summary>
    public void Foresee(PlayerCall call)
    {
        List<string> orders = Check(call.Body.GetStringList("orders", MostOrders));
        if (Find(call.Player, call.Body) is not { } bout) return;
        call.Player.Note(new SeenEnd(orders, SecondsOf(bout.Sides)));
        Begin(bout, orders);
    }

    /// <summary>Has the battle fought again, if nobody has yet: with the orders that were told first, however often it is reported.</summary>
    private Task<(Bout Bout, bool IsTester, Task<Fought>? Fight)?> Begin(string uid, RequestBody report, string message)
    {
        List<string> orders = Check(report.GetStringList("orders", MostOrders));
        return world.Errands.Run<(Bout, bool, Task<Fought>?)?>(() =>
        {
            if (world.Roles.Find(uid) is null || world.Records.Get(uid).FindAnswer(message) is not null) return null;
            PlayerWriter player = new PlayerWriter(world.Records.Get(uid), world);
            if (Find(player, report) is not { } bout) return null;
            bool isTester = player.Bool("is_tester");
            // Testers may win without a fight.
            return (bout, isTester, isTester && !report.Has("steps") ? null : Begin(bout, orders));
        });
    }

    private static Bout? Find(PlayerWriter player, RequestBody report) =>
        player.NextBattle() is { } bout && (!report.Has("seed") || report.GetString("seed") == $"{bout.Seed}") ? bout : null;

    private Task<Fought> Begin(Bout bout, List<string> orders) => bout.Sides.Once(bout.Number, () => Task.Run(() => Fight(bout, bout.Seen?.Orders ?? orders)));

    private async Task<Fought> Fight(Bout bout, List<string> orders)
    {
        long start = Stopwatch.GetTimestamp();
        JsonTree? found = await world.Fights.Fight(bout.Sides.A, bout.Sides.B, bout.Parameters(orders), bout.Seed);
        return new Fought(found, Stopwatch.GetElapsedTime(start));
    }

    private static List<string> Check(List<string> orders)
    {
        int last = 0;
        foreach (string order in orders)
        {
            Match form = OrderForm().Match(order);
            Refusal.Unless(form.Success && int.Parse(form.Groups[1].ValueSpan) >= last, "s_error_input");
            last = int.Parse(form.Groups[1].ValueSpan);
        }
        return orders;
    }

    /// <summary>Differing tables or a fault of the client's: with what the log tells the case can be fought again.</summary>
    private void Note(string uid, Bout bout, RequestBody report, Verdict verdict) => world.Log.Event(
        $"referee: {uid} saw {report.GetString("result")} after {report.GetInt("steps")} steps, found {verdict.Result} after {verdict.Steps}: " +
        $"contest {bout.Sides.Contest}, battle {bout.Number}, seed {bout.Seed}, {bout.Sides.Parameters.Tree}, orders {string.Join(", ", report.GetStringList("orders", MostOrders))}");
}

/// <summary>What the fight program has found; nothing where there is none.</summary>
internal sealed record Fought(JsonTree? Found, TimeSpan Time);
