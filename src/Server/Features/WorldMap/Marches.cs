using Dravo.Server.Accounts;

namespace Dravo.Server.Features;

/// <summary>
/// Teams on their way. A march is a record with times, and its state follows from them whenever somebody looks: nothing ticks,
/// and a week away costs as little as a second.
/// </summary>
internal static class Marches
{
    public const string Root = $"{PlayerWriter.Hidden}.marches";

    /// <summary>What teams have brought home since the player last looked.</summary>
    public const string Returned = $"{PlayerWriter.Hidden}.returned";

    /// <summary>What more teams have brought home is in the store, but nobody is told.</summary>
    private const int MostReturned = 20;

    /// <summary>A team that nobody calls to battle for so long goes home.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromHours(12);

    /// <summary>A fight may be held so much longer, but whoever never comes back to it doesn't stand there for ever.</summary>
    private static readonly TimeSpan s_overNight = TimeSpan.FromDays(1);

    /// <summary>However many teams there are, no fight lasts longer for whoever stays with it.</summary>
    private static readonly TimeSpan s_longestFight = TimeSpan.FromHours(2);

    private static readonly TimeSpan s_early = TimeSpan.FromSeconds(1);

    /// <summary>Sends heroes to a target.</summary>
    public static string Start(PlayerWriter player, Destination target, JsonTree team)
    {
        MarchWriter march = Enter(player, RELATION_TYPE.SINGLE_PLAYER, target, target.Place, team);
        return SetOut(march, target.IsNear ? ATTACK_STATE.ARRIVE : ATTACK_STATE.START_OUT, target.IsNear ? 0 : SecondsTo(player, target.Place));
    }

    /// <summary>Calls a rally: the teams wait at home for others and set out by themselves.</summary>
    public static string Gather(PlayerWriter player, Destination target, JsonTree teams, TimeSpan wait)
    {
        MarchWriter march = Enter(player, RELATION_TYPE.RALLY, target, target.Place, teams);
        march.Way = SecondsTo(player, target.Place);
        march.Members = new JsonTree();
        return SetOut(march, ATTACK_STATE.GATHER, (int)wait.TotalSeconds);
    }

    /// <summary>Those who have joined a rally, each with his march; whoever has left the game is no longer with them.</summary>
    public static IEnumerable<(PlayerWriter Owner, string March)> Joined(WorldCall call, PlayerWriter leader, string rally) => Joined(call, new MarchWriter(leader, rally).Members).Where(one => new MarchWriter(one.Owner, one.March).Rally == rally);

    private static IEnumerable<(PlayerWriter Owner, string March)> Joined(WorldCall call, JsonTree members) =>
        members.GetKeys().Where(march => call.World.Roles.Has(members.GetString(march)))
            .Select(march => (Owner: call.Other(members.GetString(march)), March: march)).Where(static one => Find(one.Owner, one.March) is not null);

    /// <summary>Nobody will call a rally to battle any more, since its leader has left the game: whoever waits there goes home.</summary>
    public static void Disband(WorldCall call, string leader, string rally)
    {
        JsonTree members = call.World.Records.Get(leader).Tree.GetSubJsonTree($"{Root}.{rally}.members") ?? JsonTree.Empty;
        foreach ((PlayerWriter member, string march) in Joined(call, members))
        {
            new MarchWriter(member, march).Until = call.Now;
            LiveOn(member);
        }
    }

    /// <summary>Sends teams to the castle of somebody who calls a rally.</summary>
    public static string Join(PlayerWriter player, PlayerWriter leader, string rally, JsonTree teams)
    {
        MarchWriter led = new MarchWriter(leader, rally);
        MarchRecord goal = led.Record;
        (int, int) meeting = Land.PlaceOfCastle(player.World, leader.Uid);
        Destination target = new Destination(goal.TUid, led.Target.Type, goal.TName, goal.TLevel, meeting, goal.TResourceType, goal.TQualityType, goal.THeadId);
        MarchWriter march = Enter(player, RELATION_TYPE.JOIN_JIJIE, target, meeting, teams);
        march.Rally = rally;
        march.Leaves = led.ArriveTime;
        march.Until = led.ArriveTime.AddSeconds(led.Way) + Patience;
        led.AddMember(march);
        return SetOut(march, ATTACK_STATE.MARCH_JOIN_RALY, SecondsTo(player, meeting));
    }

    /// <summary>The march as the client reads it; null when it is over.</summary>
    public static JsonTree? Find(PlayerWriter player, string uid) => uid.Contains('.') || uid.Length == 0 ? null : player.Tree($"{Root}.{uid}");

    public static ATTACK_STATE StateOf(PlayerWriter player, string uid) => new MarchWriter(player, uid).State;

