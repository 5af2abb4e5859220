/*
 * Lets a player search for places, send teams to them, speed them up and call them back. Marches
 * keeps the state of each team and is driven by the time hooks; the endpoints check a request,
 * change the player's record and put freshly built views into the reply. Settle makes the castle
 * entry and has to run before Search writes its count there. March, Withdraw, Refresh and Hurry
 * report one march through Answer, whole lists come from All, and both build on View. What teams
 * brought home waits under Marches.Returned until SendMarches or Refresh hands it over.
 */
namespace Dravo.Server.Features;

/// <summary>The land outside the gates: looking for places, sending teams there and calling them back.</summary>
internal sealed class WorldMap : Module
{
    public const string Feature = "WorldMapUI";

    private const string SocksType = "4";
    private const int MostFound = 9;

    /// <summary>More than any search finds on the most generous day.</summary>
    private const int MostOnMap = 100;

    // Marching heroes belong to the castle, which looks after them first.
    public override int Order => 1;

    public override void PassTime(PlayerWriter player) => Marches.LiveOn(player);

    // What a team brings home lies on what the Larder had at that moment.
    public override DateTime NextMoment(PlayerWriter player) => Marches.NextEnd(player);

    public override void PassTimeOfNeighbour(PlayerWriter neighbour) => Marches.LiveOn(neighbour);

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        Settle(player);
        List<string> heroes = player.Keys("hero");
        // First throws where a kind has no land at exactly the player's level, and the loop below
        // reads one entry per team, so three teams need three kinds.
        Land[] fields = Land.Fields.Select(kind => Land.Today(World, player.Role.Nation, false, kind, player.Int("level"), player.Int("level")).First()).ToArray();
        // The teams need 1, 7 and 13 heroes, yet take at most 4 each from the end of the list.
        // With 7 heroes the second skips 4 and gets the remaining 3, so no team sets out empty.
        for (int team = 0; team < 3 && heroes.Count > team * 6; team++)
        {
            JsonTree members = new JsonTree();
            foreach (string hero in heroes.AsEnumerable().Reverse().Skip(team * 4).Take(4)) members[hero] = new JsonTree();
            string march = Marches.Start(player, LandTarget.Of(fields[team]) with { IsNear = team == 0 }, members);
            if (team == 1) Marches.Guard(player, march, player.Now + fields[team].Gathering, Trees.Of((fields[team].Kind, fields[team].Yield)));
        }
    }

    public override void Leave(WorldCall call, PlayerWriter player)
    {
        // FindAll makes a list of its own before the first CallBack, so marches may change during
        // the loop. Teams already going home are left out, since CallBack doesn't check for them.
        foreach (string march in player.Keys(Marches.Root).FindAll(march => Marches.StateOf(player, march) != ATTACK_STATE.RETURN_HOME)) CallBack(call, player, march);
    }

    /// <summary>Puts a castle on the map.</summary>
    [Endpoint("/castle/castleInit")]
    private void Begin(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        Settle(call.Player);
    }

    [Endpoint("/castle/getAllMyRelation")]
    private void SendMarches(PlayerCall call)
    {
        call.Reply["relations"] = All(call);
        TellOfFound(call);
        Greet(call);
    }

    /// <summary>
    /// Unlike SendMarches this doesn't call Greet, so what teams have brought stays stored for a
    /// later request.
    /// </summary>
    [Endpoint("/castle/getAllRelation")]
    private void SendMap(PlayerCall call) => call.Reply["relations"] = All(call);

    [Endpoint("/castle/refreshMyRelation")]
    private void Refresh(PlayerCall call)
    {
        Answer(call, call.Body.GetString("relation_uid"));
        TellOfFound(call);
        Greet(call);
    }

    [Endpoint("/castle/isWorkQueueFull")]
    private void TellQueue(PlayerCall call)
    {
        call.Reply["is_full"] = IsQueueFull(call.Player);
        // A number that fits no target finds null, and then nothing further is checked.
        Target.All(World).FirstOrDefault(target => (int)target.Type == call.Body.GetInt("rally_to"))?.RequireTry(call.Player);
    }

    [Endpoint("castle/searchCastle")]
    private void Search(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature(Feature);
        Settle(player);
        List<string> types = call.Body.GetStringList("types", most: 10);
        int lowest = call.Body.GetInt("level");
        Refusal.Unless(types.Count > 0 && lowest is >= 0 and <= 200, "s_select_one");
        if (lowest > call.Tables.Misc.ActorMaxLevel)
        {
            // Nobody pays for looking where nothing can be.
            call.Reply["info"] = new List<object?>();
            return;
        }
        // Days are compared in the server's local time. Who has never searched has
        // DateTime.MinValue, which isn't today, so his count starts at 0.
        bool isToday = World.Clock.ToLocal(player.Time("castle.search_time", DateTime.MinValue)).DayNumber() == World.Clock.LocalNow.DayNumber();
        int count = isToday ? player.Int("castle.search_count") : 0;
        // The price depends on the searches made before this one: the third of a day is priced
        // with 2 and stores 3. On a new day the old count is ignored and 1 is stored.
        player.Pay("money", Marching.SearchPrice(call.Tables, count));
        player.Set("castle.search_count", count + 1);
        player.Set("castle.search_time", call.Now);
        // The cast cuts off fractions: a factor of 1.5 makes 13 of 13.5.
        int most = (int)(MostFound * Activities.FactorOf(player, ACTIVITY_TYPE.CASTLE_CREATE_MONSTER_OR_RESOURCE));
        // Distinct keeps a type named twice from getting twice the chances. Players arrive already
        // cut to the limit but lands don't, so a kind with many open lands is drawn more often.
        List<JsonTree> all = types.Distinct().SelectMany(type => Find(call, type, lowest, Marching.LastOfBand(lowest), most)).ToList();
        List<object?> found = [];
        // Draws without repeating: the last entry moves into the gap and the tail is dropped. Of 4
        // candidates with number 1 drawn, number 3 moves to 1 and 3 candidates remain. Health is
        // looked up for drawn places alone.
        for (; found.Count < most && all.Count > 0; all.RemoveAt(all.Count - 1))
        {
            int next = World.Dice.Below(all.Count);
            all[next]["hero_state"] = LandView.Health(call, call.Role.Nation, all[next].GetString("uid"));
            found.Add(all[next]);
            all[next] = all[^1];
        }
        call.Reply["info"] = found;
        player.Did("world_map.search");
    }

    [Endpoint("/castle/startOutCastle")]
    private void March(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature(Feature);
        Refusal.When(IsQueueFull(player), "s_castle_work_queue_is_max");
        JsonTree team = Formations.CheckTeam(player, call.Body.GetSubJsonTree("teams").GetSubJsonTree("0"));
        Refusal.When(team.Count == 0, "s_at_last_select_a_hero");
        string uid = call.Body.GetString("castle_uid");
        // Two marches of one player to the same place are refused.
        Refusal.Unless(Marches.To(player, uid) is null, "s_march_on_its_way");
        Destination place = Target.Find(World, sort => sort.ForTeam(call, uid, team));
        // Heroes have to be ready for far targets only; for the others this check is left out.
        if (Target.Of(World, place.Type).IsFar) RequireReady(player, team);
        string march = Marches.Start(player, place, team);
        Answer(call, march);
    }

    [Endpoint("/castle/withdraw")]
    private void Withdraw(PlayerCall call)
    {
        string uid = call.Body.GetString("relation_uid");
        PlayerWriter player = call.Player;
        // Who sees a fight going badly can't undo it.
        Refusal.When(player.IsIn(Siege.Mode, uid), "s_march_not_there");
        // It may have turned round by itself.
        if (Marches.Find(player, uid) is not null && Marches.StateOf(player, uid) != ATTACK_STATE.RETURN_HOME) CallBack(call, player, uid);
        // A march that is unknown or already on its way home is not refused: the client simply
        // learns how things stand.
        Answer(call, uid);
    }

    /// <summary>Whatever the team holds is free again, and nobody stays who came along.</summary>
    public static void CallBack(WorldCall call, PlayerWriter player, string uid)
    {
        // Callers have to make sure that the march exists and isn't already returning. Target,
        // rally and field are dealt with first, and GoHome comes last because the way home begins
        // with it, at call.Now.
        MarchWriter march = new MarchWriter(player, uid);
        march.Target.TurnHome(call, march);
        Rallies.CallOff(call, player, uid);
        Marches.LeaveField(player, uid);
        Marches.GoHome(player, uid, call.Now);
    }

    [Endpoint("/castle/accelerate")]
    private void Hurry(PlayerCall call)
    {
        (string uid, string item) = (call.Body.GetString("relation_uid"), call.Body.GetString("item_id"));
        PlayerWriter player = call.Player;
        // An unknown item gives null, which fails the comparison below and is refused, so row is
        // not null from there on.
        ItemRow? row = call.Tables.Row<ItemRow>(item);
        Refusal.Unless(row?.SubType == SocksType && row.AccelerateMins > 0, "s_error_input");
        // It may have arrived meanwhile; nobody pays for that.
        if (Marches.Find(player, uid) is not null && Marches.StateOf(player, uid) is ATTACK_STATE.START_OUT or ATTACK_STATE.MARCH_JOIN_RALY or ATTACK_STATE.RETURN_HOME)
        {
            // An item in stock is used first; without one, its price in diamonds is paid and the
            // stock stays as it is. Either way one request shortens the march by one item's
            // minutes.
            if (player.CountItem(item) > 0) player.TakeItem(item, 1);
            else player.Pay("diamond", row!.BuyPriceDiamond);
            Marches.Hurry(player, uid, TimeSpan.FromMinutes(row!.AccelerateMins));
        }
        Answer(call, uid);
    }

    public static void RequireReady(PlayerWriter player, JsonTree team)
    {
        // The states are fetched once for the whole team; a single hero who isn't ready refuses
        // all of it.
        JsonTree states = HomeHeroes.States(player);
        foreach (string hero in team.Keys) Refusal.Unless(HomeHeroes.IsReady(player, hero, states), "s_hero_not_ready");
    }

    private IEnumerable<JsonTree> Find(PlayerCall call, string type, int lowest, int highest, int most)
    {
        string nation = call.Role.Nation;
        switch (type)
        {
            // With a limit of 9, up to 4 people come first and walkers fill the rest: 4 and 5, or
            // 1 and 8. Where walkers are short the share of people doesn't grow, so 4 people and 2
            // walkers make 6.
            case "player":
                // People are few among their neighbours and look for each other: half of what is found is theirs.
                return Draw(World.Roles.People.Where(role => role.Nation == nation && role.Uid != call.Player.Uid && IsInBand(role.Level)).Select(static role => role.Uid), most / 2)
                    .Concat(Draw(World.Village.In(nation).Walkers.Where(one => IsInBand(one.Level)).Select(static one => one.Uid), most))
                    .Take(most).Select(uid => LandView.Castle(World, World.Roles.Find(uid)!));
            case "cave":
                return Land.Caves.SelectMany(kind => Open(true, kind));
            default:
                // The type comes from the client, so anything but a known kind of field is refused
                // here.
                Refusal.Unless(Land.Fields.Contains(type), "s_error_input");
                return Open(false, type);
        }

        // Whoever is too young for the land outside has no castle that one could march to.
        bool IsInBand(int level) => level >= lowest && level <= highest && FeatureLimits.IsOpen(call.Tables.Row<FeatureRow>(Feature), level, int.MaxValue);

        // Reads the list by the first numbers of a shuffled order; a list shorter than count gives
        // all it has.
        IEnumerable<string> Draw(IEnumerable<string> from, int count)
        {
            List<string> all = from.ToList();
            return World.Dice.Order(all.Count).Take(count).Select(number => all[number]);
        }

        IEnumerable<JsonTree> Open(bool isCave, string kind) => Land.Today(World, nation, isCave, kind, lowest, highest)
            .Where(land => !LandBook.IsEmpty(World, land)).Select(land => LandView.Of(World, land, withGuards: false));
    }

    /// <summary>
    /// Each entry of CastleMarchQueue is a level that opens one more place. With entries 1, 10 and
    /// 20, a player of level 12 has two places and is full with two marches out. Below the first
    /// entry he is full with none.
    /// </summary>
    public static bool IsQueueFull(PlayerWriter player) => Marches.Out(player) >= player.Tables.Misc.CastleMarchQueue.Count(level => level <= player.Int("level"));

    /// <summary>The player's marches, and those that come for him.</summary>
    private static JsonTree All(PlayerCall call)
    {
        JsonTree all = new JsonTree();
        foreach (string uid in call.Player.Keys(Marches.Root)) all[uid] = View(call, call.Player, uid);
        foreach ((PlayerWriter owner, string uid) in Raids.Coming(call, call.Player)) all[uid] = View(call, owner, uid);
        // His own march only says that he has met the others.
        foreach (string rally in Marches.Of(call.Player).Select(static march => march.Rally).Where(static rally => rally.Length > 0))
            if (Rallies.LeaderBeforeFight(call, rally) is { } leader) all[rally] = Rallies.View(call, leader, rally);
        return all;
    }

    /// <summary>A march, and the other player's castle as it is now: where the player's own goes to, or whoever comes for him comes from.</summary>
    private static JsonTree? View(PlayerCall call, PlayerWriter owner, string uid)
    {
        MarchRecord? march = Rallies.View(call, owner, uid);
        // Where the other side is no role, as with a march to a piece of land, the record goes out
        // without a castle.
        if (march is null || call.World.Roles.Find(owner == call.Player ? march.TUid : owner.Uid) is not { } other) return march;
        // The castle is added to a copy, so that it reaches the reply and not the march's own
        // tree.
        JsonTree view = march.Tree.CopyTrees();
        view["castle"] = LandView.Castle(call.World, other);
        return view;
    }

    private static void Answer(PlayerCall call, string march)
    {
        call.Reply["relation_uid"] = march;
        // The number may be that of a rally the player has joined, which is the leader's march. It
        // is shown until the fight; after that the reply holds only relation_uid.
        if (Marches.Of(call.Player).Any(own => own.Rally == march))
        {
            if (Rallies.LeaderBeforeFight(call, march) is { } leader) call.Reply["relation"] = Rallies.View(call, leader, march);
            return;
        }
        // Coming yields tuples, so a Find without a match gives a default with a null Owner, and
        // the march is then looked for among the player's own.
        PlayerWriter owner = Raids.Coming(call, call.Player).Find(one => one.March == march).Owner ?? call.Player;
        if (View(call, owner, march) is { } found) call.Reply["relation"] = found;
    }

    /// <summary>How the places are now that the player has on his map, and which of them nobody finds any more.</summary>
    private static void TellOfFound(PlayerCall call)
    {
        List<string> known = call.Body.GetStringList("found", most: MostOnMap);
        if (known.Count == 0) return;
        // Each place is looked up once. A lookup gives an empty sequence for a missing key, so
        // both "found" and "gone" are in the reply even when one has no entries.
        ILookup<bool, (string Uid, JsonTree? View)> places = known.ConvertAll(uid => (uid, See(call, uid))).ToLookup(static one => one.Item2 is not null);
        call.Reply["found"] = places[true].Select(static object? (one) => one.View).ToList();
        call.Reply["gone"] = places[false].Select(static object? (one) => one.Uid).ToList();
    }

    private static JsonTree? See(PlayerCall call, string uid)
    {
        if (!Land.IsUid(uid)) return call.World.Roles.Find(uid) is { } role ? LandView.Castle(call.World, role) : null;
        // Land that still exists but has been emptied counts as gone, by the same test that keeps
        // it out of a search.
        return Land.Find(call.Player, uid) is { } land && !LandBook.IsEmpty(call.World, land) ? LandView.Of(call.World, land, withGuards: false) : null;
    }

    /// <summary>Hands over what teams have brought since, once.</summary>
    private static void Greet(PlayerCall call)
    {
        if (call.Player.Tree(Marches.Returned) is not { Count: > 0 } returned) return;
        call.Reply["returned"] = returned;
        call.Player.Remove(Marches.Returned);
    }

    private static void Settle(PlayerWriter player)
    {
        // Without this check a later call would reset the counts and shelter the player as a
        // beginner again. For the same reason nothing may write below "castle" earlier: a
        // half-made entry would pass for a whole one.
        if (player.Has("castle")) return;
        (int x, int y) = Land.PlaceOfCastle(player.World, player.Uid);
        player.Set("castle", Trees.Of(("posx", x), ("posy", y), ("cave_times", player.Tables.Misc.MaxCaveTimes), ("search_count", 0)));
        Castles.ShelterBeginner(player);
    }
}
