namespace Dravo.Server.Features;

/// <summary>The battles that players fight themselves where a march has arrived.</summary>
internal sealed class CastleBattles : Module
{
    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        Land land = Land.Today(World, player.Role.Nation, true, "spirit", player.Int("level"), player.Int("level")).First();
        JsonTree items = new JsonTree();
        foreach (var (id, count) in Bag.Pairs(land.Treasures)) items[id] = count;
        BattleReport cave = new BattleReport(World, player.Uid, "", true, []) { Time = player.Now.AddHours(-3) };
        Siege.Describe(cave, 0, "s_report_cave_won", [land.Name, $"{land.Level}"], ("items", items));
        World.Database.Run(cave.For(player.Uid, Siege.Mode).Store);
        if (World.Roles.In(player.Role.Nation).FirstOrDefault(role => role.Uid != player.Uid) is not { } robbed) return;
        BattleReport raid = new BattleReport(World, player.Uid, robbed.Uid, true, []) { Time = player.Now.AddHours(-9) };
        Siege.Describe(raid, 0, "s_report_castle_won", [robbed.Name], ("resource", Trees.Of(("wood", 820), ("crystal", 310))));
        World.Database.Run(raid.For(player.Uid, Siege.Mode).Store);
    }

    [Endpoint("/castle/attackStart")]
    private void Begin(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        var uid = call.Body.GetString("relation_uid");
        Refusal.Unless(Marches.Find(player, uid) is not null && Marches.StateOf(player, uid) == ATTACK_STATE.ARRIVE && !player.Has($"{Marches.Root}.{uid}.rally"), "s_march_not_there");
        Party party = new Party(call, player, uid);
        if (player.Has($"{Marches.Root}.{uid}.fights"))
        {
            // Whoever runs away from a fight has lost it; else he could try until he wins.
            if (player.IsIn(Siege.Mode, uid)) player.Close();
            Siege.End(call, party, hasWon: false, [], player.Int($"{Marches.Root}.{uid}.damage"), new JsonTree());
            call.Reply["gone"] = "s_march_ran_away";
            return;
        }
        if (Siege.Defenders(call, party) is not { } defenders)
        {
            party.GoHome(call.Now);
            call.Reply["gone"] = "s_march_too_late";
            return;
        }
        player.Set($"{Marches.Root}.{uid}.fights", true);
        call.Reply["a_player"] = party.Side();
        call.Reply["b_player"] = defenders;
        call.Reply["is_need_record"] = true;
        call.Reply["report_uid"] = player.Open(Siege.Mode, uid);
    }

    /// <summary>Both sides before the fight.</summary>
    [Endpoint("castle/getTeamContrast")]
    private void Compare(PlayerCall call)
    {
        Party party = Seen(call, call.Body.GetString("uid"));
        foreach (var (name, side) in ((string, JsonTree)[])[("a_player", party.Side()), ("b_player", Siege.Defenders(call, party) ?? new JsonTree())])
        {
            side["actor_info"] = Trees.Of(("name", side.GetString("name")));
            call.Reply[name] = side;
        }
    }

    /// <summary>Who marches there. Looking at others costs diamonds.</summary>
    [Endpoint("castle/getRelationTeam")]
    private void ShowTeams(PlayerCall call)
    {
        Party party = Seen(call, call.Body.GetString("relation_uid"));
        if (party.Leader != call.Player) call.Player.Pay("diamond", call.Tables.Misc.SeeCastleTeamCost);
        call.Reply["pk_data"] = party.Side();
    }

    [Endpoint("/castle/endOneBattle")]
    private void End(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        var uid = call.Body.GetString("relation_uid");
        if (!player.IsIn(Siege.Mode, uid, call.Body.GetString("report_uid")) || Marches.Find(player, uid) is null)
        {
            call.Reply["repeat_request"] = true;
            return;
        }
        var hasWon = call.Body.GetString("result") == "success";
        JsonTree record = call.Body.GetRecord("playback_seq");
        player.AddBattle(hasWon, record.Count > 0 ? record : null);
        Party party = new Party(call, player, uid);
        party.Hurt(call.Body.GetTree("hero_state"));
        var damage = player.Add($"{Marches.Root}.{uid}.damage", Math.Max(0, call.Body.GetInt("hp_dmg")));
        if (call.Body.GetBool("all_over")) Siege.End(call, party, hasWon, player.Close(), damage, call.Reply);
    }

    /// <summary>A march that the player may look at: his own, one against him, or a rally of his guild.</summary>
    private static Party Seen(PlayerCall call, string uid)
    {
        if (Marches.Find(call.Player, uid) is not null) return new Party(call, call.Player, uid);
        var leader = call.Player.Text($"{Raids.Incoming}.{uid}") is { Length: > 0 } attacker ? attacker : Rallies.LeaderOf(call, uid);
        PlayerWriter? other = leader is null || uid.Contains('.') ? null : call.Other(leader);
        return other is not null && Marches.Find(other, uid) is not null ? new Party(call, other, uid) : throw new Refusal("s_march_not_there");
    }
}