    /// <summary>How many teams are out.</summary>
    public static int Out(PlayerWriter player) => Of(player).Count(static march => march.Target.IsFar);

    public static IEnumerable<MarchWriter> Of(PlayerWriter player) => player.Keys(Root).Select(uid => new MarchWriter(player, uid));

    /// <summary>The march of a player to a target, if he has one.</summary>
    public static JsonTree? To(PlayerWriter player, string target) =>
        Of(player).FirstOrDefault(march => march.Record.TUid == target)?.Record;

    /// <summary>Stays at the target until a time, then brings home what it yields.</summary>
    public static void Guard(PlayerWriter player, string uid, DateTime end, JsonTree load)
    {
        MarchWriter march = new MarchWriter(player, uid) { State = ATTACK_STATE.GUARD, Guard = (player.Now, end), ArriveTime = end, Load = load };
        SetAway(march, "guarding");
    }

    /// <summary>Whoever has come to a rally stays while it fights, however long he has waited for that.</summary>
    public static void StayForFight(PlayerWriter player, string uid)
    {
        MarchWriter march = new MarchWriter(player, uid) { FightDay = player.World.Clock.Day, FightsFor = player.Text("guild.gid") };
        if (march.Rally.Length > 0 && march.Until < player.Now + s_longestFight) march.Until = player.Now + s_longestFight;
    }

    /// <summary>Whoever leaves a field early takes what he has gathered by then.</summary>
    public static void LeaveField(PlayerWriter player, string uid)
    {
        MarchWriter march = new MarchWriter(player, uid);
        if (march.State != ATTACK_STATE.GUARD || march.Guard is not var (start, end)) return;
        double share = march.Target.Gathered(Math.Clamp((player.Now - start) / (end - start), 0, 1));
        JsonTree load = march.Load.CopyTrees();
        foreach (string resource in load.Keys) load[resource] = (int)(load.GetInt(resource) * share);
        march.Load = load;
    }

    /// <summary>The way back begins where the team is at that time; it takes along what it has.</summary>
    public static void GoHome(PlayerWriter player, string uid, DateTime from) => GoHome(new MarchWriter(player, uid), from);

    /// <summary>Shortens the way that a team has before it.</summary>
    public static void Hurry(PlayerWriter player, string uid, TimeSpan by)
    {
        new MarchWriter(player, uid).ArriveTime -= by;
        LiveOn(player);
    }

    /// <summary>Brings all marches to the present.</summary>
    public static void LiveOn(PlayerWriter player)
    {
        foreach (MarchWriter march in Of(player))
            while (march.IsOut && Step(march)) { }
    }

    /// <summary>When the first of them will come to the end of what it does now.</summary>
    public static DateTime NextEnd(PlayerWriter player) => Of(player).Select(EndOf).Append(DateTime.MaxValue).Min();

    private static void GoHome(MarchWriter march, DateTime from)
    {
        ATTACK_STATE state = march.State;
        if (state == ATTACK_STATE.RETURN_HOME) return;
        // Nobody has begun the fight.
        if (march.FightDay == 0)
        {
            march.Target.GiveBack(march.Owner);
            if (march.Rally.Length > 0) march.Rally = ""; // he may join it anew
        }
        if (!march.Target.IsFar || state == ATTACK_STATE.GATHER)
        {
            SetAway(march, null);
            march.Remove();
            return;
        }
        int total = march.TotalSec;
        bool isOnTheWay = state is ATTACK_STATE.START_OUT or ATTACK_STATE.MARCH_JOIN_RALY;
        int seconds = isOnTheWay ? total - (int)Math.Clamp((march.ArriveTime - from).TotalSeconds, 0, total) : SecondsTo(march.Owner, march.To);
        (march.From, march.To) = (march.To, march.From);
        march.Guard = null;
        SetLeg(march, ATTACK_STATE.RETURN_HOME, from, seconds);
        // Who turns round half-way is as far from home as he has come.
        if (isOnTheWay) march.TotalSec = Math.Max(total, seconds);
        SetAway(march, "go_home");
    }

    /// <summary>When what a march does now ends by itself.</summary>
    private static DateTime EndOf(MarchWriter march)
    {
        DateTime end = march.ArriveTime;
        if (march.State != ATTACK_STATE.ARRIVE) return end;
        bool isMember = march.Rally.Length > 0;
        if (Siege.IsFoughtAside(march.Owner.World, isMember ? march.Rally : march.Uid)) return DateTime.MaxValue;
        return (isMember ? march.Until : end + Patience) + (march.Owner.IsIn(Siege.Mode, march.Uid) ? s_overNight : TimeSpan.Zero);
    }

