/*
 * Plays a cup week against the server and takes pictures on the way. Play is the script: it signs
 * the player up, wins score matches, goes through the rounds a day at a time and ends at the
 * champion. Its steps depend on their order, since each builds on the server's state and clock
 * that the earlier ones left. GoTo moves the time, Ask sends a request and waits for the answer,
 * and Until repeats a request until the reply is ready.
 */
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
        // Starts on the Monday after the current week, so that the days added below count from the
        // beginning of a cup week.
        yield return GoTo(CupWeek.MondayOf(GlobalManager.serverLocalTime).AddDays(7));
        yield return Door(look, "1-sign-up");
        yield return Ask("signUp2", new JsonTree(), new JsonTree());
        // Two days after Monday, so the score matches are played on Wednesday.
        yield return GoTo(GlobalManager.serverLocalTime.Midnight().AddDays(2));
        for (int i = 0; i < Wins; i++) yield return WinScoreMatch();
        yield return Door(look, "2-score");
        for (int round = 1; round <= CupWeek.Rounds; round++)
        {
            // Each round needs a new day; Bracket then waits for that round's results before it
            // takes the picture.
            yield return GoTo(GlobalManager.serverLocalTime.Midnight().AddDays(1));
            yield return Bracket(look, round);
            if (round == 1) yield return OtherFates(look);
        }
        string zone = Cup.zone.ToString(CultureInfo.InvariantCulture);
        yield return GoTo(GlobalManager.serverLocalTime.Midnight().AddDays(1));
        // Place 31 has a uid only once the final is decided, so the history is not opened before
        // there is a champion to show.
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
        // Before the player belongs to a zone, Cup.zone is not above 0, and the number of zone
        // rows serves as the zone to open.
        UIMgr.instance.FindUI("WorldRankMatchUI")!.GetComponent<UIWorldRankMatch>()!.OpenZone(Cup.zone > 0 ? Cup.zone : ConfigManager.tables.Table<WorldRankMatchRow>().Count);
        yield return new WaitSeconds(1.5f);
        yield return look(name);
    }

    private static IEnumerator Bracket(Func<string, IEnumerator> look, int round)
    {
        UIMgr.instance.ResetAllUI();
        // Ready when each place up to 30 that belongs to this round or an earlier one has a
        // player. Place 31 is left out here and awaited at the end of Play.
        yield return Until("getArenaInfo", Cup.zone.ToString(CultureInfo.InvariantCulture), reply =>
            Enumerable.Range(1, 30).Where(place => CupWeek.RoundOf(place) <= round).All(place => reply.GetString($"sixteen.{place}.uid").Length > 0));
        UIWorldRankMain.ShowPromotion(Cup.zone);
        yield return new WaitSeconds(1.5f);
        yield return look($"{round + 2}-round-{round}");
    }

    /// <summary>The same bracket as others see it: who watches, who has lost, and whose opponent's seat is empty.</summary>
    private static IEnumerator OtherFates(Func<string, IEnumerator> look)
    {
        JsonTree reply = new JsonTree();
        yield return Ask("getArenaInfo", JsonTree.Create("zone_id", Cup.zone), reply);
        int seat = reply.GetInt("my_index");
        // Neighbours meet: seat 5 has opponent 6, and seat 6 has opponent 5. The winner's place
        // comes from CupWeek.Next.
        string opponent = $"sixteen.{(seat % 2 == 1 ? seat + 1 : seat - 1)}", next = $"sixteen.{CupWeek.Next(seat)}";
        foreach ((string name, Action<JsonTree> change) in new (string, Action<JsonTree>)[]
        {
            ("watcher", static bracket => bracket.SetInt("my_index", 0)),
            ("loser", bracket => bracket.SetSubJsonTree(next, bracket.GetSubJsonTree(opponent)!.Clone())),
            ("empty-seat", bracket => bracket.SetSubJsonTree(opponent, JsonTree.Create("state", (int)MATCH_STATE.SEAT_EMPTY))),
        })
        {
            // Each case changes its own copy, so the emptied seat or the altered winner of one
            // does not show up in the next.
            JsonTree bracket = reply.CopyTrees();
            // Takes the winner out of the next place, so that the match looks undecided. The
            // loser's case keeps it, as its change puts the opponent there. Remove works inside
            // "sixteen", hence the prefix is cut off.
            if (name != "loser") bracket.GetSubJsonTree("sixteen")!.Remove(next["sixteen.".Length..]);
            change(bracket);
            bracket.SetInt("zoneID", Cup.zone);
            UIMgr.instance.ResetAllUI();
            UIMgr.instance.ShowUI("WorldRankMainUI", bracket);
            yield return new WaitSeconds(1.5f);
            yield return look("3-" + name);
        }
    }

    /// <summary>Matches are truly fought, and that takes a while.</summary>
    private static IEnumerator Until(string method, string zone, Func<JsonTree, bool> isReady)
    {
        // Asks up to 120 times with a second between, then ends without an error, and the film
        // goes on with what there is.
        for (int tries = 0; tries < 120; tries++)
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
        // The same body opens and closes the battle, and it already names the result, so no battle
        // is played on the client.
        JsonTree battle = JsonTree.Create("opponent_uid", match.GetString("opponent_uid"), "battle_index", 0, "report_uid", match.GetString("report_uid"),
            "result", "success", "all_over", true);
        yield return Ask("startCombat", battle, new JsonTree());
        yield return Ask("endCombat", battle, new JsonTree());
    }

    /// <summary>Moves the server's clock to an hour of a day, and the client's with it.</summary>
    private static IEnumerator GoTo(DateTimeOffset day, int hour = 12)
    {
        // The command takes a distance in seconds, not a time. From 09:00 to noon of the same day
        // that is 10800 + 60, so the clock lands a minute past the hour. An earlier target gives a
        // negative number.
        yield return SamplePlayer.Command("modify_time", "seconds", (int)(day.AddHours(hour) - GlobalManager.serverLocalTime).TotalSeconds + 60);
        GlobalManager.requestMgr.SyncPlayerData();
        yield return new WaitSeconds(1);
    }

    private static IEnumerator Ask(string method, JsonTree body, JsonTree reply)
    {
        bool isAnswered = false;
        Server.Ask("rank_arena/" + method, body, answer =>
        {
            // The answer is merged before the flag is set, so the caller finds its reply filled
            // when the wait ends. A caller that needs no answer passes a fresh tree.
            reply.Merge(answer);
            isAnswered = true;
        });
        while (!isAnswered) yield return null;
    }
}
