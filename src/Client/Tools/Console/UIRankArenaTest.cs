/*
 * Each button sends its state to the server through the test controller; without a main actor or
 * controller the click does nothing.
 */
namespace Dravo.Client;

/// <summary>Moves the Grand Cup to one of its days, and the clock with it.</summary>
[Screen("RankArenaTestUI")]
public sealed class UIRankArenaTest : XUI
{
    /// <summary>
    /// Each text is both the name of a button and the state sent, so the two must stay equal.
    /// </summary>
    private static readonly string[] s_states = ["signup", "score", "16->8", "8->4", "4->2", "2->1"];

    public static void Show() => UIMgr.instance.ShowUI("RankArenaTestUI");

    public override void OnStart()
    {
        base.OnStart();
        foreach (string state in s_states) xButton(state).SetListener(() => req(state));
    }

    private static void req(string state) =>
        GlobalManager.main_actor?.GetTestController()?.ExecTestCmd(JsonTree.Create("name", "changeRankArenaState", "state", state), static reply =>
        {
            // The clock moves only if the reply brings a time.
            if (reply.HaveProperty("info")) TimeMgr.instance!.SyncServerTime(reply.GetTime("info"));
        });
}