    private static bool Step(MarchWriter march)
    {
        PlayerWriter player = march.Owner;
        DateTime end = EndOf(march);
        // Countdowns of clients end up to a second early.
        if (end > player.Now + s_early) return false;
        switch (march.State)
        {
            case ATTACK_STATE.GATHER:
                SetLeg(march, ATTACK_STATE.START_OUT, end, march.Way);
                return true;
            case ATTACK_STATE.MARCH_JOIN_RALY:
                march.State = ATTACK_STATE.ARRIVE;
                // The others have left without him.
                if (end > march.Leaves + s_early) GoHome(march, end);
                return true;
            case ATTACK_STATE.START_OUT:
                march.State = ATTACK_STATE.ARRIVE;
                return true;
            case ATTACK_STATE.ARRIVE:
                if (march.Target.IsFar) player.SendMail("waited", ("ps_0", march.Record.TName));
                GoHome(march, end);
                return true;
            case ATTACK_STATE.GUARD:
                march.Target.Finish(march);
                GoHome(march, end);
                return true;
            case ATTACK_STATE.RETURN_HOME:
                Unload(march);
                SetAway(march, null);
                foreach (string hero in march.Heroes.Keys) TownTime.Rest(player, hero, end);
                march.Remove();
                return false;
            default:
                return false;
        }
    }

    private static void Unload(MarchWriter march)
    {
        PlayerWriter player = march.Owner;
        // The stores of neighbours follow from the day.
        if (player.World.Roles.FindPerson(player.Uid) is null) return;
        JsonTree brought = new JsonTree(), load = march.Load, items = march.Items;
        foreach (string resource in load.Keys)
        {
            int count = load.GetInt(resource);
            if (count <= 0) continue;
            if (resource != "union_score") count += (int)(count * (long)MapBuffs.Percent(player, MapBuffs.Harvest, march.ArriveTime) / 100);
            player.Add(resource, count);
            player.Did("world_map.bring", count, resource);
            brought[resource] = count;
        }
        foreach (string item in items.Keys)
        {
            player.GiveItem(item, items.GetInt(item));
            brought[item] = items.GetInt(item);
        }
        if (brought.Count == 0) return;
        player.MakeRoom(Returned, march.Uid, MostReturned);
        player.Set($"{Returned}.{march.Uid}", Trees.Of(("castle_type", march.Record.TCastleType), ("rewards", brought), ("team", march.Heroes)));
    }

    private static MarchWriter Enter(PlayerWriter player, RELATION_TYPE type, Destination target, (int X, int Y) end, JsonTree team)
    {
        // The owner's uid in it tells members of a rally apart.
        string uid = $"w{Secrets.NewReadable(9)}{(type == RELATION_TYPE.JOIN_JIJIE ? $"_{player.Uid}" : "")}";
        (int x, int y) = Land.PlaceOfCastle(player.World, player.Uid);
        player.Set($"{Root}.{uid}", Trees.Of(
            ("uid", uid), ("type", (int)type), ("castle_type", (int)target.Type), ("t_castle_type", (int)target.Type),
            ("a_uid", player.Uid), ("a_name", player.Role.Name), ("a_head_id", player.Role.HeadId), ("a_posx", x), ("a_posy", y),
            ("posx", end.X), ("posy", end.Y), ("t_uid", target.Uid), ("t_name", target.Name), ("t_head_id", target.HeadId),
            ("t_level", target.Level), ("t_resource_type", target.Kind), ("t_quality_type", target.Quality), ("heroes", team)));
        return new MarchWriter(player, uid);
    }

    private static string SetOut(MarchWriter march, ATTACK_STATE state, int seconds)
    {
        SetLeg(march, state, march.Owner.Now, seconds);
        SetAway(march, "start_out");
        march.Target.SetOut(march);
        return march.Uid;
    }

    private static void SetLeg(MarchWriter march, ATTACK_STATE state, DateTime start, int seconds)
    {
        (march.State, march.StartTime) = (state, start);
        (march.ArriveTime, march.TotalSec) = (start.AddSeconds(seconds), seconds);
    }

    private static void SetAway(MarchWriter march, string? absence)
    {
        if (!march.Target.IsFar) return;
        // A hero may have left the player since.
        foreach (string hero in march.Heroes.Keys)
            if (march.Owner.Has($"hero.{hero}")) march.Owner.SetAbsence(hero, absence);
    }

    private static int SecondsTo(PlayerWriter player, (int X, int Y) target)
    {
        (int x, int y) = Land.PlaceOfCastle(player.World, player.Uid);
        return Marching.Seconds(player.Tables, x, y, target.X, target.Y, Lessons.Points(player, CollegeSkillRow.Strides));
    }
}
