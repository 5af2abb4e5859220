/*
 * Checks what happens to teams and reports when a field or castle isn't as the attacker or holder
 * left it. Two players act as bare clients on one server, and the test moves the server's clock
 * for both at once. Most fights follow the same path: march, let time pass, begin the attack,
 * report the win. Since beginning and winning are separate requests, other things can happen
 * between them, and several tests rest on that.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.WorldMap;

/// <summary>Whoever loses what he holds outside the gates reads who has it now, and his team comes home.</summary>
public sealed class LostPlaceTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1 })
{
    [Fact]
    public async Task Whoever_is_driven_from_a_field_hears_by_whom()
    {
        using ServerClient holder = await MapOwner.Enter(_server, "Rowan"), winner = await MapOwner.Enter(_server, "Tilda");
        string field = FreeField();
        string gatherers = await Take(holder, field);
        // Kept to see afterwards that the loss has brought a new report.
        string told = holder.Record.GetString("castle.report_time");
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddMinutes(30);
        await Take(winner, field);
        // The holder asked for nothing while he was driven out, so his record has to be brought up
        // to date first.
        await holder.Do("sync/slowSync");
        Assert.NotEqual(told, holder.Record.GetString("castle.report_time"));
        Assert.Equal((int)ATTACK_STATE.RETURN_HOME, (await holder.Do("castle/refreshMyRelation", ("relation_uid", gatherers))).GetInt("relation.state"));
        JsonTree report = await LastReport(holder);
        Assert.Equal("s_report_field_taken", report.GetString("a_player.desc"));
        Assert.Contains("Tilda", report.GetStringList("a_player.ps_list"));
    }

    [Fact]
    public async Task A_field_that_was_emptied_during_the_fight_is_not_gathered_twice()
    {
        using ServerClient holder = await MapOwner.Enter(_server, "Rowan"), late = await MapOwner.Enter(_server, "Tilda");
        string field = FreeField();
        await Take(holder, field);
        string march = await MapOwner.March(late, field);
        string report = (await late.Do("castle/attackStart", ("relation_uid", march))).GetString("report_uid");
        // Nine hours pass between the beginning of the attack and its end, so the first holder has
        // gathered everything and left. The win then finds nothing to take.
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddHours(9);
        // The win itself is accepted, but its answer says in "gone" why there is nothing to hold.
        Assert.Equal("s_march_too_late", (await MapOwner.Win(late, march, report)).GetString("gone"));
        Assert.Equal((int)ATTACK_STATE.RETURN_HOME, (await late.Do("castle/refreshMyRelation", ("relation_uid", march))).GetInt("relation.state"));
        Assert.Equal("s_march_too_late", (await LastReport(late)).GetString("a_player.desc"));
    }

    /// <summary>A client tells new reports from old ones by the minute.</summary>
    [Fact]
    public async Task Two_reports_of_one_minute_are_two()
    {
        using ServerClient player = await MapOwner.Enter(_server, "Rowan");
        string[] fields = [.. Land.Today(_server.World, "1", false, "wood", 40, 49).Where(land => LandBook.Holder(_server.World, land) is null).Take(2).Select(static land => land.Uid)];
        // The second march needs another team, because the first is already on its way.
        string first = await MapOwner.March(player, fields[0]), second = await MapOwner.March(player, fields[1], MapOwner.Teams(player, first: 1));
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddMinutes(30);
        List<DateTime> told = [];
        // The clock stands still, so both battles end at the same moment.
        foreach (string march in (string[])[first, second])
        {
            await MapOwner.Win(player, march, (await player.Do("castle/attackStart", ("relation_uid", march))).GetString("report_uid"));
            told.Add(player.Record.GetTime("castle.report_time"));
        }
        // The second report is moved on by a minute: if the first is told at 12:30, the other has
        // to be told at 12:31.
        Assert.Equal(1, (told[1] - told[0]).TotalMinutes);
    }

    [Fact]
    public async Task Whoever_has_taken_a_field_is_not_beaten_by_a_fight_against_others()
    {
        using ServerClient first = await MapOwner.Enter(_server, "Rowan"), second = await MapOwner.Enter(_server, "Tilda");
        string field = FreeField();
        string early = await MapOwner.March(first, field), late = await MapOwner.March(second, field);
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddMinutes(30);
        // Both attacks begin while the field is still free, and only then is either won. The order
        // matters: were the first won earlier, the second would begin against its holder.
        string report = (await first.Do("castle/attackStart", ("relation_uid", early))).GetString("report_uid");
        string other = (await second.Do("castle/attackStart", ("relation_uid", late))).GetString("report_uid");
        // An empty text means that the field was there to be taken; the second win names the
        // reason why it wasn't.
        Assert.Equal("", (await MapOwner.Win(first, early, report)).GetString("gone"));
        Assert.Equal("s_march_overtaken", (await MapOwner.Win(second, late, other)).GetString("gone"));
        Assert.Equal((int)ATTACK_STATE.GUARD, (await first.Do("castle/refreshMyRelation", ("relation_uid", early))).GetInt("relation.state"));
        Assert.Equal((int)ATTACK_STATE.RETURN_HOME, (await second.Do("castle/refreshMyRelation", ("relation_uid", late))).GetInt("relation.state"));
        Assert.Equal("s_march_overtaken", (await LastReport(second)).GetString("a_player.desc"));
    }

    [Fact]
    public async Task Whoever_comes_to_bare_shelves_took_nothing_along()
    {
        using ServerClient owner = await MapOwner.Enter(_server, "Rowan"), robber = await MapOwner.Enter(_server, "Tilda");
        await owner.Do("castle/getAllMyRelation");
        lock (_server.World.Gate)
            _server.World.Transactions.RunDue(call =>
            {
                // Empties the owner's stores on the server directly, since no request of a player
                // would do so.
                foreach (string resource in (string[])["wood", "water", "crystal"]) call.Other(owner.Uid).Set(resource, 0);
            });
        string march = await MapOwner.March(robber, owner.Uid);
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddHours(1);
        await MapOwner.Win(robber, march, (await robber.Do("castle/attackStart", ("relation_uid", march))).GetString("report_uid"));
        // Now and then a guard comes along all the same.
        bool hasGuest = (await LastReport(robber)).HaveProperty("captive_hero");
        // Both reports follow the same flag, so robber and owner must be told the same story.
        Assert.Equal(hasGuest ? "s_report_castle_won" : "s_report_castle_bare", (await LastReport(robber)).GetString("a_player.desc"));
        Assert.Equal(hasGuest ? "s_report_robbed" : "s_report_robbed_bare", (await LastReport(owner)).GetString("a_player.desc"));
    }

    /// <summary>The guild's name as it is now, wherever one looks at a member's places.</summary>
    [Fact]
    public async Task Whoever_thinks_of_an_attack_reads_whose_guild_would_mind()
    {
        using ServerClient holder = await MapOwner.Enter(_server, "Rowan"), visitor = await MapOwner.Enter(_server, "Tilda");
        string field = FreeField();
        await Take(holder, field);
        // The holder has no guild yet, and the field must say so before it can show a change.
        Assert.Equal("", (await visitor.Do("castle/getCastleDetailInfo", ("castle_uid", field))).GetString("owner_info.union_id"));
        await holder.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1000));
        await holder.Do("guild/createGuild", ("name", "Night Shift"), ("logo", "guild_logo_1"));
        await holder.Do("guild/changeName", ("name", "Late Shift"));
        // The field was taken before the guild existed, so its name can't come from what was noted
        // then. It has to be the new one, on the field and on the castle alike.
        Assert.Equal("Late Shift", (await visitor.Do("castle/getCastleDetailInfo", ("castle_uid", field))).GetString("owner_info.union_name"));
        Assert.Equal("Late Shift", (await visitor.Do("castle/getCastleDetailInfo", ("castle_uid", holder.Uid))).GetString("union_name"));
    }

    // Finds a wood field that nobody holds at present. First throws if all in this range are
    // taken.
    private string FreeField() => Land.Today(_server.World, "1", false, "wood", 40, 49).First(land => LandBook.Holder(_server.World, land) is null).Uid;

    // Goes the whole way from march to won battle and returns the march's uid. It sets the clock
    // half an hour on for everybody on the server, so holds and marches of others come nearer to
    // their end too.
    private async Task<string> Take(ServerClient player, string field)
    {
        string march = await MapOwner.March(player, field);
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddMinutes(30);
        await MapOwner.Win(player, march, (await player.Do("castle/attackStart", ("relation_uid", march))).GetString("report_uid"));
        return march;
    }

    // Relies on the server listing the newest report first.
    private static async Task<JsonTree> LastReport(ServerClient player) =>
        (await player.Do("battleReportMgr/req_getModeReportSummaryList", ("mode", "castle"))).GetSubJsonTreeList("reports")[0];
}
