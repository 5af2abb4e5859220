/*
 * Lets teams and rallies raid the castle of another player of their nation and settles the loot.
 * ForRally holds the rules for setting out, and ForTeam merely passes on to it. When the party
 * arrives, Siege.Meet asks Defenders, and after the battles Siege.End calls Win or Lose. Each step
 * looks the owner up anew, so a castle whose owner has changed nation meanwhile counts as gone.
 * SetOut raises a raid warning under the march's Uid, and TurnHome hands in the same Uid to end
 * it.
 */
namespace Dravo.Server.Features;

/// <summary>Somebody's castle: whoever beats its guards takes a part of its stores home, and now and then a guest.</summary>
internal sealed class CastleTarget : Target
{
    /// <summary>
    /// Invite goes on only when a throw below 5 gives 0, so about one win in five gets as far as
    /// choosing a guard.
    /// </summary>
    private const int ChanceOfGuest = 5;

    private static readonly string[] s_resources = ["wood", "water", "crystal"];

    public override CASTLE_TYPE Type => CASTLE_TYPE.PLAYER;

    public static Destination Of(GameWorld world, Role role) => new(role.Uid, CASTLE_TYPE.PLAYER, role.Name, role.Level, Land.PlaceOfCastle(world, role.Uid), HeadId: role.HeadId);

    public override Destination? ForTeam(PlayerCall call, string uid, JsonTree team) => ForRally(call, uid);

    public override Destination? ForRally(PlayerCall call, string uid)
    {
        if (World.Roles.Find(uid) is null) return null;
        PlayerWriter player = call.Player;
        Refusal.When(uid == player.Uid, "s_error_input");
        PlayerWriter owner = call.Other(uid);
        // An owner from another nation, or one whose map isn't open yet, gets the same text as a
        // place that nobody knows.
        Refusal.When(owner.Role.Nation != player.Role.Nation || !owner.IsFeatureOpen(WorldMap.Feature), "s_player_gone");
        (int above, int most) = (owner.Int("level") - player.Int("level"), call.Tables.Misc.ResourceMaxLevelDiff);
        // Both limits let the exact difference pass. With most = 8 and a player of level 20,
        // castles of level 12 to 28 are open; 29 is too strong and 11 too weak.
        Refusal.When(above > most, "s_land_too_strong");
        Refusal.When(-above > most, "s_land_too_weak");
        Refusal.When(Castles.IsSafe(owner), "s_error_castle_in_protect");
        return Of(World, owner.Role);
    }

    public override void SetOut(MarchWriter march)
    {
        Castles.FoldUmbrella(march.Owner);
        // A march that belongs to a rally raises no warning here. The owner's Call must be set by
        // now, or this throws.
        if (march.Rally.Length == 0) Raids.Warn(march.Owner.Call!, march.Owner, march.Uid);
    }

    /// <summary>
    /// Protection is asked for again because it may have begun while the party was on its way; null
    /// makes Siege.Meet send the party home.
    /// </summary>
    public override JsonTree? Defenders(WorldCall call, Party party) => Owner(call, party) is { } owner && !Castles.IsSafe(owner) ? Castles.Defenders(World, owner) : null;

    /// <summary>
    /// Protection is left out here, so one that begins during the fight doesn't take a victory
    /// away.
    /// </summary>
    public override bool IsGone(WorldCall call, Party party) => Owner(call, party) is null;

