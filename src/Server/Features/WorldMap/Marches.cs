using System.Globalization;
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

    // Countdowns of clients end up to a second early.
    private static readonly TimeSpan s_early = TimeSpan.FromSeconds(1);

    /// <summary>Sends heroes to a target. With <paramref name="isThere"/> they stand before it at once.</summary>
    public static string Start(PlayerWriter player, MarchTarget target, JsonTree team, bool isThere)
    {
        var uid = Enter(player, RELATION_TYPE.SINGLE_PLAYER, target, target.Place, team);
        SetLeg(player, uid, isThere ? ATTACK_STATE.ARRIVE : ATTACK_STATE.START_OUT, player.Now, isThere ? 0 : SecondsTo(player, target.Place));
        // Monsters in caves wait for whoever comes, also between two marches.
        if (target.Type != CASTLE_TYPE.CAVE_MONSTER) SetAway(player, uid, "start_out");
        return uid;
    }

    /// <summary>Calls a rally: the teams wait at home for others and set out by themselves.</summary>
    public static string Gather(PlayerWriter player, MarchTarget target, JsonTree teams, TimeSpan wait)
    {
        var uid = Enter(player, RELATION_TYPE.RALLY, target, target.Place, teams);
        player.Set($"{Root}.{uid}.way", SecondsTo(player, target.Place));
        player.Set($"{Root}.{uid}.members", new JsonTree());
        SetLeg(player, uid, ATTACK_STATE.GATHER, player.Now, (int)wait.TotalSeconds);
        SetAway(player, uid, "start_out");
        return uid;
    }

    /// <summary>Those who have joined a rally, each with his march; whoever has left the game is no longer with them.</summary>
    public static IEnumerable<(PlayerWriter Owner, string March)> Joined(WorldCall call, PlayerWriter leader, string rally)
    {
        JsonTree members = leader.Tree($"{Root}.{rally}.members") ?? JsonTree.Empty;
        return members.GetKeys().Where(march => call.World.Roles.Has(members.GetString(march)))
            .Select(march => (Owner: call.Other(members.GetString(march)), March: march)).Where(static one => Find(one.Owner, one.March) is not null);
    }

    /// <summary>Sends teams to the castle of somebody who calls a rally.</summary>
    public static string Join(PlayerWriter player, PlayerWriter leader, string rally, JsonTree teams)
    {
        MarchRecord march = leader.Tree($"{Root}.{rally}")!;
        (int, int) meeting = Land.PlaceOfCastle(player.World, leader.Uid);
        MarchTarget target = new MarchTarget(march.TUid, (CASTLE_TYPE)march.TCastleType, march.TName, march.TLevel,
            meeting, march.TResourceType, march.TQualityType, march.THeadId);
        var uid = Enter(player, RELATION_TYPE.JOIN_JIJIE, target, meeting, teams);
        var path = $"{Root}.{uid}";
        DateTime leaving = leader.Time($"{Root}.{rally}.arrive_time", player.Now);
        player.Set($"{path}.rally", rally);
        player.Set($"{path}.leaves", leaving);
        player.Set($"{path}.until", leaving.AddSeconds(march.Way) + Patience);
        SetLeg(player, uid, ATTACK_STATE.MARCH_JOIN_RALY, player.Now, SecondsTo(player, meeting));
        SetAway(player, uid, "start_out");
        leader.Set($"{Root}.{rally}.members.{uid}", player.Uid);
        return uid;
    }

    /// <summary>The march as the client reads it; null when it is over.</summary>
    public static JsonTree? Find(PlayerWriter player, string uid) => uid.Contains('.') || uid.Length == 0 ? null : player.Tree($"{Root}.{uid}");

    public static ATTACK_STATE StateOf(PlayerWriter player, string uid) => (ATTACK_STATE)player.Int($"{Root}.{uid}.state");

    /// <summary>Teams that are out; those before a cave take no one's place.</summary>
    public static int Out(PlayerWriter player) =>
        player.Keys(Root).Count(uid => player.Int($"{Root}.{uid}.t_castle_type") != (int)CASTLE_TYPE.CAVE_MONSTER);

    /// <summary>The march of a player to a target, if he has one.</summary>
    public static JsonTree? To(PlayerWriter player, string target) =>
        player.Keys(Root).Find(uid => player.Text($"{Root}.{uid}.t_uid") == target) is { } march ? player.Tree($"{Root}.{march}") : null;

    /// <summary>Stays at the target until a time, then brings home what it yields.</summary>
    public static void Guard(PlayerWriter player, string uid, DateTime end, JsonTree load)
    {
        var path = $"{Root}.{uid}";
        player.Set($"{path}.state", (int)ATTACK_STATE.GUARD);
        player.Set($"{path}.guard_start_time", player.Now);
        player.Set($"{path}.guard_end_time", end);
        player.Set($"{path}.arrive_time", end);
        player.Set($"{path}.load", load);
        SetAway(player, uid, "guarding");
    }

    /// <summary>Whoever leaves a field early takes what he has gathered by then; sugar comes out of the ground only at the end.</summary>
    public static void LeaveField(PlayerWriter player, string uid)
    {
        var path = $"{Root}.{uid}";
        if (StateOf(player, uid) != ATTACK_STATE.GUARD) return;
        (DateTime start, DateTime end) = (player.Time($"{path}.guard_start_time", player.Now), player.Time($"{path}.guard_end_time", player.Now));
        var share = player.Int($"{path}.t_castle_type") == (int)CASTLE_TYPE.UNION_MINE ? 0 : Math.Clamp((player.Now - start) / (end - start), 0, 1);
        foreach (var resource in player.Keys($"{path}.load")) player.Set($"{path}.load.{resource}", (int)(player.Int($"{path}.load.{resource}") * share));
    }

    /// <summary>The way back begins where the team is at that time; it takes along what it has.</summary>
    public static void GoHome(PlayerWriter player, string uid, DateTime from)
    {
        var path = $"{Root}.{uid}";
        ATTACK_STATE state = StateOf(player, uid);
        if (state == ATTACK_STATE.RETURN_HOME) return;
        if (player.Int($"{path}.t_castle_type") == (int)CASTLE_TYPE.CAVE_MONSTER || state == ATTACK_STATE.GATHER)
        {
            SetAway(player, uid, null);
            player.Remove(path);
            return;
        }
        var total = player.Int($"{path}.total_sec");
        var isOnTheWay = state is ATTACK_STATE.START_OUT or ATTACK_STATE.MARCH_JOIN_RALY;
        (int X, int Y) target = (player.Int($"{path}.posx"), player.Int($"{path}.posy"));
        var seconds = isOnTheWay ? total - (int)Math.Clamp((player.Time($"{path}.arrive_time", from) - from).TotalSeconds, 0, total) : SecondsTo(player, target);
        player.Set($"{path}.posx", player.Int($"{path}.a_posx"));
        player.Set($"{path}.posy", player.Int($"{path}.a_posy"));
        player.Set($"{path}.a_posx", target.X);
        player.Set($"{path}.a_posy", target.Y);
        player.Remove($"{path}.guard_start_time");
        player.Remove($"{path}.guard_end_time");
        SetLeg(player, uid, ATTACK_STATE.RETURN_HOME, from, seconds);
        // Who turns round half-way is as far from home as he has come.
        if (isOnTheWay) player.Set($"{path}.total_sec", Math.Max(total, seconds));
        SetAway(player, uid, "go_home");
    }

    /// <summary>Shortens the way that a team has before it.</summary>
    public static void Hurry(PlayerWriter player, string uid, TimeSpan by)
    {
        player.Set($"{Root}.{uid}.arrive_time", player.Time($"{Root}.{uid}.arrive_time", player.Now) - by);
        LiveOn(player);
    }

    /// <summary>Brings all marches to the present.</summary>
    public static void LiveOn(PlayerWriter player)
    {
        foreach (var uid in player.Keys(Root))
            while (player.Has($"{Root}.{uid}") && Step(player, uid)) { }
    }

    private static bool Step(PlayerWriter player, string uid)
    {
        var path = $"{Root}.{uid}";
        DateTime end = player.Time($"{path}.arrive_time", player.Now);
        var isMember = player.Has($"{path}.rally");
        switch (StateOf(player, uid))
        {
            case ATTACK_STATE.GATHER when IsOver(player, end):
                SetLeg(player, uid, ATTACK_STATE.START_OUT, end, player.Int($"{path}.way"));
                return true;
            case ATTACK_STATE.MARCH_JOIN_RALY when IsOver(player, end):
                player.Set($"{path}.state", (int)ATTACK_STATE.ARRIVE);
                // The others have left without him.
                if (end > player.Time($"{path}.leaves", end) + s_early) GoHome(player, uid, end);
                return true;
            case ATTACK_STATE.START_OUT when IsOver(player, end):
                player.Set($"{path}.state", (int)ATTACK_STATE.ARRIVE);
                return true;
            case ATTACK_STATE.ARRIVE when (isMember ? player.Time($"{path}.until", end) : end + Patience) is var last && IsOver(player, last):
                GoHome(player, uid, last);
                return true;
            case ATTACK_STATE.GUARD when IsOver(player, end):
                FindMore(player, path);
                GoHome(player, uid, end);
                return true;
            case ATTACK_STATE.RETURN_HOME when IsOver(player, end):
                Unload(player, uid);
                SetAway(player, uid, null);
                player.Remove(path);
                return false;
            default:
                return false;
        }
    }

    /// <summary>Whoever stays on a field to the end finds something beside what grows there.</summary>
    private static void FindMore(PlayerWriter player, string path)
    {
        if (player.Int($"{path}.t_castle_type") != (int)CASTLE_TYPE.RESOURCE) return;
        var level = player.Int($"{path}.t_level");
        CastleResourceRow? band = player.Tables.Rows<CastleResourceRow>().FirstOrDefault(row =>
            row.Type == (int)CASTLE_TYPE.RESOURCE && row.Level is [var lowest, var highest] && lowest <= level && level <= highest);
        if (band is not null && player.Draw(band.Tree.GetStringList($"{player.Text($"{path}.t_resource_type")}_items")) is var (item, count)) player.Set($"{path}.items.{item}", count);
    }

    private static void Unload(PlayerWriter player, string uid)
    {
        var path = $"{Root}.{uid}";
        JsonTree brought = new JsonTree();
        foreach (var resource in player.Keys($"{path}.load"))
        {
            var count = player.Int($"{path}.load.{resource}");
            if (count <= 0) continue;
            if (resource != "union_score") count += (int)(count * (long)MapBuffs.Percent(player, MapBuffs.Harvest) / 100);
            player.Add(resource, count);
            player.Did("world_map.bring", count, resource);
            brought[resource] = count;
        }
        foreach (var item in player.Keys($"{path}.items"))
        {
            player.GiveItem(item, player.Int($"{path}.items.{item}"));
            brought[item] = player.Int($"{path}.items.{item}");
        }
        if (brought.Count == 0 || player.Role.IsNeighbour) return;
        player.MakeRoom(Returned, uid, MostReturned);
        player.Set($"{Returned}.{uid}", Trees.Of(("castle_type", player.Int($"{path}.t_castle_type")), ("rewards", brought), ("team", player.Tree($"{path}.heroes"))));
    }

    private static bool IsOver(PlayerWriter player, DateTime end) => end <= player.Now + s_early;

    private static string Enter(PlayerWriter player, RELATION_TYPE type, MarchTarget target, (int X, int Y) end, JsonTree team)
    {
        // The owner's uid in it tells members of a rally apart.
        var uid = $"w{Secrets.NewReadable(9)}{(type == RELATION_TYPE.JOIN_JIJIE ? $"_{player.Uid}" : "")}";
        var (x, y) = Land.PlaceOfCastle(player.World, player.Uid);
        player.Set($"{Root}.{uid}", Trees.Of(
            ("uid", uid), ("type", (int)type), ("castle_type", (int)target.Type), ("t_castle_type", (int)target.Type),
            ("a_uid", player.Uid), ("a_name", player.Role.Name), ("a_head_id", player.Role.HeadId), ("a_posx", x), ("a_posy", y),
            ("posx", end.X), ("posy", end.Y), ("t_uid", target.Uid), ("t_name", target.Name), ("t_head_id", target.HeadId),
            ("t_level", target.Level), ("t_resource_type", target.Kind), ("t_quality_type", target.Quality), ("heroes", team)));
        return uid;
    }

    private static void SetLeg(PlayerWriter player, string uid, ATTACK_STATE state, DateTime start, int seconds)
    {
        var path = $"{Root}.{uid}";
        player.Set($"{path}.state", (int)state);
        player.Set($"{path}.start_time", start);
        player.Set($"{path}.arrive_time", start.AddSeconds(seconds));
        player.Set($"{path}.total_sec", seconds);
    }

    // A hero may have left the player since.
    private static void SetAway(PlayerWriter player, string uid, string? absence)
    {
        if (player.Int($"{Root}.{uid}.t_castle_type") == (int)CASTLE_TYPE.CAVE_MONSTER) return;
        foreach (var hero in player.Keys($"{Root}.{uid}.heroes"))
            if (player.Has($"hero.{hero}")) player.SetAbsence(hero, absence);
    }

    private static int SecondsTo(PlayerWriter player, (int X, int Y) target)
    {
        var (x, y) = Land.PlaceOfCastle(player.World, player.Uid);
        return Marching.Seconds(player.Tables, x, y, target.X, target.Y, Lessons.Points(player, Lessons.Strides));
    }
}

/// <summary>Where a team is sent.</summary>
internal sealed record MarchTarget(string Uid, CASTLE_TYPE Type, string Name, int Level, (int X, int Y) Place, string Kind = "", int Quality = 0, string HeadId = "")
{
    public static MarchTarget Of(Land land) => new(land.Uid, land.Type, land.Name, land.Level, land.Place, land.Kind, land.Quality);

    public static MarchTarget Of(Mine mine) => new(mine.Uid, CASTLE_TYPE.UNION_MINE, "s_union_mine", mine.Level, mine.Place, Quality: mine.Grade);

    public static MarchTarget Of(Boss boss) => new(boss.Visit.Uid, CASTLE_TYPE.UNION_BOSS, boss.Name, boss.Monster.GetInt("level"),
        Land.PlaceOfCastle(boss.World, boss.Visit.Book), Quality: int.Parse(boss.Visit.Row, CultureInfo.InvariantCulture));

    public static MarchTarget Of(GameWorld world, Role role) =>
        new(role.Uid, CASTLE_TYPE.PLAYER, role.Name, role.Level, Land.PlaceOfCastle(world, role.Uid), HeadId: role.HeadId);
}
