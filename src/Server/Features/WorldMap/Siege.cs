using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>Who defends a target, and what it brings to beat them: for players who fight themselves and for neighbours alike.</summary>
internal static class Siege
{
    public const string Mode = "castle";

    /// <summary>What castles have taken from others, all in all.</summary>
    public const string LootBoard = "castle_loot";

    private const string Gone = "gone";
    private const string TooLate = "s_march_too_late";

    private const int ChanceOfGuest = 5;

    private static readonly TimeSpan s_longestMatch = TimeSpan.FromMinutes(5);

    private static readonly string[] s_resources = ["wood", "water", "crystal"];

    /// <summary>Begins a fight with those who are there now. Null when nothing is to be had there any more.</summary>
    public static JsonTree? Meet(WorldCall call, Party party)
    {
        _ = new MarchWriter(party.Leader, party.Uid) { Rival = Rival(call, party), FightDay = call.World.Clock.Day };
        party.StayForFight();
        return Defenders(call, party);
    }

    /// <summary>A neighbour's march has arrived, and its teams fight without anybody at the screen.</summary>
    /// <param name="kind">Of the work that carries this out, with "fight" and "fought" for its two parts.</param>
    public static void FightAside(WorldCall call, PlayerWriter leader, string march, string kind, JsonTree what)
    {
        if (Marches.Find(leader, march) is null || Marches.StateOf(leader, march) != ATTACK_STATE.ARRIVE) return;
        Party party = new Party(call, leader, march);
        if (Meet(call, party) is not { } defenders)
        {
            party.GoHome(call.Now);
            return;
        }
        call.World.Matches.Begin($"{kind} {march}", party.Side(), defenders, false, $"{kind}.fought", what);
        // A server that ends meanwhile forgets the match. If they still stand there then, they begin anew.
        call.World.Due.Add(call, call.Now + s_longestMatch, $"{kind}.fight", what);
    }

    /// <summary>Whom a fight would be against. Null when nothing is to be had there any more.</summary>
    public static JsonTree? Defenders(WorldCall call, Party party)
    {
        GameWorld world = call.World;
        var nation = party.Leader.Role.Nation;
        switch (party.Target)
        {
            case CASTLE_TYPE.PLAYER:
                return Owner(call, party) is { } owner && !Castles.IsSafe(owner) ? Castles.Defenders(world, owner) : null;
            case CASTLE_TYPE.UNION_MINE:
                return Mine.Find(world, nation, party.TargetUid) is { } mine && mine.Holder()?.Gid != Guild.GidOf(world, party.Leader.Uid) ? mine.Defenders() : null;
            case CASTLE_TYPE.UNION_BOSS:
                return GuildBosses.Find(call, party.Leader.Uid, party.TargetUid) is { IsDead: false } boss ? boss.Side() : null;
            default:
                return Land.Find(party.Leader, party.TargetUid) is { } land && !LandBook.IsEmpty(world, land) ? LandView.Defenders(world, land) : null;
        }
    }

    /// <summary>The march of another player that holds the place; "" for none.</summary>
    private static string Rival(WorldCall call, Party party)
    {
        var nation = party.Leader.Role.Nation;
        if (party.Target != CASTLE_TYPE.UNION_MINE) return Land.Find(party.Leader, party.TargetUid) is { IsCave: false } land ? LandBook.Holder(call.World, land)?.March ?? "" : "";
        return Mine.Find(call.World, nation, party.TargetUid)?.Holder() is var (gid, _, _, march) && gid != Guild.GidOf(call.World, party.Leader.Uid) ? march : "";
    }

    /// <summary>Whose castle it is; null when he has left the nation.</summary>
    private static PlayerWriter? Owner(WorldCall call, Party party) =>
        call.World.Roles.Find(party.TargetUid)?.Nation == party.Leader.Role.Nation ? call.Other(party.TargetUid) : null;

