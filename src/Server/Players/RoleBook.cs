using System.Security.Cryptography;
using Dravo.Server.Content;
using Dravo.Server.Features;
using Dravo.Server.Storage;

namespace Dravo.Server.Players;

/// <summary>All roles of this server, held in memory. Only to be used while holding the world's lock.</summary>
internal sealed class RoleBook
{
    /// <summary>A new world begins anywhere between these: what a device keeps for a role carries its number, and people play on several servers.</summary>
    private const int LeastId = 100_001, LastBeginning = 900_000;

    private const int Many = 50;

    /// <summary>Stands before the account of a role that its player has given up.</summary>
    private const string Released = "released:";

    private readonly Database _database;
    private readonly Dictionary<string, Role> _byUid;
    private readonly Dictionary<string, Role> _released;
    private long _nextId;

    public RoleBook(Database database)
    {
        _database = database;
        ILookup<bool, Role> all = database.Run(Load).GetAwaiter().GetResult().ToLookup(static role => role.IsReleased);
        _byUid = all[false].ToDictionary(static role => role.Uid);
        foreach (Role role in _byUid.Values) Rank(role);
        _released = all[true].ToDictionary(static role => role.Uid);
        _nextId = _byUid.Values.Concat(_released.Values).Select(static role => role.Id).DefaultIfEmpty(RandomNumberGenerator.GetInt32(LeastId - 1, LastBeginning)).Max() + 1;
    }

    /// <summary>The made-up players, who are roles like all others.</summary>
    public required Neighbours.Village Village { get; init; }

    /// <summary>The roles of people.</summary>
    public IEnumerable<Role> People => _byUid.Values;

    /// <summary>Where they live.</summary>
    public List<string> Nations => [.. People.Select(static role => role.Nation).Distinct()];

    /// <summary>There is always somebody who asks for something, and nothing may keep the others waiting.</summary>
    public bool AreMany => _byUid.Count >= Many;

    /// <summary>People by level and by power. Of two equals the older role stands first.</summary>
    public ScoreList Levels { get; } = new();

    public ScoreList Powers { get; } = new();

    /// <summary>Everybody of a nation.</summary>
    public IEnumerable<Role> In(string nation) =>
        _byUid.Values.Where(role => role.Nation == nation).Concat(Village.In(nation).All.Select(villager => villager.Role));

    /// <summary>Nobody for a neighbour: to be asked where something is limited, ranked or stored.</summary>
    public Role? FindPerson(string uid) => _byUid.GetValueOrDefault(uid);

    public Role? Find(string uid) => _byUid.GetValueOrDefault(uid) ?? Village.Find(uid);

    /// <summary>A role's name and nation. Cheaper than <see cref="Find"/>, which reckons a neighbour's strength.</summary>
    public (string Name, string Nation) Introduce(string uid) => _byUid.GetValueOrDefault(uid) is { } person ? (person.Name, person.Nation)
        : Village.Greet(uid) is { } neighbour ? (neighbour.Name, neighbour.Nation) : ("", "");

    /// <summary>What was once written down of somebody, with the name that he has now. Whoever is gone keeps his.</summary>
    public JsonTree WithName(JsonTree noted)
    {
        JsonTree shown = noted.CopyTrees();
        if (Introduce(noted.GetString("uid")).Name is { Length: > 0 } name) shown["name"] = name;
        return shown;
    }

    /// <summary>Whether that role is still there. Cheaper than <see cref="Find"/>, which reckons a neighbour's strength.</summary>
    public bool Has(string uid) => _byUid.ContainsKey(uid) || Village.Has(uid);

    public IEnumerable<Role> OfAccount(string account) => _byUid.Values.Where(role => role.Account == account);

    /// <summary>Also by one that only looks like it. Whoever has given up a role may still get it back, so only he can have its name again.</summary>
    public bool IsNameTaken(string name, string nation, string account, string except = "")
    {
        string look = NameLook.Of(name);
        return _byUid.Values.Concat(_released.Values.Where(role => role.Account != account))
            .Any(role => role.Nation == nation && role.Uid != except && (role.Look == look || role.Name.Equals(name, StringComparison.OrdinalIgnoreCase)));
    }

    public long TakeId() => _nextId++;

