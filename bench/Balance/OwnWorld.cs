using System.Collections;
using Dravo.Client;
using Dravo.Engine;
using Dravo.Server;

namespace Dravo.Bench.Balance;

/// <summary>A client without a window, whose player has just come into the world of a server of its own.</summary>
internal sealed class OwnWorld : IDisposable
{
    private const float Frame = 1 / 30f;

    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(5);

    private readonly GameServer _server;
    private readonly ClientHost _client;

    /// <param name="stage">How far the player has come, as <see cref="SamplePlayer.Enter"/> takes it.</param>
    /// <param name="fightProgram">Where the server fights battles again.</param>
    /// <param name="seed">What chance brings.</param>
    public OwnWorld(string stage = SamplePlayer.New, IReadOnlyList<string>? fightProgram = null, ulong seed = 1)
    {
        _server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = seed, FightProgram = fightProgram });
        BuiltInTexts.Provide("server", _server.ClientConfiguration);
        _client = new ClientHost(new World(new GameClock(isManual: true)));
        _client.World.Step(Frame);
        Finish(SamplePlayer.Enter(stage));
    }

    public GameServer Server => _server;

    public void Dispose()
    {
        _client.Dispose();
        BuiltInTexts.Withdraw("server");
        _server.Dispose();
    }

    /// <summary>Runs a routine to its end. The game's time stands still while the server thinks.</summary>
    public void Finish(IEnumerator steps)
    {
        Routine routine = GlobalManager.instance.StartRoutine(steps);
        while (!routine.IsDone)
        {
            SpinWait.SpinUntil(() => !_client.World.Routines.AwaitsOutside, s_patience);
            _client.World.Step(Frame);
        }
    }
}
