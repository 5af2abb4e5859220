using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>
/// A guild as anybody may read it. Guilds of people and of neighbours are alike; of those that nobody has touched yet nothing
/// is stored. Changes go through <see cref="GuildChanges"/>.
/// </summary>
internal sealed class Guild
{
    private readonly GameWorld _world;
    private readonly JsonTree? _made;

    private Guild(GameWorld world, string uid, JsonTree? made) => (_world, Uid, _made) = (world, uid, made);

    public string Uid { get; }
    public string Nation => Record.GetString("nation");
    public string Name => Record.GetString("name");
    public string Logo => Record.GetString("logo");
    public string Notice => Record.GetString("notice");

    /// <summary>Should the leader be gone, whoever has been there longest stands in for him, people first.</summary>
    public string LeaderUid => Record.GetString("leader_uid") is var leader && Record.GetSubJsonTree("members") is { } members && IsThere(members, leader) ? leader : Members.OrderBy(_world.Village.Has).FirstOrDefault("");

    public bool TakesEverybody => Record.GetBool("auto_join", false);
    public IReadOnlyList<string> Members => Names("members");

    /// <summary>Those who wait for the leader's answer.</summary>
    public IReadOnlyList<string> Applicants => Names("requests");

    /// <summary>Of all members together.</summary>
    public int Power => (int)Math.Min(int.MaxValue, Members.Sum(uid => (long)(_world.Roles.Find(uid)?.Power ?? 0)));

    public bool IsFull => Members.Count >= _world.Tables.Misc.UnionMaxMembers;

    public bool IsLedByNeighbour => _world.Village.Has(LeaderUid);

    public bool HasPeople => !Members.All(_world.Village.Has);

    /// <summary>The guild with that id; null when there is none, or no longer.</summary>
    public static Guild? Find(GameWorld world, string gid)
    {
        int dash = gid.LastIndexOf('-');
        if (dash < 2 || world.Nations.IndexOf(gid[1..dash]) < 0) return null;
        string nation = gid[1..dash];
        if (world.Records.Get($"shared:{ListOf(nation)}").Tree.GetBool($"guilds.{gid}", false)) return new Guild(world, gid, null);
        return world.Village.Guilds(nation).FirstOrDefault(guild => guild.Uid == gid) is { } made ? new Guild(world, gid, made.Record) : null;
    }

    /// <summary>The guild of a role; null when he is in none.</summary>
    public static Guild? Of(GameWorld world, string uid) => Find(world, GidOf(world, uid));

    public static string GidOf(GameWorld world, string uid) => world.Records.Get(uid).Tree.GetString("guild.gid");

    /// <summary>All guilds of a nation, ready for lists, which show how strong they are.</summary>
    public static List<Guild> In(GameWorld world, string nation)
    {
        // The whole village is reckoned at once, on all cores.
        _ = world.Village.In(nation).All;
        return Known(world, nation);
    }

    /// <summary>The same for whoever doesn't ask for their power, which takes long.</summary>
    public static List<Guild> Known(GameWorld world, string nation)
    {
        List<string> all = [.. (world.Records.Get($"shared:{ListOf(nation)}").Tree.GetSubJsonTree("guilds")?.GetKeys() ?? []).Union(world.Village.Guilds(nation).Select(static guild => guild.Uid))];
        Bring(world, all);
        return all.Select(gid => Find(world, gid)).OfType<Guild>().Where(guild => guild.Members.Count > 0).ToList();
    }

    /// <summary>For a rule that is about to read several.</summary>
    public static void Bring(GameWorld world, IEnumerable<string> gids) => world.Records.Bring(gids.Select(RecordOf));

    /// <summary>What the client shows of its own guild.</summary>
    public JsonTree Describe() => Trees.Of(
        ("uid", Uid), ("name", Name), ("logo", Logo), ("leader_uid", LeaderUid), ("leader_name", _world.Roles.Find(LeaderUid)?.Name ?? ""),
        ("t_cp", Power), ("notice", Notice), ("auto_join", TakesEverybody), ("mc", Members.Count));

    public static string ListOf(string nation) => $"guilds:{nation}";

    private static string RecordOf(string gid) => $"shared:guild:{gid}";

    private JsonTree Record => _world.Records.Get(RecordOf(Uid)).Tree is var stored && (_made is null || stored.HaveProperty("nation")) ? stored : _made;

    // Some may have given up their roles.
    private List<string> Names(string list) =>
        Record.GetSubJsonTree(list) is { } names ? names.GetKeys().FindAll(uid => IsThere(names, uid)) : [];

    private bool IsThere(JsonTree names, string uid) => names.HaveOwnValue(uid) && _world.Roles.Has(uid);

    /// <summary>The record as it is, for whoever is about to change it for the first time.</summary>
    internal JsonTree Copy() => Record.CopyTrees();
}