    public override string Win(SiegeEnd end)
    {
        // Owner can't be null here as long as Siege.End calls this, for its InVain has just asked
        // IsGone.
        PlayerWriter owner = Owner(end.Call, end.Party)!, leader = end.Party.Leader;
        JsonTree loot = Rob(owner);
        // The reply shows just what Share gives back, while the loot board and the owner's report
        // go by the whole loot: 300 wood and 200 water raise the board's sum by 500.
        JsonTree share = end.Party.Share(loot);
        foreach ((string resource, object? count) in share) end.Reply[resource] = count;
        if (share.Count > 0) end.Reply["items"] = share;
        if (end.Party.IsPerson(leader)) leader.SetScore(Siege.LootBoard, leader.Add($"{PlayerWriter.Hidden}.loot", s_resources.Sum(resource => loot.GetInt(resource))));
        leader.Did("world_map.raid");
        JsonTree? guest = Invite(end.Call, leader, owner);
        if (guest is not null) end.Reply["captive_hero"] = Trees.Of(("captive", guest));
        Castles.Recover(owner, isRobbed: loot.Count > 0);
        if (loot.Count > 0) VillageVoices.Remember(end.Call, owner.Uid, leader.Uid, "raided");
        // This may be null; SiegeReport.Describe passes over whatever isn't a filled tree.
        end.Gains["captive_hero"] = guest;
        bool isBare = loot.Count == 0 && guest is null; // somebody else has been there a moment before
        Tell(end, owner, true, isBare ? "s_report_robbed_bare" : "s_report_robbed", Trees.Of(("resource", loot), ("captive_hero", guest)));
        return isBare ? "s_report_castle_bare" : "s_report_castle_won";
    }

    public override string Lose(SiegeEnd end)
    {
        // A lost fight isn't checked with IsGone, so the owner may have left the nation. Then
        // nobody is told, and the leader's report names no enemy.
        if (Owner(end.Call, end.Party) is { } owner) Tell(end, owner, false, "s_report_defended");
        return "s_report_castle_lost";
    }

    public override void TurnHome(WorldCall call, MarchWriter march) => Raids.Pass(call, march.Record.TUid, march.Uid);

    /// <summary>Whose castle it is; null when he has left the nation.</summary>
    private PlayerWriter? Owner(WorldCall call, Party party) => World.Roles.Find(party.TargetUid)?.Nation == party.Leader.Role.Nation ? call.Other(party.TargetUid) : null;

    private static JsonTree Rob(PlayerWriter owner)
    {
        JsonTree loot = new JsonTree();
        foreach (string resource in s_resources)
        {
            if (Castles.Loot(owner, resource) is not (> 0 and var count)) continue;
            // Loot counts for the party in any case, but it is taken from the stores only of
            // owners whom FindPerson knows.
            if (owner.World.Roles.FindPerson(owner.Uid) is not null) owner.Add(resource, -count);
            loot[resource] = count;
        }
        return loot;
    }

    /// <summary>Now and then one of the guards comes along, if there is a free bed. Nobody's Host ever does.</summary>
    private JsonTree? Invite(WorldCall call, PlayerWriter host, PlayerWriter owner)
    {
        if (World.Dice.Below(ChanceOfGuest) > 0) return null;
        // Those who may come are the heroes of the first formation whom the owner really has,
        // whose row has a FragmentId, and who aren't listed in his prison.captive yet.
        List<string> guards = Castles.Defenders(World, owner).GetSubJsonTree("formation.0.heroes")!.Keys.Select(PlayerCard.OwnUid)
            .Where(hero => owner.Has($"hero.{hero}") && call.Tables.Row<ObjectRow>(owner.Text($"hero.{hero}.id"))?.FragmentId.Length > 0 && !owner.Has($"prison.captive.{hero}")).ToList();
        // The count is tested first, so the dice are never asked for a number below 0. One guard
        // is drawn, and if Capture refuses him no other is tried.
        if (guards.Count == 0 || guards[World.Dice.Below(guards.Count)] is var guest && !PotatoTower.Capture(call, host, owner, guest)) return null;
        JsonTree captive = host.Tree($"prison.my_captive.{guest}.hero")!.CopyTrees();
        captive["actor_name"] = owner.Role.Name;
        return captive;
    }

    /// <summary>The owner reads of it as well.</summary>
    private static void Tell(SiegeEnd end, PlayerWriter owner, bool hasWon, string text, JsonTree? gains = null)
    {
        // Siege.End sends the leader's report after Win or Lose, and takes the enemy from here.
        end.Enemy = owner.Uid;
        SiegeReport.Send(end.Call, new BattleReport(end.Call.World, end.Party.Leader.Uid, owner.Uid, hasWon, end.Battles), end.Battles.Count, text, [end.Party.Leader.Role.Name], [owner], gains);
    }
}
