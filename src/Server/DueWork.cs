using System.Globalization;
using Dravo.Server.Storage;
using Microsoft.Data.Sqlite;

namespace Dravo.Server;

/// <summary>
/// What must happen at a time: marches arrive, buildings are finished, ranks are paid. It is kept in a shared record, so it
/// is entered, carried out and taken off in the same transaction as everything that belongs to it: each exactly once, in the
/// order of the times, and for its rules at its own time, however long the server was off. Only to be used while holding the world's lock.
/// </summary>
internal sealed class DueWork : IDisposable
{
    private const string List = "due";
    private const int Sheaf = 100;
    private const int MostAtOnce = 100;

    /// <summary>What requests may leave to be done about one person: far more than anybody needs who plays.</summary>
    private const int MostOfOne = 200;

    private static readonly TimeSpan s_longestWait = TimeSpan.FromDays(20);
    private static readonly TimeSpan s_afterFailure = TimeSpan.FromSeconds(5);

    private readonly GameWorld _world;
    private readonly Timer _timer;

    // Finds the next work quickly. Only the record decides whether it is still to be done.
    private readonly SortedSet<(DateTime Time, int Number)> _order = [];

    /// <summary>Whom each work is about; nobody where it is about all.</summary>
    private readonly Dictionary<int, List<string>> _people = [];

    /// <summary>How much is to be done about somebody.</summary>
    private readonly Dictionary<string, int> _waiting = [];

    /// <summary>What could not be read in time, with its own time. Whatever comes after it for the same people waits for it.</summary>
    private readonly Dictionary<int, DateTime> _late = [];
    private bool _isEnded;

    /// <summary>What is being carried out.</summary>
    private (string Kind, DateTime Time, JsonTree What)? _current;

    /// <summary>What is entered while it catches up is done on the way. A thread of its own for each would only stand at the world's lock.</summary>
    private volatile bool _goesOn;

    /// <summary>On a full disk it goes on by itself no sooner, by the machine's time.</summary>
    private DateTime _pause;

    public DueWork(GameWorld world)
    {
        _world = world;
        _timer = new Timer(_ => _ = GoOn());
        _world.Clock.Moved += Wake;
        Read();
        Wake();
    }

    /// <summary>
    /// Enters work of a kind that a method marked with <see cref="DueAttribute"/> carries out; returns its number. Whoever asks again and again
    /// for what takes its time has to wait.
    /// </summary>
    public int Add(WorldCall call, DateTime time, string kind, JsonTree what)
    {
        if (!_world.Endpoints.Due.ContainsKey(kind)) throw new ArgumentException($"nothing carries out '{kind}'", nameof(kind));
        Refusal.When(call is PlayerCall asker && _waiting.GetValueOrDefault(asker.Player.Uid) >= MostOfOne, "s_error_refresh_later");
        RecordWriter list = call.Shared(List);
        int number = list.Add("last", 1);
        // Texts end with milliseconds, and nothing may be done a fraction before its time: it would be entered again for ever.
        list.Set(PathOf(number), Trees.Of(("time", ServerClock.Text(time.AddTicks(TimeSpan.TicksPerMillisecond - 1))), ("kind", kind), ("what", what)));
        DateTime entered = list.Time($"{PathOf(number)}.time", time);
        if (_current is { } current && current.Kind == kind && current.Time == entered && $"{current.What}" == $"{what}") throw new InvalidOperationException($"'{kind}' would follow itself for ever");
        Enter(entered, number, what);
        call.IfTakenBack(() =>
        {
            _order.Remove((entered, number));
            ForgetPeople(number);
        });
        Wake();
        return number;
    }

    /// <summary>Whether work of that number is still to be done.</summary>
    public bool Has(int number) => _world.Records.Get($"shared:{List}").Tree.HaveProperty(PathOf(number));

    public void Cancel(WorldCall call, int number)
    {
        RecordWriter list = call.Shared(List);
        list.Remove(PathOf(number));
        if (list.Tree(SheafOf(number)) is { Count: 0 }) list.Remove(SheafOf(number));
    }

    /// <summary>Carries out whatever is due by now.</summary>
    public void CarryOut() => CarryOut(static _ => true);

    /// <summary>
    /// The same before somebody's request, so that he never sees a world that is behind. Where there is very much to do, or something has to
    /// be fetched for it, he only waits for what is about him or about everybody.
    /// </summary>
    public void CarryOutFor(string uid)
    {
        if (IsAnythingDue && !CarryOut(_ => TakeDue().Any(next => _people[next.Number] is var people && (people.Count == 0 || people.Contains(uid))))) Wake();
    }

    /// <summary>Ends when all is done that was due by now, or can't be stored, while others take their turn in between.</summary>
    public async Task CatchUp()
    {
        // One after the other: each may have to wait for something of its own.
        while (!await _world.Errands.Run(() => _isEnded || _pause > ServerClock.MachineNow || CarryOut(static isMissing => isMissing, most: 1))) { }
    }

    /// <summary>Begins again from the record, after the disk has refused a change or the date was wrong.</summary>
    public void Recover(bool isFull = true)
    {
        Read();
        if (isFull) _pause = ServerClock.MachineNow + s_afterFailure;
        Wake();
    }

    public void Dispose()
    {
        lock (_world.Gate) _isEnded = true;
        _timer.Dispose();
    }

