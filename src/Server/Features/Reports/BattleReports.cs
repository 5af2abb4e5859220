namespace Dravo.Server.Features;

/// <summary>Sends the reports that <see cref="BattleReport"/> keeps. They are read beside the game's rules, since some are large.</summary>
internal sealed class BattleReports : Module
{
    [Endpoint("battleReportMgr/req_getModeReportSummaryList")]
    private Task SendOwn(OpenCall call) => SendList(call, Asker(call));

    /// <summary>Of another player only to testers.</summary>
    [Endpoint("battleReportMgr/req_getReportSummaryList2")]
    private Task SendOf(OpenCall call)
    {
        (string asker, string reader) = (Asker(call), call.Body.GetString("player_uid"));
        lock (World.Gate) Refusal.Unless(reader == asker || World.Records.Get(asker).Tree.GetBool("is_tester", false), "s_no_right");
        return SendList(call, reader);
    }

    /// <summary>Whoever was told of a report may look at it: a guild watches its matches, and everybody the finals.</summary>
    [Endpoint("battleReportMgr/req_getReport")]
    private async Task SendOne(OpenCall call)
    {
        _ = Asker(call);
        string uid = call.Body.GetString("report_uid");
        call.ReplyText = await World.Database.Run(db => db.First("SELECT detail FROM reports WHERE uid = ?1", row => row.GetString(0), uid))
            ?? throw new Refusal("s_report_gone");
    }

    // Reports show the heroes as the other features have made them.
    public override int Order => 1;

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        foreach ((int number, Neighbours.Villager? villager) in World.Village.In(player.Role.Nation).All.Take(8).Index())
        {
            string opponent = villager.Role.Uid;
            BattleReport report = new BattleReport(World, player.Uid, opponent, number % 3 != 0, Battles(player.Uid, opponent, number)) { Time = player.Now.AddHours(-7 * number) };
            player.Call!.Write(report.For(player.Uid, "arena").Store);
        }
    }

    private IEnumerable<JsonTree> Battles(string a, string b, int number)
    {
        for (int battle = 0; battle <= number % 3; battle++)
        {
            yield return Trees.Of(("battle_index", battle), ("result", number % 3 != 0 ? "success" : "fail"), ("a_player", Side(a)), ("b_player", Side(b)));
        }

        JsonTree Side(string uid)
        {
            JsonTree card = PlayerCard.Of(World, uid, "arena");
            return Trees.Of(("name", card.GetString("name")), ("team", card.GetSubJsonTree("formation.0.heroes")));
        }
    }

    private string Asker(OpenCall call) => World.Sessions.RoleOf(call.Body.GetString("session_id"));

    private async Task SendList(OpenCall call, string reader)
    {
        string mode = call.Body.GetString("mode");
        call.Reply["mode"] = mode;
        call.Reply["reports"] = await World.Database.Run(db => BattleReport.Of(db, reader, mode));
    }
}
