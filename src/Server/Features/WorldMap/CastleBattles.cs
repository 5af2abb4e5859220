/*
 * Lets a player fight the battle at the end of his march himself, and shows teams beforehand.
 * Begin checks the march, has Siege.Meet find the defenders and opens the contest under the
 * march's uid. That uid comes back as the opponent in Settle, which applies the wounds and leaves
 * the outcome to Siege.End; Abandon does the same with a defeat. Compare and ShowTeams start no
 * fight, and both rely on Seen to decide which marches a player may look at.
 */
namespace Dravo.Server.Features;

/// <summary>The battles that players fight themselves where a march has arrived.</summary>
internal sealed class CastleBattles() : BattleMode(Siege.Mode)
{
    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        // Today skips levels without a LandRow, and First throws on an empty result, so the sample
        // player's level must have one.
        Land land = Land.Today(World, player.Role.Nation, true, "spirit", player.Int("level"), player.Int("level")).First();
        JsonTree items = new JsonTree();
        foreach ((string id, int count) in Bag.Pairs(land.Treasures)) items[id] = count;
        // The list of battles is empty and the time lies three hours back, so the report looks
        // like one from earlier in the day.
        BattleReport cave = new BattleReport(World, player.Uid, "", true, []) { Time = player.Now.AddHours(-3) };
        SiegeReport.Describe(cave, 0, "s_report_cave_won", [land.Name, $"{land.Level}"], Trees.Of(("items", items)));
        player.Call!.Write(cave.For(player.Uid, Siege.Mode).Store);
        // A player alone in his nation has nobody to rob and keeps just the cave report.
        if (World.Roles.In(player.Role.Nation).FirstOrDefault(role => role.Uid != player.Uid) is not { } robbed) return;
        BattleReport raid = new BattleReport(World, player.Uid, robbed.Uid, true, []) { Time = player.Now.AddHours(-9) };
        SiegeReport.Describe(raid, 0, "s_report_castle_won", [robbed.Name], Trees.Of(("resource", Trees.Of(("wood", 820), ("crystal", 310)))));
        player.Call!.Write(raid.For(player.Uid, Siege.Mode).Store);
    }

    [Endpoint("/castle/attackStart", BeginsFight = true)]
    private void Begin(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        string uid = call.Body.GetString("relation_uid");
        // The march must be his own, have arrived and belong to no rally. Its existence is checked
        // first, because the other two conditions read from it.
        bool isThere = Marches.Find(player, uid) is not null && Marches.StateOf(player, uid) == ATTACK_STATE.ARRIVE && new MarchWriter(player, uid).Rally.Length == 0;
        // The battle that he has just left may have been this one.
        if (!isThere && uid.Length > 0 && call.Left == uid)
        {
            // Leaving a fight settles it as a defeat, which may have ended this very march. The
            // client then gets an answer instead of a refusal.
            call.Reply["gone"] = "s_march_ran_away";
            return;
        }
        Refusal.Unless(isThere, "s_march_not_there");
        Party party = new Party(call, player, uid);
        // Without defenders there is nothing to open; Meet has the reply in hand for whatever the
        // player should be told.
        if (Siege.Meet(call, party, call.Reply) is not { } defenders) return;
        JsonTree own = party.Side();
        call.Reply["a_player"] = own;
        call.Reply["b_player"] = defenders;
        call.Reply["is_need_record"] = true;
        // Settle finds the march again by the uid given here, so it must be the march's and not
        // that of the target.
        call.Reply["report_uid"] = call.Open(Siege.Mode, uid, own, defenders, new()
        {
            SceneName = CastleScene.Of(call.Tables, party.Target.Type),
            MaxBattleTime = call.Tables.Misc.CastleMaxBattleTime,
            NeedRecord = true,
            MostBattles = SeriesLength.Most(own, defenders),
        });
    }

    public override void Settle(PlayerCall call, ContestEnd end)
    {
        // The march may be gone by the time the result arrives; then neither wounds nor outcome
        // are applied.
        if (Marches.Find(call.Player, end.Opponent) is null)
        {
            call.Reply["repeat_request"] = true;
            return;
        }
        Party party = new Party(call, call.Player, end.Opponent);
        // Wounds come before Siege.End, so that it gets the party as the fight has left it.
        party.Hurt(end.States);
        Siege.End(call, party, end.HasWon, end.Battles, end.Damage, call.Reply);
    }

    /// <summary>Whoever runs away from a fight has lost it; else he could try until he wins.</summary>
    public override void Abandon(PlayerCall call, ContestEnd end) => Settle(call, end with { HasWon = false });

    /// <summary>Both sides before the fight.</summary>
    [Endpoint("castle/getTeamContrast")]
    private void Compare(PlayerCall call)
    {
        Party party = Seen(call, call.Body.GetString("uid"), isPaid: false);
        // A target without defenders still gets its "b_player", as an empty side with no name.
        JsonTree defenders = party.Target.Defenders(call, party) ?? new JsonTree();
        foreach ((string name, JsonTree side) in ((string, JsonTree)[])[("a_player", party.Side()), ("b_player", defenders)])
        {
            side["actor_info"] = Trees.Of(("name", side.GetString("name")));
            call.Reply[name] = side;
        }
    }

    /// <summary>Who marches there. Looking at others costs diamonds.</summary>
    [Endpoint("castle/getRelationTeam")]
    private void ShowTeams(PlayerCall call)
    {
        Party party = Seen(call, call.Body.GetString("relation_uid"), isPaid: true);
        // Paying comes after Seen, so a refused look costs nothing. Only his own march is free; a
        // rally led by somebody else costs, too.
        if (party.Leader != call.Player) call.Player.Pay("diamond", call.Tables.Misc.SeeCastleTeamCost);
        call.Reply["pk_data"] = party.Side();
    }

    [Endpoint("/castle/endOneBattle", EndsFight = true)]
    private void End(PlayerCall call)
    {
        if (call.Reports(Siege.Mode, call.Body.GetString("relation_uid"), call.Body.GetString("report_uid"))) call.EndBattle();
    }

    /// <summary>A march that the player may look at: his own, a rally of his guild or, for diamonds, one against him.</summary>
    private static Party Seen(PlayerCall call, string uid, bool isPaid)
    {
        if (Marches.Find(call.Player, uid) is not null) return new Party(call, call.Player, uid);
        // Raids against the player are searched first; if none has this uid, leader stays null and
        // the rallies are asked below.
        string? leader = Raids.Coming(call, call.Player).Find(one => one.March == uid).Owner?.Uid;
        // A raid against him is refused here when the caller does not charge for the look, with
        // the same words as for a march that does not exist.
        Refusal.When(leader is not null && !isPaid, "s_march_not_there");
        leader ??= Rallies.LeaderOf(call, uid);
        // Dots part the steps of a path in a player's record, so a uid with a dot is not looked up
        // in somebody else's.
        PlayerWriter? other = leader is null || uid.Contains('.') ? null : call.Other(leader);
        return other is not null && Marches.Find(other, uid) is not null ? new Party(call, other, uid) : throw new Refusal("s_march_not_there");
    }
}