    private async Task GoOn()
    {
        if (Interlocked.Exchange(ref _goesOn, true)) return;
        try
        {
            await CatchUp();
        }
        finally
        {
            _goesOn = false;
            Wake();
        }
    }

    // Taking something out of a small tree is quick, and thousands of marches may be on their way.
    private static string SheafOf(int number) => $"work.{number / Sheaf}";

    private static string PathOf(int number) => $"{SheafOf(number)}.{number}";

    private bool IsAnythingDue => _order.Count > 0 && _order.Min.Time <= _world.Clock.Present;

    private IEnumerable<(DateTime Time, int Number)> TakeDue() => _order.TakeWhile(next => next.Time <= _world.Clock.Present);

    /// <param name="isAwaited">Whether somebody waits for what is left. Is told whether something is missing for it, or it is only much.</param>
    /// <param name="most">So much is done even if nobody waits for it.</param>
    /// <returns>Whether nothing is left.</returns>
    private bool CarryOut(Func<bool, bool> isAwaited, int most = MostAtOnce)
    {
        for (int done = 0; IsAnythingDue; done++)
        {
            if (done >= most && !isAwaited(false)) return false;
            (DateTime Time, int Number) next = _order.Min;
            _order.Remove(next);
            if (HasToWait(next))
            {
                Postpone(next);
                continue;
            }
            try
            {
                if (_world.Records.Get($"shared:{List}").Tree.GetSubJsonTree(PathOf(next.Number)) is { } work) CarryOut(next, work);
                ForgetPeople(next.Number);
                _late.Remove(next.Number);
            }
            catch (NotAtHand)
            {
                _order.Add(next);
                if (isAwaited(true)) throw;
                return false;
            }
            catch (SqliteException unread) when (SqliteCode.MayPass(unread))
            {
                _world.Log.Error($"due: {next.Number} is tried again", unread);
                Postpone(next); // the rest goes on meanwhile
            }
        }
        return true;
    }

    private bool HasToWait((DateTime Time, int Number) next) => _late.Count > 0 && _late.Any(late =>
        (late.Value, late.Key).CompareTo((OwnTime(next), next.Number)) < 0 && _people.TryGetValue(late.Key, out List<string>? people) && people.Intersect(_people[next.Number]).Any());

    private void Postpone((DateTime Time, int Number) next)
    {
        _late[next.Number] = OwnTime(next);
        _order.Add((_world.Clock.Present + s_afterFailure, next.Number));
    }

    private DateTime OwnTime((DateTime Time, int Number) next) => _late.GetValueOrDefault(next.Number, next.Time);

    private void Enter(DateTime time, int number, JsonTree what)
    {
        _order.Add((time, number));
        List<string> people = _people[number] = what.Values.OfType<string>().Where(value => _world.Roles.FindPerson(value) is not null).ToList();
        foreach (string uid in people) _waiting[uid] = _waiting.GetValueOrDefault(uid) + 1;
    }

    private void ForgetPeople(int number)
    {
        if (!_people.Remove(number, out List<string>? people)) return;
        foreach (string uid in people)
            if (--_waiting[uid] == 0) _waiting.Remove(uid);
    }

    private void CarryOut((DateTime Time, int Number) next, JsonTree work)
    {
        string kind = work.GetString("kind");
        JsonTree what = work.GetSubJsonTree("what") ?? JsonTree.Empty;
        DateTime time = OwnTime(next);
        _current = (kind, time, what);
        try
        {
            _world.Clock.At(time, () => _world.Transactions.RunDue(call =>
            {
                Cancel(call, next.Number);
                _world.Endpoints.Due[kind].Invoke(call, what);
            }));
        }
        catch (Exception failure) when (failure is not NotAtHand && !SqliteCode.MayPass(failure))
        {
            // Work that fails once fails always; it must not stand in the way of the rest.
            _world.Log.Error($"due: {kind} {work}", failure);
            _world.Transactions.RunDue(call => Cancel(call, next.Number));
        }
        finally
        {
            _current = null;
        }
    }

    private void Wake()
    {
        lock (_world.Gate)
        {
            if (_isEnded || _goesOn || _order.Count == 0) return;
            TimeSpan wait = _order.Min.Time - _world.Clock.Present, pause = _pause - ServerClock.MachineNow;
            // A millisecond more, because timers may be early by a fraction.
            _timer.Change(TimeSpan.FromMilliseconds(Math.Clamp(Math.Max(wait.TotalMilliseconds, pause.TotalMilliseconds) + 1, 1, s_longestWait.TotalMilliseconds)), Timeout.InfiniteTimeSpan);
        }
    }

    private void Read()
    {
        _order.Clear();
        _people.Clear();
        _waiting.Clear();
        _late.Clear();
        if (_world.Records.Get($"shared:{List}").Tree.GetSubJsonTree("work") is not { } all) return;
        foreach ((string number, object? work) in all.Values.OfType<JsonTree>().SelectMany(static sheaf => sheaf))
            if (work is JsonTree one) Enter(ServerClock.Parse(one.GetString("time"), DateTime.UnixEpoch), int.Parse(number, CultureInfo.InvariantCulture), one.GetSubJsonTree("what") ?? JsonTree.Empty);
    }
}
