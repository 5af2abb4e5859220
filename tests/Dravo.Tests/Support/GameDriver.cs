using System.Collections.Concurrent;
using Dravo.Server;

namespace Dravo.Tests.Support;

/// <summary>
/// Runs the whole client without a window; the test moves its time. An error in the log fails the test when the driver is
/// disposed of, unless it was expected. Tests that use it belong to the collection "client".
/// </summary>
public sealed partial class GameDriver : IDisposable
{
    public const float Frame = 1f / 30;

    private const double Patience = 5;

    private readonly List<string> _errors = [];
    private readonly List<string> _log = [];
    private readonly ClientHost _client;
    private readonly Func<uint> _newSeed = RulesHost.NewSeed;
    private readonly ConcurrentQueue<string> _refusals = new();
    private uint _battles;
    private bool _isHanging;

    /// <param name="server">The server to play on; without one the client stays in its first state.</param>
    /// <param name="device">Without one nothing is written to the disk.</param>
    public GameDriver(GameServer? server = null, Device? device = null) : this(server?.ClientConfiguration, device)
    {
        if (server is not null) server.Refusing += _refusals.Enqueue;
    }

    /// <param name="configuration">Where the client finds its server.</param>
    public GameDriver(string? configuration, Device? device = null)
    {
        if (configuration is not null) BuiltInTexts.Provide("server", configuration);
        RandomSource.Seed(1);
        RulesHost.NewSeed = () => ++_battles; // the clock depends on how long requests take
        Log.Written += Note;
        _client = new ClientHost(new World(Whereabouts.NewClock(), device));
        GuideManager.instance.isMuted = true; // tests know their way
        UserPlatformMgr.instance.currentPayAdapter = null; // the one of the test before; a login chooses anew
        UserPlatformMgr.instance.ForceInit(); // the same with the platform
    }

    /// <summary>The player goes on clicking while the server thinks.</summary>
    public bool IsImpatient { get; set; }

    public World World => _client.World;

    public GlobalManager Root => GlobalManager.instance;

    /// <summary>All lines of the log so far.</summary>
    public IReadOnlyList<string> LogLines => _log;

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            WaitForAnswers();
            World.Step(Frame);
        }
    }

    /// <summary>Time stands still while the server thinks, so that a busy machine changes nothing. What hangs is waited for once.</summary>
    private void WaitForAnswers()
    {
        if (!World.Routines.AwaitsOutside || IsImpatient) _isHanging = false;
        else if (!_isHanging) _isHanging = !IsAnsweredInTime();
    }

    /// <summary>By itself, because an optimised closure makes garbage as soon as its method is called, and tests count that.</summary>
    private bool IsAnsweredInTime()
    {
        FairTime waited = new FairTime();
        SpinWait.SpinUntil(() => !World.Routines.AwaitsOutside || waited.Seconds > Patience);
        return !World.Routines.AwaitsOutside;
    }

    public static string OpenScreens =>
        string.Join(", ", UIMgr.uiRoot.Children.Where(static o => o.ActiveSelf && o.GetComponent<XUI>() is not null).Select(static o => o.Name));

    public void Run(float seconds) => Step((int)MathF.Round(seconds / Frame));

    /// <summary>Steps until something holds; fails after some game time. Real waits (requests) get real time to end.</summary>
    public void Until(Func<bool> holds, float seconds = 30, string? what = null)
    {
        if (!Waits(holds, seconds))
            Assert.Fail($"{what ?? "it"} has not come within {seconds} s; open: {OpenScreens}; last in the log:\n{string.Join('\n', _log.TakeLast(8).Concat(_refusals.TakeLast(4)))}");
    }

    /// <summary>Steps until something holds; false when it has not come after some seconds.</summary>
    public bool Waits(Func<bool> holds, float seconds = 3)
    {
        FairTime real = new FairTime();
        for (float passed = 0; !holds(); passed += Frame)
        {
            if (passed > seconds && real.Seconds > seconds) return false;
            Step();
            if (passed > 1) Thread.Yield();
        }
        return true;
    }

    /// <summary>The errors so far, which the test judges for itself.</summary>
    public List<string> TakeErrors()
    {
        List<string> taken = [.. _errors];
        _errors.Clear();
        return taken;
    }

    /// <summary>Tells that exactly these errors were wanted, by a part of their text.</summary>
    public void ExpectErrors(params string[] parts)
    {
        Assert.Equal(parts.Length, _errors.Count);
        for (int i = 0; i < parts.Length; i++) Assert.Contains(parts[i], _errors[i]);
        _errors.Clear();
    }

    /// <summary>Drops errors that a test brings about but is not about.</summary>
    public void ForgetErrors(string part) => _errors.RemoveAll(e => e.Contains(part));

    public void Dispose()
    {
        _client.Dispose();
        BuiltInTexts.Withdraw("server");
        RulesHost.NewSeed = _newSeed;
        Log.Written -= Note;
        Assert.True(_errors.Count == 0, string.Join("\n", _errors));
    }

    private void Note(string text, string stackTrace, LogLevel level)
    {
        _log.Add(text);
        if (level is LogLevel.Error or LogLevel.Exception) _errors.Add($"{text}\n{stackTrace}");
    }
}
