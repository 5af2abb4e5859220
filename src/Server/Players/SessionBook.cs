using System.Collections.Concurrent;
using Dravo.Server.Accounts;
using Dravo.Server.Storage;

namespace Dravo.Server.Players;

/// <summary>
/// Who is in the world. A role has one live session; the one before stays known for a while, so that its device can be
/// told why it was sent out. Sessions outlive a restart of the server.
/// </summary>
internal sealed class SessionBook
{
    /// <summary>Of one role, for devices that still have to hear why they were sent out.</summary>
    private const int MostEnded = 10;

    private static readonly TimeSpan s_lifetime = TimeSpan.FromDays(30);

    private readonly Database _database;
    private readonly ConcurrentDictionary<string, Session> _byDigest;

    // Two devices that enter at once come one after the other, in memory and on disk alike.
    private readonly Lock _opening = new();

    public SessionBook(Database database)
    {
        _database = database;
        _byDigest = new(database.Run(Load).GetAwaiter().GetResult());
    }

    /// <summary>Opens a session for a role and ends the one it had.</summary>
    public async Task<string> Open(string role)
    {
        var token = Secrets.NewToken();
        var digest = Secrets.Digest(token);
        DateTime now = ServerClock.MachineNow;
        Task stored;
        lock (_opening)
        {
            foreach (var (key, session) in _byDigest)
            {
                if (now - session.Opened > s_lifetime) _byDigest.TryRemove(key, out _);
                else if (session.Role == role) session.IsCurrent = false;
            }
            List<string> forgotten = _byDigest.Where(one => one.Value.Role == role).OrderByDescending(static one => one.Value.Opened).Skip(MostEnded).Select(static one => one.Key).ToList();
            foreach (var key in forgotten) _byDigest.TryRemove(key, out _);
            _byDigest[digest] = new Session(role, now);
            stored = _database.Run(db =>
            {
                db.Execute("DELETE FROM sessions WHERE opened < ?1", ServerClock.Text(now - s_lifetime));
                foreach (var key in forgotten) db.Execute("DELETE FROM sessions WHERE digest = ?1", key);
                db.Execute("UPDATE sessions SET current = 0 WHERE role = ?1", role);
                db.Execute("INSERT INTO sessions (digest, role, opened, current) VALUES (?1, ?2, ?3, 1)", digest, role, ServerClock.Text(now));
            });
        }
        await stored;
        return token;
    }

    /// <summary>The role behind a session; refuses one that has ended or was taken over.</summary>
    public string RoleOf(string token)
    {
        if (!_byDigest.TryGetValue(Secrets.Digest(token), out Session? session) || ServerClock.MachineNow - session.Opened > s_lifetime)
            throw new Refusal("s_error_session_expired");
        return session.IsCurrent ? session.Role : throw new Refusal("s_error_login_by_other_devices");
    }

    /// <summary>Also one that has ended a while ago.</summary>
    public bool IsKnown(string token) => _byDigest.ContainsKey(Secrets.Digest(token));

    public bool IsLive(string token, string role) =>
        _byDigest.TryGetValue(Secrets.Digest(token), out Session? session) && session.IsCurrent && session.Role == role;

    /// <summary>Roles that have entered the world last and may still be in it, the latest first.</summary>
    public IEnumerable<string> Latest(TimeSpan within) => _byDigest.Values.Where(session => session.IsCurrent && ServerClock.MachineNow - session.Opened < within)
        .OrderByDescending(static session => session.Opened).Select(static session => session.Role);

    /// <summary>Ends all sessions of a role.</summary>
    public Task Close(string role)
    {
        foreach (var (key, session) in _byDigest)
            if (session.Role == role) _byDigest.TryRemove(key, out _);
        return _database.Run(db => db.Execute("DELETE FROM sessions WHERE role = ?1", role));
    }

    private static List<KeyValuePair<string, Session>> Load(Statements db) => db.Rows(
        "SELECT digest, role, opened, current FROM sessions",
        row => KeyValuePair.Create(row.GetString(0),
            new Session(row.GetString(1), ServerClock.Parse(row.GetString(2), DateTime.UnixEpoch)) { IsCurrent = row.GetBoolean(3) }));

    private sealed class Session(string role, DateTime opened)
    {
        public string Role => role;
        public DateTime Opened => opened;
        public bool IsCurrent { get; set; } = true;
    }
}