    /// <summary>Adds a role or takes its new values, and returns what is to be written for them.</summary>
    public Action<Statements> Enter(Role role)
    {
        // Neighbours follow from the day.
        if (role.IsNeighbour) return static _ => { };
        _byUid[role.Uid] = role;
        Rank(role);
        Village.GiveWay(role);
        object[] values =
        [
            role.Uid, role.Id, role.Account, role.Nation, role.Name, role.HeadId, role.Level, role.Power, role.MadeBy,
            ServerClock.Text(role.LoginTime), role.TeamPower, role.Heroes, role.Nobility, role.Title, role.NobleTeams,
        ];
        return db => db.Execute(
            """
            INSERT OR REPLACE INTO roles (uid, id, account, nation, name, head_id, level, power, made_by, login_time, team_power, heroes, nobility, title, noble_teams)
            VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9, ?10, ?11, ?12, ?13, ?14, ?15)
            """, values);
    }

    /// <summary>Takes back a new role that could not be stored.</summary>
    public void Forget(Role role) => Leave(role);

    /// <summary>A player gives up a role. It can be given back until it is deleted.</summary>
    public Action<Statements> Release(Role role, DateTime now)
    {
        Leave(role);
        _released[role.Uid] = role;
        role.IsReleased = true;
        role.LoginTime = now;
        return db => db.Execute("UPDATE roles SET account = ?2, login_time = ?3 WHERE uid = ?1", role.Uid, Released + role.Account, ServerClock.Text(role.LoginTime));
    }

    /// <summary>The roles that an account has given up, the latest first.</summary>
    public IEnumerable<Role> ReleasedBy(string account) => _released.Values.Where(role => role.Account == account).OrderByDescending(static role => role.LoginTime);

    public IEnumerable<Role> ReleasedBefore(DateTime time) => _released.Values.Where(role => role.LoginTime < time);

    public Task Restore(Role role)
    {
        _released.Remove(role.Uid);
        _byUid[role.Uid] = role;
        Rank(role);
        role.IsReleased = false;
        return _database.Run(db => db.Execute("UPDATE roles SET account = ?2 WHERE uid = ?1", role.Uid, role.Account));
    }

    /// <summary>Removes a role together with its record and sessions.</summary>
    public Action<Statements> Delete(Role role)
    {
        Leave(role);
        _released.Remove(role.Uid);
        return db =>
        {
            db.Execute("DELETE FROM roles WHERE uid = ?1", role.Uid);
            db.Execute("DELETE FROM scores WHERE uid = ?1", role.Uid);
            db.Execute("DELETE FROM post WHERE role = ?1", role.Uid);
            db.Execute("DELETE FROM records WHERE id = ?1", role.Uid);
            db.Execute("DELETE FROM journal WHERE record = ?1", role.Uid);
            BattleReport.DropAllOf(db, role.Uid);
        };
    }

    private void Rank(Role role)
    {
        if (role.RankedIn != role.Nation)
        {
            // They are counted by nation.
            Levels.Remove(role.Uid);
            Powers.Remove(role.Uid);
            role.RankedIn = role.Nation;
        }
        DateTime made = new DateTime(role.Id, DateTimeKind.Utc);
        Levels.Put(new Score(role.Uid, role.Level, made));
        Powers.Put(new Score(role.Uid, role.Power, made));
    }

    private void Leave(Role role)
    {
        _byUid.Remove(role.Uid);
        Levels.Remove(role.Uid);
        Powers.Remove(role.Uid);
    }

    private static List<Role> Load(Statements db) => db.Rows(
        "SELECT uid, id, account, nation, name, head_id, level, power, made_by, login_time, team_power, heroes, nobility, title, noble_teams FROM roles",
        row => new Role
        {
            Uid = row.GetString(0),
            Id = row.GetInt64(1),
            Account = row.GetString(2) is var account && account.StartsWith(Released, StringComparison.Ordinal) ? account[Released.Length..] : account,
            IsReleased = account.StartsWith(Released, StringComparison.Ordinal),
            Nation = row.GetString(3),
            Name = row.GetString(4),
            HeadId = row.GetString(5),
            Level = row.GetInt32(6),
            Power = row.GetInt32(7),
            MadeBy = row.GetString(8),
            LoginTime = ServerClock.Parse(row.GetString(9), DateTime.UnixEpoch),
            TeamPower = row.GetInt32(10),
            Heroes = row.GetInt32(11),
            Nobility = row.GetInt32(12),
            Title = row.GetString(13),
            NobleTeams = row.GetInt32(14),
        });
}
