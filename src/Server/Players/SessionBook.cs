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

    /// <summary>A session that is used begins anew each day: games that are never quit go on for months.</summary>
    private static readonly TimeSpan s_renewal = TimeSpan.FromDays(1);

    private readonly Database _database;
    private readonly ConcurrentDictionary<string, Session> _byDigest;

    /// <summary>The newest last.</summary>
    private readonly Dictionary<string, List<Session>> _byRole;

    // Two devices that enter at once come one after the other, in memory and on disk alike.
    private readonly Lock _opening = new();

    public SessionBook(Database database)
    {
        _database = database;
        List<Session> all = database.Run(Load).GetAwaiter().GetResult();
        _byDigest = new(all.Select(static session => KeyValuePair.Create(session.Digest, session)));
        _byRole = all.GroupBy(static session => session.Role).ToDictionary(static role => role.Key, static role => role.ToList());
    }

    /// <summary>Opens a session for a role and ends the one it had.</summary>
    public async Task<string> Open(string role)
    {
        string token = Secrets.NewToken();
        Session opened = new Session(Secrets.Digest(token), role, ServerClock.MachineNow);
        Task stored;
        lock (_opening)
        {
            if (!_byRole.TryGetValue(role, out List<Session>? own)) _byRole.Add(role, own = []);
            List<Session> ended = own.FindAll(static session => session.IsCurrent), forgotten = own.SkipLast(MostEnded).ToList();
            foreach (Session session in ended) session.IsCurrent = false;
            foreach (Session session in forgotten) _byDigest.TryRemove(session.Digest, out _);
            own.RemoveRange(0, forgotten.Count);
            own.Add(opened);
            _byDigest[opened.Digest] = opened;
            stored = _database.Run(db =>
            {
                foreach (Session session in ended) db.Execute("UPDATE sessions SET current = 0 WHERE digest = ?1", session.Digest);
                foreach (Session session in forgotten) Delete(db, session);
                db.Execute("INSERT INTO sessions (digest, role, opened, current) VALUES (?1, ?2, ?3, 1)", opened.Digest, role, ServerClock.Text(opened.Opened));
            });
        }
        await stored;
        return token;
    }

    /// <summary>The role behind a session; refuses one that has ended or was taken over.</summary>
    public string RoleOf(string token)
    {
        if (!_byDigest.TryGetValue(Secrets.Digest(token), out Session? session) || session.IsOver)
            throw new Refusal("s_error_session_expired");
        if (!session.IsCurrent) throw new Refusal("s_error_login_by_other_devices");
        if (ServerClock.MachineNow - session.Opened > s_renewal) Renew(session);
        return session.Role;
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
        lock (_opening)
        {
            if (!_byRole.Remove(role, out List<Session>? own)) return Task.CompletedTask;
            return Drop(own);
        }
    }

    /// <summary>Forgets those that hold no longer, also of roles that never come back.</summary>
    public Task DropOld()
    {
        lock (_opening)
        {
            List<Session> old = [.. _byDigest.Values.Where(static session => session.IsOver)];
            foreach (string role in old.Select(static session => session.Role).Distinct())
                if (_byRole[role].RemoveAll(static session => session.IsOver) > 0 && _byRole[role].Count == 0) _byRole.Remove(role);
            return Drop(old);
        }
    }

    private void Renew(Session session)
    {
        session.Opened = ServerClock.MachineNow;
        _ = _database.Run(db => db.Execute("UPDATE sessions SET opened = ?2 WHERE digest = ?1", session.Digest, ServerClock.Text(session.Opened)));
    }

    private Task Drop(List<Session> sessions)
    {
        foreach (Session session in sessions) _byDigest.TryRemove(session.Digest, out _);
        return _database.Run(db => sessions.ForEach(session => Delete(db, session)));
    }

    private static void Delete(Statements db, Session session) => db.Execute("DELETE FROM sessions WHERE digest = ?1", session.Digest);

    private static List<Session> Load(Statements db) => db.Rows("SELECT digest, role, opened, current FROM sessions ORDER BY opened",
        row => new Session(row.GetString(0), row.GetString(1), ServerClock.Parse(row.GetString(2), DateTime.UnixEpoch)) { IsCurrent = row.GetBoolean(3) });

    private sealed class Session(string digest, string role, DateTime opened)
    {
        public string Digest => digest;
        public string Role => role;
        public DateTime Opened { get; set; } = opened;
        public bool IsOver => ServerClock.MachineNow - Opened > s_lifetime;
        public bool IsCurrent { get; set; } = true;
    }
}