    /// <summary>The last battle is over: prizes, the next state of the march, and the reports.</summary>
    /// <param name="reply">Takes what the leader's client shows of it; with "gone" it tells why a won fight brings nothing.</param>
    public static void End(WorldCall call, Party party, bool hasWon, List<JsonTree> battles, int damage, JsonTree reply)
    {
        // Whoever was called away meanwhile, as from a guild that he has left, can't stay.
        var isThere = Marches.StateOf(party.Leader, party.Uid) == ATTACK_STATE.ARRIVE;
        // Whoever has taken the place during the fight isn't beaten together with those who stood there before.
        var isFree = Rival(call, party) is var rival && (rival.Length == 0 || rival == new MarchWriter(party.Leader, party.Uid).Rival);
        if (hasWon && !(isThere && isFree)) reply[Gone] = isThere ? "s_march_overtaken" : "s_march_not_there";
        hasWon &= isThere && isFree;
        switch (party.Target)
        {
            case CASTLE_TYPE.PLAYER: EndRaid(call, party, hasWon, battles, reply); break;
            case CASTLE_TYPE.UNION_MINE: EndMine(call, party, hasWon, battles, reply); break;
            case CASTLE_TYPE.UNION_BOSS: EndGuildBoss(call, party, hasWon, battles, damage, reply); break;
            default:
                // The place may have gone after his team was called away.
                if (Land.Find(party.Leader, party.TargetUid) is not { } land) LeaveNothing(call, party, reply);
                else if (land.IsCave) EndCave(call, party, land, hasWon, battles, reply);
                else EndField(call, party, land, hasWon, battles, reply);
                break;
        }
    }

    /// <summary>The target itself is gone, so there is nothing to report on.</summary>
    private static void LeaveNothing(WorldCall call, Party party, JsonTree reply)
    {
        reply[Gone] = TooLate;
        party.GoHome(call.Now);
    }

    private static void EndCave(WorldCall call, Party party, Land land, bool hasWon, List<JsonTree> battles, JsonTree reply)
    {
        PlayerWriter player = party.Leader;
        player.Remove($"{Marches.Root}.{party.Uid}");
        JsonTree items = new JsonTree();
        var isTooLate = hasWon && LandBook.IsEmpty(call.World, land);
        if (isTooLate)
        {
            reply[Gone] = TooLate;
            WorldMap.ReturnCave(player);
        }
        else if (hasWon)
        {
            LandBook.Clear(call, land);
            player.GiveItems(land.Treasures);
            foreach (var (id, count) in Bag.Pairs(land.Treasures)) items[id] = count;
            reply["items"] = items;
            player.Did("world_map.cave", of: land.Kind);
        }
        Report(call, party, "", hasWon, battles, isTooLate ? TooLate : hasWon ? "s_report_cave_won" : "s_report_cave_lost", [land.Name, $"{land.Level}"], ("items", items));
    }

    private static void EndField(WorldCall call, Party party, Land land, bool hasWon, List<JsonTree> battles, JsonTree reply)
    {
        var holder = LandBook.Holder(call.World, land);
        var isTooLate = hasWon && LandBook.IsEmpty(call.World, land); // whoever gathered there has finished meanwhile
        var hasTaken = hasWon && !isTooLate;
        if (isTooLate) reply[Gone] = TooLate;
        if (hasTaken)
        {
            if (holder is { March.Length: > 0 } other)
            {
                LandBook.Leave(call, land, other.March);
                Expel(call, other.Uid, other.March, party, battles, "s_report_field_taken", [land.Name, $"{land.Level}", party.Leader.Role.Name]);
            }
            DateTime end = call.Now + land.Gathering;
            JsonTree load = Trees.Of((land.Kind, land.Yield));
            party.Guard(end, load);
            LandBook.Hold(call, land, party.Leader.Uid, party.Uid, end);
            party.Leader.Did("world_map.field", of: land.Kind);
        }
        else party.GoHome(call.Now);
        Report(call, party, holder?.Uid ?? "", hasWon, battles, isTooLate ? TooLate : hasWon ? "s_report_field_won" : holder is null ? "s_report_field_guarded" : "s_report_field_lost", [land.Name, $"{land.Level}"],
            ("resource", hasTaken ? Trees.Of((land.Kind, land.Yield)) : null));
    }

