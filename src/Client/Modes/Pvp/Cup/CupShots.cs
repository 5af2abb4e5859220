using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of a whole week of the Grand Cup, from the sign-up to the champion.</summary>
public static class CupShots
{
    private const int Wins = 10;

    private static WorldRankMatchController Cup => GlobalManager.main_actor!.GetWorldRankMatchController()!;

    [Shot("cup")]
    public static Film Week() => new(static look => Play(look));

    private static IEnumerator Play(Func<string, IEnumerator> look)
    {
        yield return SamplePlayer.Enter(SamplePlayer.Complete);
        yield return GoTo(CupWeek.MondayOf(GlobalManager.serverLocalTime).AddDays(7));
        yield return Door(look, "1-sign-up");
        yield return Ask("signUp2", new JsonTree(), new JsonTree());
        yield return GoTo(GlobalManager.serverLocalTime.Date.AddDays(2));
        for (int i = 0; i < Wins; i++) yield return WinScoreMatch();
        yield return Door(look, "2-score");
        for (int round = 1; round <= CupWeek.Rounds; round++)
        {
            yield return GoTo(GlobalManager.serverLocalTime.Date.AddDays(1));
            yield return Bracket(look, $"{round + 2}-round-{round}");
        }
        string zone = Cup.zone.ToString(CultureInfo.InvariantCulture);
        yield return GoTo(GlobalManager.serverLocalTime.Date.AddDays(1));
        yield return Until("getArenaHistoryInfo", zone, static reply => reply.GetString("sixteen.31.uid").Length > 0);
        UIMgr.instance.ResetAllUI();
        UIWorldRankMain.ShowLastHistory();
        yield return PlayerHand.Click("WorldRankMainUI", $"ZoneWidget/{zone}");
        yield return new WaitSeconds(1);
        yield return look("7-champion");
    }

    private static IEnumerator Door(Func<string, IEnumerator> look, string name)
    {
        UIMgr.instance.ResetAllUI();
        UIMgr.instance.ShowUI("WorldRankMatchUI");
        yield return new WaitSeconds(1.5f);
        yield return look(name + "-zones");
        UIMgr.instance.FindUI("WorldRankMatchUI")!.GetComponent<UIWorldRankMatch>()!.OpenZone(Cup.zone > 0 ? Cup.zone : ConfigManager.GetConfig("world_rank_match")!.Count);
        yield return new WaitSeconds(1.5f);
        yield return look(name);
    }

    private static IEnumerator Bracket(Func<string, IEnumerator> look, string name)
    {
        UIMgr.instance.ResetAllUI();
        yield return Until("getArenaInfo", Cup.zone.ToString(CultureInfo.InvariantCulture), static reply =>
            reply.GetInt("my_index") is var own && reply.GetString($"sixteen.{(own % 2 == 1 ? own + 1 : own - 1)}.uid").Length > 0);
        UIWorldRankMain.ShowPromotion(Cup.zone);
        yield return new WaitSeconds(1.5f);
        yield return look(name);
    }

    /// <summary>Matches are truly fought, and that takes a while.</summary>
    private static IEnumerator Until(string method, string zone, Func<JsonTree, bool> isReady)
    {
        for (int tries = 0; tries < 60; tries++)
        {
            JsonTree reply = new JsonTree();
            yield return Ask(method, JsonTree.Create("zone_id", zone), reply);
            if (isReady(reply)) yield break;
            yield return new WaitSeconds(1);
        }
    }

    private static IEnumerator WinScoreMatch()
    {
        JsonTree match = new JsonTree();
        yield return Ask("matchOpponent2", new JsonTree(), match);
        JsonTree battle = JsonTree.Create("opponent_uid", match.GetString("opponent_uid"), "battle_index", 0, "report_uid", match.GetString("report_uid"),
            "result", "success", "all_over", true);
        yield return Ask("startCombat", battle, new JsonTree());
        yield return Ask("endCombat", battle, new JsonTree());
    }

    /// <summary>Moves the server's clock to an hour of a day, and the client's with it.</summary>
    private static IEnumerator GoTo(DateTime day, int hour = 12)
    {
        yield return SamplePlayer.Command("modify_time", "seconds", (int)(day.AddHours(hour) - GlobalManager.serverLocalTime).TotalSeconds + 60);
        GlobalManager.requestMgr.SyncPlayerData();
        yield return new WaitSeconds(1);
    }

    private static IEnumerator Ask(string method, JsonTree body, JsonTree reply)
    {
        bool isAnswered = false;
        Server.Ask("rank_arena/" + method, body, answer =>
        {
            reply.Merge(answer);
            isAnswered = true;
        });
        while (!isAnswered) yield return null;
    }
}
