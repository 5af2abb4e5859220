namespace Dravo.Server.Features;

/// <summary>Marches that members of a guild go together. Neighbours join those of people, and call some of their own.</summary>
internal sealed class Rallies : Module
{
    private const int MostNeighbours = 3;

    /// <summary>Levels that a mine may lie above whoever calls his friends to it.</summary>
    private const int Courage = 5;

    /// <summary>How long a guild's neighbours rest between two rallies of their own.</summary>
    private static readonly TimeSpan s_rest = TimeSpan.FromHours(2);

    private static readonly TimeSpan s_neighboursWait = TimeSpan.FromMinutes(10);

    /// <summary>Work that is due may be done some moments late.</summary>
    private static readonly TimeSpan s_preparing = TimeSpan.FromSeconds(10);

    [Endpoint("/castle/createJijie")]
    private void Call(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        Guild guild = GuildOf(call);
        Refusal.When(WorldMap.IsQueueFull(player), "s_castle_work_queue_is_max");
        Refusal.When(Marches.Of(player).Any(static march => march.IsRally), "s_rally_have_one");
        List<int> minutes = call.Tables.Misc.UnionRallyTimeList;
        int choice = call.Body.GetInt("time_type");
        Refusal.Unless(choice >= 0 && choice < minutes.Count, "s_error_input");
        string target = call.Body.GetString("target_uid");
        Refusal.Unless(Marches.To(player, target) is null, "s_march_on_its_way");
        Destination place = Target.Find(World, sort => sort.ForRally(call, target));
        JsonTree teams = TeamsOf(call);
        Target.Of(World, place.Type).RequireTry(player);
        TimeSpan wait = TimeSpan.FromMinutes(minutes[choice]);
        string march = Marches.Gather(player, place, teams, wait);
        Tell(call, guild, player, march, wait);
        call.NoteInGuild(guild, "s_union_rally_success");
        Answer(call, player, march);
    }

    [Endpoint("/castle/JoinRally")]
    private void Join(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        GuildOf(call);
        string rally = call.Body.GetString("jijie_uid");
        // It may have been called off while he was choosing his teams.
        Refusal.Unless(LeaderOf(call, rally) is { } uid && uid != player.Uid, "s_cancel_rally_success");
        PlayerWriter leader = call.Other(LeaderOf(call, rally)!);
        Refusal.When(Marches.StateOf(leader, rally) == ATTACK_STATE.RETURN_HOME, "s_cancel_rally_success");
        Refusal.Unless(Marches.StateOf(leader, rally) == ATTACK_STATE.GATHER, "s_rally_gone");
        Refusal.When(Marches.Of(player).Any(march => march.Rally == rally), "s_march_on_its_way");
        Refusal.When(WorldMap.IsQueueFull(player), "s_castle_work_queue_is_max");
        JsonTree teams = TeamsOf(call);
        new MarchWriter(leader, rally).Target.RequireTry(player);
        // Friends may be called against a friend, but not he himself.
        Refusal.When(new MarchWriter(leader, rally).Record.TUid == player.Uid, "s_error_input");
        string march = Marches.Join(player, leader, rally, teams);
        call.Reply["relation_uid"] = march;
        call.Reply["relation"] = Marches.Find(player, march);
        call.Reply["rally_uid"] = rally;
        call.Reply["rally"] = View(call, leader, rally);
    }

    [Endpoint("/castle/getAllJijie")]
    private void List(PlayerCall call)
    {
        Guild guild = GuildOf(call);
        JsonTree rallies = new JsonTree();
        // Nobody else knows of it before this request is over.
        if (call.Player.IsFeatureOpen(WorldMap.Feature) && WakeNeighbours(call, guild) is var (leader, rally)) rallies[rally] = View(call, leader, rally);
        World.Records.Bring(guild.Members);
        foreach (string member in guild.Members)
            foreach (string march in RalliesOf(World, member))
                if (View(call, call.Other(member), march) is { } view) rallies[march] = view;
        call.Reply["rallies"] = rallies;
    }

    [Endpoint("castle/getUnionMineList")]
    private void ListMines(PlayerCall call)
    {
        GuildOf(call);
        call.Reply["list"] = Mine.All(World, call.Role.Nation).Select(static object? (mine) => mine.Describe()).ToList();
    }

