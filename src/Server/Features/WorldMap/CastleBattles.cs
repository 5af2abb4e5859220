using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>What happens where a march has arrived: the battles, what they cost, and what they bring.</summary>
internal sealed class CastleBattles : Module
{
    private const string Mode = "castle";

    private static readonly string[] s_resources = ["wood", "water", "crystal"];

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        Land land = Land.Today(World, player.Role.Nation, true, "spirit", player.Int("level"), player.Int("level")).First();
        Role? robbed = World.Roles.In(player.Role.Nation).FirstOrDefault(role => role.Uid != player.Uid);
        BattleReport cave = new BattleReport(World, player.Uid, "", true, []) { Time = player.Now.AddHours(-3) };
        Describe(cave, "s_report_cave_won", [land.Name, $"{land.Level}"]);
        cave.Summary["a_player"] = Trees.Of(("desc", "s_report_cave_won"), ("ps_list", new List<string> { land.Name, $"{land.Level}" }), ("items", ItemsOf(land)));
        World.Database.Run(cave.For(player.Uid, Mode).Store);
        if (robbed is null) return;
        BattleReport raid = new BattleReport(World, player.Uid, robbed.Uid, true, []) { Time = player.Now.AddHours(-9) };
        Describe(raid, "s_report_castle_won", [robbed.Name]);
        ((JsonTree)raid.Summary["a_player"]!)["resource"] = Trees.Of(("wood", 820), ("crystal", 310));
        World.Database.Run(raid.For(player.Uid, Mode).Store);
    }

    [Endpoint("/castle/attackStart")]
    private void Begin(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        var uid = call.Body.GetString("relation_uid");
        JsonTree march = Marches.Find(player, uid) ?? throw new Refusal("s_march_not_there");
        Refusal.Unless(Marches.StateOf(player, uid) == ATTACK_STATE.ARRIVE, "s_march_not_there");
        JsonTree? defenders = DefendersOf(call, march);
        if (defenders is null)
        {
            // Nothing is left to fight for.
            Marches.GoHome(player, uid, call.Now);
            call.Reply["gone"] = true;
            return;
        }
        call.Reply["a_player"] = Attackers(player, march);
        call.Reply["b_player"] = defenders;
        call.Reply["is_need_record"] = true;
        call.Reply["report_uid"] = player.Open(Mode, uid);
    }

    /// <summary>Both sides before the fight.</summary>
    [Endpoint("castle/getTeamContrast")]
    private void Compare(PlayerCall call)
    {
        JsonTree march = Marches.Find(call.Player, call.Body.GetString("uid")) ?? throw new Refusal("s_march_not_there");
        foreach (var (side, player) in ((string, JsonTree)[])[("a_player", Attackers(call.Player, march)), ("b_player", DefendersOf(call, march) ?? new JsonTree())])
        {
            player["actor_info"] = Trees.Of(("name", player.GetString("name")));
            call.Reply[side] = player;
        }
    }

    [Endpoint("/castle/endOneBattle")]
    private void End(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        var uid = call.Body.GetString("relation_uid");
        if (!player.IsIn(Mode, uid, call.Body.GetString("report_uid")) || Marches.Find(player, uid) is not { } march)
        {
            call.Reply["repeat_request"] = true;
            return;
        }
        var hasWon = call.Body.GetString("result") == "success";
        JsonTree record = call.Body.GetRecord("playback_seq");
        player.AddBattle(hasWon, record.Count > 0 ? record : null);
        if (march.GetInt("t_castle_type") != (int)CASTLE_TYPE.CAVE_MONSTER) Hurt(player, march, call.Body.GetTree("hero_state"));
        if (!call.Body.GetBool("all_over")) return;
        List<JsonTree> battles = player.Close();
        if (march.GetInt("t_castle_type") == (int)CASTLE_TYPE.PLAYER) EndRaid(call, march, uid, hasWon, battles);
        // The place may have gone during the last battle.
        else if (Land.Find(World, player.Role.Nation, march.GetString("t_uid")) is not { } land) Marches.GoHome(player, uid, call.Now);
        else if (land.IsCave) EndCave(call, land, uid, hasWon, battles);
        else EndField(call, land, uid, hasWon, battles);
        player.Set("castle.report_time", call.Now);
    }

    private void EndCave(PlayerCall call, Land land, string march, bool hasWon, List<JsonTree> battles)
    {
        PlayerWriter player = call.Player;
        player.Remove($"{Marches.Root}.{march}");
        BattleReport report = new BattleReport(World, player.Uid, "", hasWon, battles);
        // Somebody may have been quicker.
        if (hasWon && !LandBook.IsEmpty(World, land))
        {
            LandBook.Clear(call, land);
            player.GiveItems(land.Treasures);
            call.Reply["items"] = ItemsOf(land);
            player.Did("world_map.cave", of: land.Kind);
        }
        Describe(report, hasWon ? "s_report_cave_won" : "s_report_cave_lost", [land.Name, $"{land.Level}"]);
        if (call.Reply.ContainsKey("items")) ((JsonTree)report.Summary["a_player"]!)["items"] = ItemsOf(land);
        File(call, report, battles, player.Uid);
    }

    private void EndField(PlayerCall call, Land land, string march, bool hasWon, List<JsonTree> battles)
    {
        PlayerWriter player = call.Player;
        var holder = LandBook.Holder(World, land);
        BattleReport report = new BattleReport(World, player.Uid, holder?.Uid ?? "", hasWon, battles);
        Describe(report, hasWon ? "s_report_field_won" : "s_report_field_lost", [land.Name, $"{land.Level}"]);
        if (hasWon)
        {
            if (holder is { March.Length: > 0 } other) Expel(call, land, other.Uid, other.March);
            DateTime end = call.Now + land.Gathering;
            Marches.Guard(player, march, end, land.Kind, land.Yield);
            LandBook.Hold(call, land, player.Uid, march, end);
            ((JsonTree)report.Summary["a_player"]!)["resource"] = Trees.Of((land.Kind, land.Yield));
            player.Did("world_map.field", of: land.Kind);
        }
        else
        {
            Marches.GoHome(player, march, call.Now);
        }
        File(call, report, battles, player.Uid);
    }

    private void EndRaid(PlayerCall call, JsonTree march, string uid, bool hasWon, List<JsonTree> battles)
    {
        PlayerWriter player = call.Player;
        PlayerWriter owner = call.Other(march.GetString("t_uid"));
        JsonTree loot = new JsonTree();
        if (hasWon)
        {
            foreach (var resource in s_resources)
            {
                var count = Castles.Loot(owner, resource);
                if (count <= 0) continue;
                owner.Add(resource, -count);
                loot[resource] = count;
                call.Reply[resource] = count;
            }
            player.Set($"{Marches.Root}.{uid}.load", loot);
            call.Reply["items"] = loot.CopyTrees();
            player.Did("world_map.raid");
        }
        Marches.GoHome(player, uid, call.Now);
        BattleReport report = new BattleReport(World, player.Uid, owner.Uid, hasWon, battles);
        Describe(report, hasWon ? "s_report_castle_won" : "s_report_castle_lost", [owner.Role.Name]);
        if (loot.Count > 0) ((JsonTree)report.Summary["a_player"]!)["resource"] = loot.CopyTrees();
        File(call, report, battles, player.Uid);
        BattleReport theirs = new BattleReport(World, player.Uid, owner.Uid, hasWon, battles);
        Describe(theirs, hasWon ? "s_report_robbed" : "s_report_defended", [player.Role.Name]);
        if (loot.Count > 0) ((JsonTree)theirs.Summary["a_player"]!)["resource"] = loot.CopyTrees();
        File(call, theirs, battles, owner.Uid);
        if (!owner.Role.IsNeighbour && owner.Has("castle")) owner.Set("castle.report_time", call.Now);
    }

    /// <summary>Sends home who gathers there; he keeps what he has by now.</summary>
    private static void Expel(PlayerCall call, Land land, string holder, string march)
    {
        LandBook.Leave(call, land, march);
        PlayerWriter other = call.Other(holder);
        if (Marches.Find(other, march) is null || Marches.StateOf(other, march) != ATTACK_STATE.GUARD) return;
        Marches.LeaveField(other, march);
        Marches.GoHome(other, march, call.Now);
    }

    private static void Hurt(PlayerWriter player, JsonTree march, RequestBody states)
    {
        foreach (var hero in march.GetSubJsonTree("heroes")!.Keys)
            if (player.Has($"hero.{hero}") && states.Has(hero)) player.SetHealth(hero, states.GetTree(hero).GetFloat("hp_percent", 1));
    }

    private static JsonTree Attackers(PlayerWriter player, JsonTree march)
    {
        JsonTree heroes = new JsonTree();
        JsonTree states = new JsonTree();
        JsonTree health = HomeHeroes.States(player);
        var isHurt = march.GetInt("t_castle_type") != (int)CASTLE_TYPE.CAVE_MONSTER;
        foreach (var hero in march.GetSubJsonTree("heroes")!.Keys)
        {
            if (player.Tree($"hero.{hero}") is not { } record) continue;
            heroes[hero] = BattleHero.Of(record).CopyTrees();
            var share = isHurt ? health.GetFloat($"{hero}.hp_percent", 1) : 1;
            states[hero] = Trees.Of(("hp_percent", share), ("S", share >= 1 ? "I" : share > 0 ? "H" : "D"));
        }
        JsonTree info = Trees.Of(("uid", player.Uid), ("name", player.Role.Name), ("level", player.Int("level")), ("head_id", player.Role.HeadId), ("nobility", player.Int("arena.nobility")));
        JsonTree side = info.CopyTrees();
        side["formation"] = Trees.Of(("0", Trees.Of(("heroes", heroes), ("actor_info", info), ("t_cp", heroes.Values.OfType<JsonTree>().Sum(static hero => hero.GetInt("t_cp"))))));
        side["hero_state"] = states;
        return side;
    }

    /// <summary>Null when nothing is to be had there any more.</summary>
    private JsonTree? DefendersOf(PlayerCall call, JsonTree march)
    {
        var target = march.GetString("t_uid");
        if (march.GetInt("t_castle_type") == (int)CASTLE_TYPE.PLAYER)
        {
            PlayerWriter owner = call.Other(target);
            return owner.Time("town.protect_time", call.Now) > call.Now ? null : Castles.Defenders(World, owner);
        }
        return Land.Find(World, call.Role.Nation, target) is { } land && !LandBook.IsEmpty(World, land) ? LandView.Defenders(World, land) : null;
    }

    private static JsonTree ItemsOf(Land land)
    {
        JsonTree items = new JsonTree();
        foreach (var (id, count) in Bag.Pairs(land.Treasures)) items[id] = count;
        return items;
    }

    private static void Describe(BattleReport report, string text, List<string> words)
    {
        JsonTree side = (JsonTree)report.Summary["a_player"]!;
        side["desc"] = text;
        side["ps_list"] = words;
    }

    private static void File(WorldCall call, BattleReport report, List<JsonTree> battles, string reader)
    {
        JsonTree numbers = new JsonTree();
        for (var battle = 0; battle < battles.Count; battle++) numbers[battle.ToString(CultureInfo.InvariantCulture)] = true;
        report.Summary["battles"] = numbers;
        report.For(reader, Mode).Keep(call);
    }
}
