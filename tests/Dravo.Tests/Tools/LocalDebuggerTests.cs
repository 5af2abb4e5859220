/*
 * Hands command texts to XLocalDebugger and reads from the log and the errors what has come of
 * them, then checks the figures that DebugManager keeps. A GameDriver without a player is enough
 * for both, but it must run first so that there are frames to count and objects to answer.
 */
namespace Dravo.Tests.Tools;

/// <summary>Commands on this machine, and what the game tells of itself.</summary>
[Collection("client")]
public sealed class LocalDebuggerTests
{
    [Fact]
    public void A_command_runs_once_for_each_number_in_words_or_as_json()
    {
        using GameDriver game = new GameDriver();
        game.Run(1);
        // This counts over the whole log, so Runs in the cases is a running total. The total stays
        // at 1 when number 1 comes again with other spaces, rises to 2 with the JSON, stays there
        // without a number or with a blank text, and rises to 3 with number 3.
        int Tests() => game.LogLines.Count(static line => line.StartsWith("monkey test over", StringComparison.Ordinal));
        (string Text, int Runs)[] cases =
        [
            ("cmd monkey n 1", 1), ("  cmd   monkey n 1 ", 1), ("""{"cmd": "monkey", "n": 2}""", 2), ("cmd monkey n", 2), ("  ", 2), ("cmd monkey n 3", 3),
        ];
        foreach ((string text, int runs) in cases)
        {
            XLocalDebugger.instance.OnGetSystemProperty(text);
            game.Step();
            Assert.Equal((text, runs), (text, Tests()));
        }
        XLocalDebugger.instance.OnGetSystemProperty("cmd exception1");
        game.ExpectErrors("a tester asked for an error");
        XLocalDebugger.instance.OnGetSystemProperty("cmd monkey n soon");
        game.ExpectErrors("soon");
    }

    [Fact]
    public void Frames_are_counted_and_messages_summed_up()
    {
        using GameDriver game = new GameDriver();
        game.Run(2);
        Assert.InRange(DebugManager.fps, 29, 31);
        long before = DebugManager.socket_rcv.count;
        DebugManager.AddMsgStat(http: false, send: false, 10);
        DebugManager.AddMsgStat(http: false, send: false, 30);
        // The count is compared with its earlier value because it is static and outlives a single
        // test, whereas the longest message is expected to be exactly the 30 just added.
        Assert.Equal((before + 2, 30), (DebugManager.socket_rcv.count, DebugManager.socket_rcv.max_len));
        Assert.Contains($"ws_rcv    {before + 2} ", DebugManager.GetProfilerInfo());
        DebugManager.DumpResourceInfo();
        Assert.Contains(game.LogLines, static line => line.StartsWith("XUI ", StringComparison.Ordinal));
    }
}