    private static void EndMine(WorldCall call, Party party, bool hasWon, List<JsonTree> battles, JsonTree reply)
    {
        Mine mine = Mine.Find(call.World, party.Leader.Role.Nation, party.TargetUid)!;
        // What began yesterday takes none of the new day's trips.
        if (new MarchWriter(party.Leader, party.Uid).FightDay == call.World.Clock.Day)
            foreach (PlayerWriter owner in party.Owners.Where(static owner => !owner.Role.IsNeighbour)) owner.AddToday(Mine.Trips);
        var isTooLate = hasWon && mine.Holder()?.Gid == Guild.GidOf(call.World, party.Leader.Uid); // friends were quicker
        if (isTooLate) reply[Gone] = "s_march_overtaken";
        if (hasWon && !isTooLate)
        {
            if (mine.Holder() is (_, _, { Length: > 0 } leader, var march))
                Expel(call, leader, march, party, battles, "s_report_mine_taken", [Guild.Of(call.World, party.Leader.Uid)?.Name ?? party.Leader.Role.Name]);
            DateTime end = call.Now + mine.Hold;
            mine.Take(call, Guild.GidOf(call.World, party.Leader.Uid), end, party.Leader.Uid, party.Uid);
            party.Guard(end, Trees.Of(("union_score", mine.Sugar)));
            foreach (PlayerWriter owner in party.Owners) owner.Did("world_map.mine");
        }
        else party.GoHome(call.Now);
        var hasTaken = hasWon && !isTooLate;
        Report(call, party, "", hasWon, battles, isTooLate ? "s_march_overtaken" : hasWon ? "s_report_mine_won" : "s_report_mine_lost", [], ("resource", hasTaken ? Trees.Of(("union_score", mine.Sugar)) : null),
            ("rally_resource", hasTaken ? Trees.Of(("partner_resources", party.PartnerLoads())) : null));
    }

    private static void EndGuildBoss(WorldCall call, Party party, bool hasWon, List<JsonTree> battles, int damage, JsonTree reply)
    {
        (int Coins, int Sugar) earned = default;
        JsonTree partners = new JsonTree();
        if (GuildBosses.FindFought(call, Guild.Find(call.World, new MarchWriter(party.Leader, party.Uid).FightsFor), party.TargetUid) is { } boss)
        {
            var counted = boss.Hit(party.Leader.Uid, damage, call.Now, [.. party.Owners.Where(owner => owner != party.Leader && !owner.Role.IsNeighbour).Select(static owner => owner.Uid)]);
            foreach (PlayerWriter owner in party.Owners)
            {
                var share = GuildBosses.EndRally(owner, boss, damage);
                if (owner == party.Leader) earned = share;
                else partners[owner.Uid] = Trees.Of(("name", owner.Role.Name), ("union_score", share.Sugar));
            }
            BossFights.Tell(reply, party.Leader, boss, counted, earned.Coins, ("union_score", earned.Sugar));
            GuildBosses.HandOut(call, boss);
        }
        else reply[Gone] = "s_boss_dead";
        party.GoHome(call.Now);
        Report(call, party, "", hasWon, battles, "s_report_guild_boss", [party.Record.TName], ("resource", earned.Sugar > 0 ? Trees.Of(("union_score", earned.Sugar)) : null),
            ("rally_resource", Trees.Of(("partner_resources", partners))));
    }

    private static void EndRaid(WorldCall call, Party party, bool hasWon, List<JsonTree> battles, JsonTree reply)
    {
        if (Owner(call, party) is not { } owner)
        {
            LeaveNothing(call, party, reply);
            return;
        }
        JsonTree loot = new JsonTree();
        JsonTree? guest = null;
        if (hasWon)
        {
            foreach (var resource in s_resources)
            {
                var count = Castles.Loot(owner, resource);
                if (count <= 0) continue;
                if (!owner.Role.IsNeighbour) owner.Add(resource, -count);
                loot[resource] = count;
                reply[resource] = count;
            }
            if (loot.Count > 0) reply["items"] = loot.CopyTrees();
            party.Share(loot);
            if (!party.Leader.Role.IsNeighbour) call.SetScore(LootBoard, party.Leader.Uid, party.Leader.Add($"{PlayerWriter.Hidden}.loot", s_resources.Sum(resource => loot.GetInt(resource))));
            party.Leader.Did("world_map.raid");
            guest = Invite(call, party.Leader, owner);
            if (guest is not null) reply["captive_hero"] = Trees.Of(("captive", guest));
            Castles.Recover(owner, isRobbed: loot.Count > 0);
            VillageVoices.Remember(call, owner.Uid, party.Leader.Uid, "raided");
        }
        party.GoHome(call.Now);
        var isBare = loot.Count == 0 && guest is null; // somebody else has been there a moment before
        Report(call, party, owner.Uid, hasWon, battles, !hasWon ? "s_report_castle_lost" : isBare ? "s_report_castle_bare" : "s_report_castle_won", [owner.Role.Name], ("resource", loot), ("captive_hero", guest),
            ("rally_resource", hasWon ? Trees.Of(("partner_resources", party.PartnerLoads())) : null));
        BattleReport theirs = new BattleReport(call.World, party.Leader.Uid, owner.Uid, hasWon, battles);
        Describe(theirs, battles.Count, !hasWon ? "s_report_defended" : isBare ? "s_report_robbed_bare" : "s_report_robbed", [party.Leader.Role.Name], ("resource", loot), ("captive_hero", guest));
        Hand(call, theirs, [owner]);
    }

