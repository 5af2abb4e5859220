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

    /// <summary>A team that nobody calls to battle for so long goes home.</summary>
    private static readonly TimeSpan s_patience = TimeSpan.FromHours(12);

    // Countdowns of clients end up to a second early.
    private static readonly TimeSpan s_early = TimeSpan.FromSeconds(1);

    /// <summary>Sends heroes to a target. With <paramref name="isThere"/> they stand before it at once.</summary>
    public static string Start(PlayerWriter player, MarchTarget target, JsonTree team, bool isThere)
    {
        var uid = $"w{Secrets.NewReadable(9)}";
        var (x, y) = Land.PlaceOfCastle(player.World, player.Uid);
        var seconds = isThere ? 0 : SecondsTo(player, target.Place);
        JsonTree march = Trees.Of(
            ("uid", uid), ("type", (int)RELATION_TYPE.SINGLE_PLAYER), ("castle_type", (int)target.Type), ("t_castle_type", (int)target.Type),
            ("a_uid", player.Uid), ("a_name", player.Role.Name), ("a_head_id", player.Role.HeadId), ("a_posx", x), ("a_posy", y),
            ("posx", target.Place.X), ("posy", target.Place.Y), ("t_uid", target.Uid), ("t_name", target.Name), ("t_head_id", target.HeadId),
            ("t_level", target.Level), ("t_resource_type", target.Kind), ("t_quality_type", target.Quality), ("heroes", team));
        player.Set($"{Root}.{uid}", march);
        SetLeg(player, uid, isThere ? ATTACK_STATE.ARRIVE : ATTACK_STATE.START_OUT, player.Now, seconds);
        // Monsters in caves wait for whoever comes, also between two marches.
        if (target.Type != CASTLE_TYPE.CAVE_MONSTER) SetAway(player, uid, "start_out");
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

    /// <summary>Gathers at the target until a time, then brings home what it yields.</summary>
    public static void Guard(PlayerWriter player, string uid, DateTime end, string resource, int amount)
    {
        var path = $"{Root}.{uid}";
        player.Set($"{path}.state", (int)ATTACK_STATE.GUARD);
        player.Set($"{path}.guard_start_time", player.Now);
        player.Set($"{path}.guard_end_time", end);
        player.Set($"{path}.arrive_time", end);
        player.Set($"{path}.load", Trees.Of((resource, amount)));
        SetAway(player, uid, "guarding");
    }

    /// <summary>Whoever leaves a field early takes what he has gathered by then.</summary>
    public static void LeaveField(PlayerWriter player, string uid)
    {
        var path = $"{Root}.{uid}";
        if (StateOf(player, uid) != ATTACK_STATE.GUARD) return;
        (DateTime start, DateTime end) = (player.Time($"{path}.guard_start_time", player.Now), player.Time($"{path}.guard_end_time", player.Now));
        var share = Math.Clamp((player.Now - start) / (end - start), 0, 1);
        foreach (var resource in player.Keys($"{path}.load")) player.Set($"{path}.load.{resource}", (int)(player.Int($"{path}.load.{resource}") * share));
    }

    /// <summary>The way back begins where the team is at that time; it takes along what it has.</summary>
    public static void GoHome(PlayerWriter player, string uid, DateTime from)
    {
        var path = $"{Root}.{uid}";
        if (player.Int($"{path}.t_castle_type") == (int)CASTLE_TYPE.CAVE_MONSTER)
        {
            player.Remove(path);
            return;
        }
        var total = player.Int($"{path}.total_sec");
        var isOnTheWay = StateOf(player, uid) == ATTACK_STATE.START_OUT;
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
        switch (StateOf(player, uid))
        {
            case ATTACK_STATE.START_OUT when IsOver(player, end):
                player.Set($"{path}.state", (int)ATTACK_STATE.ARRIVE);
                return true;
            case ATTACK_STATE.ARRIVE when IsOver(player, end + s_patience):
                GoHome(player, uid, end + s_patience);
                return true;
            case ATTACK_STATE.GUARD when IsOver(player, end):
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

    private static void Unload(PlayerWriter player, string uid)
    {
        foreach (var (resource, amount) in player.Tree($"{Root}.{uid}.load") ?? JsonTree.Empty)
        {
            var count = Convert.ToInt32(amount, CultureInfo.InvariantCulture);
            player.Add(resource, count);
            player.Did("world_map.bring", count, resource);
        }
    }

    private static bool IsOver(PlayerWriter player, DateTime end) => end <= player.Now + s_early;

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

    public static MarchTarget Of(GameWorld world, Role role) =>
        new(role.Uid, CASTLE_TYPE.PLAYER, role.Name, role.Level, Land.PlaceOfCastle(world, role.Uid), HeadId: role.HeadId);
}