    /// <summary>All mines are free again, and the tester may go there once more.</summary>
    [TesterCommand("refreshUnionMine")]
    private void RenewMines(PlayerCall call)
    {
        foreach (Mine mine in Mine.All(World, call.Role.Nation)) mine.Free(call);
        call.Player.Remove(Mine.Trips);
    }

    /// <summary>Who of the player's guild calls that rally; null for nobody.</summary>
    public static string? LeaderOf(PlayerCall call, string rally) =>
        Guild.Of(call.World, call.Player.Uid)?.Members.FirstOrDefault(member => RalliesOf(call.World, member).Contains(rally));

    /// <summary>Who calls that rally, until it fights: from then on each member's own march says where he is.</summary>
    public static PlayerWriter? LeaderBeforeFight(PlayerCall call, string rally) =>
        LeaderOf(call, rally) is { } uid && call.Other(uid) is var leader && Marches.Find(leader, rally) is not null && new MarchWriter(leader, rally).IsBeforeFight ? leader : null;

    /// <summary>A march as clients read it; a rally has the marches of its members with it.</summary>
    public static JsonTree? View(WorldCall call, PlayerWriter leader, string uid)
    {
        if (Marches.Find(leader, uid)?.As<MarchRecord>() is not { } march || !march.Tree.HaveProperty("members")) return Marches.Find(leader, uid);
        JsonTree view = march.Tree.CopyTrees();
        JsonTree relations = new JsonTree();
        foreach ((PlayerWriter owner, string joined) in Marches.Joined(call, leader, uid)) relations[joined] = Marches.Find(owner, joined);
        view["relations"] = relations;
        return view;
    }

    /// <summary>
    /// Whoever leaves the guild takes his teams out of its rallies, and his own rally is off. Only those who guard something already stay until
    /// their time is over, and a fight in which every blow counts goes on to its end.
    /// </summary>
    public static void LeaveGuild(WorldCall call, PlayerWriter member)
    {
        foreach (MarchWriter march in Marches.Of(member).Where(static march => (march.IsRally || march.Rally.Length > 0) && march.IsBeforeFight && !(march.Target.EveryBlowCounts && march.FightsFor.Length > 0)))
            WorldMap.CallBack(call, member, march.Uid);
    }

    /// <summary>Sends home everybody who has joined, together with the leader.</summary>
    public static void CallOff(WorldCall call, PlayerWriter leader, string uid)
    {
        foreach ((PlayerWriter member, string march) in Marches.Joined(call, leader, uid))
        {
            Marches.LeaveField(member, march);
            Marches.GoHome(member, march, call.Now);
        }
    }

    /// <summary>Some neighbours will join, of those who can be there in time.</summary>
    private void Tell(WorldCall call, Guild guild, PlayerWriter leader, string rally, TimeSpan wait)
    {
        IEnumerable<(string Uid, TimeSpan Spare)> near = Neighbours(guild).Where(uid => uid != leader.Uid).Select(uid => (Uid: uid, Spare: wait - s_preparing - Way(uid, leader.Uid))).Where(static one => one.Spare > TimeSpan.Zero);
        foreach ((int number, (string Uid, TimeSpan Spare) friend) in near.OrderBy(_ => World.Dice.Below(1000)).Take(1 + World.Dice.Below(MostNeighbours)).Index())
        {
            TimeSpan hesitation = wait * (0.1 + 0.15 * number);
            World.Due.Add(call, call.Now + (hesitation < friend.Spare ? hesitation : friend.Spare), "rally.join", Trees.Of(("leader", leader.Uid), ("rally", rally), ("who", friend.Uid)));
        }
    }

    private TimeSpan Way(string from, string to)
    {
        ((int x, int y), (int toX, int toY)) = (Land.PlaceOfCastle(World, from), Land.PlaceOfCastle(World, to));
        return TimeSpan.FromSeconds(Marching.Seconds(World.Tables, x, y, toX, toY, bonus: 0));
    }

    [Due("rally.join")]
    private void JoinAsNeighbour(WorldCall call, JsonTree what)
    {
        if (World.Roles.Find(what.GetString("leader")) is null || World.Roles.Find(what.GetString("who")) is null) return;
        PlayerWriter leader = call.Other(what.GetString("leader"));
        string rally = what.GetString("rally");
        PlayerWriter neighbour = call.Other(what.GetString("who"));
        if (Marches.Find(leader, rally) is null || Marches.StateOf(leader, rally) != ATTACK_STATE.GATHER || neighbour.Keys(Marches.Root).Count > 0) return;
        Marches.Join(neighbour, leader, rally, PlayerCard.Strongest(neighbour.Record.Tree));
    }