    /// <summary>Now and then one of the guards comes along, if there is a free bed. Nobody's Host ever does.</summary>
    private static JsonTree? Invite(WorldCall call, PlayerWriter host, PlayerWriter owner)
    {
        if (call.World.Dice.Below(ChanceOfGuest) > 0) return null;
        List<string> guards = Castles.Defenders(call.World, owner).GetSubJsonTree("formation.0.heroes")!.Keys.Select(PlayerCard.OwnUid)
            .Where(hero => owner.Has($"hero.{hero}") && call.Tables.Row<ObjectRow>(owner.Text($"hero.{hero}.id"))?.FragmentId.Length > 0 && !owner.Has($"prison.captive.{hero}")).ToList();
        if (guards.Count == 0 || guards[call.World.Dice.Below(guards.Count)] is var guest && !PotatoTower.Capture(call, host, owner, guest)) return null;
        JsonTree captive = host.Tree($"prison.my_captive.{guest}.hero")!.CopyTrees();
        captive["actor_name"] = owner.Role.Name;
        return captive;
    }

    /// <summary>Sends home who gathers there, with what he has by now, and tells him who has come.</summary>
    private static void Expel(WorldCall call, string uid, string march, Party winners, List<JsonTree> battles, string text, List<string> words)
    {
        if (!call.World.Roles.Has(uid)) return;
        PlayerWriter leader = call.Other(uid);
        if (Marches.Find(leader, march) is null || Marches.StateOf(leader, march) != ATTACK_STATE.GUARD) return;
        Party party = new Party(call, leader, march);
        party.LeaveField();
        party.GoHome(call.Now);
        BattleReport report = new BattleReport(call.World, winners.Leader.Uid, uid, true, battles);
        Describe(report, battles.Count, text, words);
        Hand(call, report, party.Owners);
    }

    /// <summary>One report for everybody who was there.</summary>
    private static void Report(WorldCall call, Party party, string enemy, bool hasWon, List<JsonTree> battles, string text, List<string> words, params ReadOnlySpan<(string Key, JsonTree? Value)> gains)
    {
        BattleReport report = new BattleReport(call.World, party.Leader.Uid, enemy, hasWon, battles);
        Describe(report, battles.Count, text, words, gains);
        Hand(call, report, party.Owners);
    }

    /// <summary>Whoever plays at that moment hears of it at once.</summary>
    private static void Hand(WorldCall call, BattleReport report, IEnumerable<PlayerWriter> readers)
    {
        foreach (PlayerWriter reader in readers)
        {
            report.For(reader.Uid, Mode);
            if (!reader.Role.IsNeighbour && reader.Has("castle")) reader.Set("castle.report_time", call.Now);
        }
        report.Keep(call);
    }

    /// <summary>Everybody who was there reads the same report, so the leader's share has his name as soon as it isn't the only one.</summary>
    private static void NameShares(JsonTree side)
    {
        if (side.GetSubJsonTree("resource") is not { } own || side.GetSubJsonTree("rally_resource.partner_resources") is not { Count: > 0 } partners) return;
        own["name"] = side.GetString("name");
        JsonTree shares = Trees.Of((side.GetString("uid"), own));
        shares.Merge(partners);
        side.Remove("resource");
        side["rally_resource"] = Trees.Of(("partner_resources", shares));
    }

    public static void Describe(BattleReport report, int battles, string text, List<string> words, params ReadOnlySpan<(string Key, JsonTree? Value)> gains)
    {
        JsonTree side = (JsonTree)report.Summary["a_player"]!;
        side["desc"] = text;
        side["ps_list"] = words;
        foreach (var (key, value) in gains)
        {
            if (value is not { Count: > 0 }) continue;
            if (key == "captive_hero") report.Summary[key] = value.CopyTrees();
            else side[key] = value.CopyTrees();
        }
        NameShares(side);
        JsonTree numbers = new JsonTree();
        for (var battle = 0; battle < battles; battle++) numbers[battle.ToString(CultureInfo.InvariantCulture)] = true;
        report.Summary["battles"] = numbers;
    }
}
