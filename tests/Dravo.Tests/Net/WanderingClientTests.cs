/*
 * Sends randomly chosen requests while screens of the city are open, and after each one compares
 * the client's record with the server's. The dice choose screens, paths, bodies and jumps of the
 * clock, and the seed is named in the failure message. Faults do not stop the walk: Note gathers
 * them, and the test fails at the end with the whole list.
 */
using Dravo.Server;

namespace Dravo.Tests.Net;

/// <summary>The whole client beside a player who does whatever can be done: all that listens to his record hears of it, and nothing in it is made up.</summary>
[Collection("client"), TakesLong]
public sealed class WanderingClientTests
{
    /// <summary>Whoever moves to another nation begins there anew.</summary>
    private static readonly string[] s_never = ["test/execCmd", "immigrant/immigrant"];

    /// <summary>
    /// With 40 steps a new screen opens at steps 0, 8, 16, 24 and 32.
    /// </summary>
    private const int StepsOnAScreen = 8;

    /// <summary>
    /// Maps the text of a fault to how often it was seen, so a repeated one fills a single line of
    /// the report.
    /// </summary>
    private readonly Dictionary<string, int> _faults = [];
    private string _screen = "";

    [Fact]
    public void Whatever_is_asked_for_the_client_follows()
    {
        int steps = WanderingPlayer.Setting("DRAVO_WANDER_STEPS", 40), seed = WanderingPlayer.Setting("DRAVO_WANDER_SEED", 1);
        Dice dice = new Dice((ulong)seed);
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        player.Command("addItem", "id", ItemRow.Diamonds, "count", 100_000);
        string uid = player.Record.GetString("uid");
        WanderingPlayer hand = new WanderingPlayer(player.Server.World.Tables, () => player.Record, dice) { People = [uid] };
        string[] paths = [.. player.Server.World.Endpoints.PlayerPaths.Except(s_never).Order()];
        string[] screens = [.. ButtonRound.ScreensOfTheCity];
        for (int step = 0; step < steps; step++)
        {
            if (dice.Below(60) == 0) player.Command("modify_time", "seconds", (int)TimeSpan.FromHours(dice.Between(1, 48)).TotalSeconds);
            if (step % StepsOnAScreen == 0)
            {
                UIMgr.instance.ResetAllUI();
                player.Game.Step(2);
                // Errors from closing the old screens are dropped here; those from opening the
                // next one are noted with the first request made on it.
                player.Game.TakeErrors();
                _screen = screens[dice.Below(screens.Length)];
                new MidstOfIt(player.Game, _screen).Open();
            }
            string path = hand.Next(paths);
            var body = hand.AnythingFor(path);
            string? answer = null;
            GlobalManager.requestMgr.Request(path, Trees.Of(body), (_, _, error, reply) =>
            {
                // A refusal is a valid outcome, too: isHandleError brings it here, and the wait
                // below ends on any code.
                answer = error;
                hand.Hear(path, body, Trees.Of(("errorCode", error), ("body", reply)));
            }, isHandleError: true);
            player.Game.Until(() => answer is not null, what: path);
            player.Game.Step(5);
            player.Game.Until(static () => GlobalManager.requestMgr.isQuiet, what: "the last answer"); // the silent ones tell of changes, too
            foreach (string fault in Mirror.Faults(player.Server, uid, player.Record)) Note($"{path} ({answer}): {fault}");
            foreach (string error in player.Game.TakeErrors()) Note($"on {_screen}, {path} ({answer}): {string.Join('\n', error.Split('\n').Take(6))}");
        }
        Assert.True(_faults.Count == 0, $"{_faults.Count} faults with seed {seed}\n{string.Join('\n', _faults.Select(static fault => $"{fault.Value}x {fault.Key}"))}");
    }

    private void Note(string fault) => _faults[fault] = _faults.GetValueOrDefault(fault) + 1;
}