    /// <summary>Now and then a neighbour of the guild calls the others to a mine.</summary>
    private (PlayerWriter Leader, string Rally)? WakeNeighbours(PlayerCall call, Guild guild)
    {
        Storage.RecordWriter book = call.Shared($"rallies:{guild.Uid}");
        if (book.Time("next", call.Now) > call.Now) return null;
        List<string> free = Neighbours(guild).ToList();
        List<Mine> mines = Mine.All(World, call.Role.Nation).Where(mine => mine.Holder()?.Gid != guild.Uid).ToList();
        if (free.Count == 0 || mines.Count == 0) return null;
        book.Set("next", call.Now + s_rest);
        PlayerWriter leader = call.Other(free[World.Dice.Below(free.Count)]);
        if (leader.Keys(Marches.Root).Count > 0) return null;
        // The richest that they may hope for; those come first.
        Mine goal = mines.Find(mine => mine.Level <= leader.Int("level") + Courage) ?? mines[^1];
        string rally = Marches.Gather(leader, MineTarget.Of(goal), PlayerCard.Strongest(leader.Record.Tree), s_neighboursWait);
        Tell(call, guild, leader, rally, s_neighboursWait);
        DateTime arrival = call.Now + s_neighboursWait + TimeSpan.FromSeconds(new MarchWriter(leader, rally).Way + 5);
        World.Due.Add(call, arrival, "rally.fight", Trees.Of(("leader", leader.Uid), ("rally", rally)));
        return (leader, rally);
    }

    /// <summary>Those whom a neighbour leads fight without anybody at the screen.</summary>
    [Due("rally.fight")]
    private void Fight(WorldCall call, JsonTree what)
    {
        (string leader, string rally) = (what.GetString("leader"), what.GetString("rally"));
        if (World.Roles.Has(leader)) Siege.FightAside(call, call.Other(leader), rally, "rally", what);
        else Marches.Disband(call, leader, rally);
    }

    [Due("rally.fought")]
    private void EndFight(WorldCall call, JsonTree what)
    {
        if (!World.Roles.Has(what.GetString("leader"))) return;
        PlayerWriter leader = call.Other(what.GetString("leader"));
        if (Marches.Find(leader, what.GetString("rally")) is null || Marches.StateOf(leader, what.GetString("rally")) != ATTACK_STATE.ARRIVE) return;
        Siege.End(call, new Party(call, leader, what.GetString("rally")), what.GetString("match.winner") == "a", what.GetSubJsonTreeList("match.battles"), 0, new JsonTree());
    }

    /// <summary>All heroes that were sent, each with the number of his team.</summary>
    private static JsonTree TeamsOf(PlayerCall call)
    {
        JsonTree all = new JsonTree();
        RequestBody sent = call.Body.GetSubJsonTree("teams");
        Refusal.When(sent.Count > Marching.MostTeams, "s_error_input");
        foreach ((int number, string key) in sent.Keys.Index())
        {
            JsonTree team = Formations.CheckTeam(call.Player, sent.GetSubJsonTree(key));
            WorldMap.RequireReady(call.Player, team);
            foreach (string hero in team.GetKeys())
            {
                Refusal.When(all.ContainsKey(hero), "s_error_can_not_use_same_hero");
                all[hero] = Trees.Of(("team", number));
            }
        }
        Refusal.When(all.Count == 0, "s_at_last_select_a_hero");
        return all;
    }

    private IEnumerable<string> Neighbours(Guild guild) => guild.Members.Where(World.Village.Has);

    private static IEnumerable<string> RalliesOf(GameWorld world, string uid)
    {
        if (world.Village.IsUntouched(uid)) return [];
        JsonTree marches = world.Records.Get(uid).Tree.GetSubJsonTree(Marches.Root) ?? JsonTree.Empty;
        return marches.GetKeys().Where(march => marches.GetInt($"{march}.type") == (int)RELATION_TYPE.RALLY).ToList();
    }

    private Guild GuildOf(PlayerCall call) => Guild.Of(World, call.Player.Uid) ?? throw new Refusal("s_guild_none");

    private static void Answer(PlayerCall call, PlayerWriter player, string march)
    {
        call.Reply["relation_uid"] = march;
        call.Reply["relation"] = View(call, player, march);
    }
}
