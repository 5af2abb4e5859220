using System.Collections.Concurrent;
using System.Net;
using Dravo.Server.Storage;

namespace Dravo.Server.Accounts;

/// <summary>Accounts, their login tokens and mailed codes. Hashing passwords is slow, so nothing here holds the world's lock.</summary>
internal sealed class AccountBook(Database database, ServerClock clock, int passwordRounds)
{
    /// <summary>Name under which the game's own accounts appear as a login platform.</summary>
    public const string Platform = "qarvo";

    /// <summary>The same for players who only have their device, whichever platform has told so.</summary>
    public const string Device = "device";

    /// <summary>So many that nobody finds it by trying: where tries are counted, a stranger uses up those of the owner.</summary>
    private const int LettersOfCode = 10;

    private const int LongestId = 64;
    private const int ShortestSecret = 32;
    private const int TokensKept = 10_000;

    /// <summary>So many logins of one account hold at once: whoever logs in again and again leaves no more.</summary>
    private const int TokensOfAccount = 20;

    /// <summary>Players who may begin within an hour in one place, such as a school.</summary>
    private const int MostNewcomers = 300;

    /// <summary>Platforms that also take players who only have their device.</summary>
    private static readonly string[] s_ofDevices = [Device, "mobile", "google", "google-play"];

    private static readonly TimeSpan s_tokenLifetime = TimeSpan.FromDays(7);

    /// <summary>For so long somebody who has typed his password need not do it again; a mailed code may take its time.</summary>
    private static readonly TimeSpan s_proofLifetime = TimeSpan.FromMinutes(15);
    public static readonly TimeSpan CodeLifetime = TimeSpan.FromMinutes(10);

    // Compared when a name is unknown, so that the time an answer takes does not tell which names exist.
    private readonly Lazy<string> _nobodysHash = new(() => Secrets.HashPassword(Secrets.NewToken(), passwordRounds));
    private readonly ConcurrentDictionary<string, (string Account, DateTime Expires)> _tokens = new();

    private readonly PasswordTurns _turns = new();
    private readonly Tally _newcomers = new(MostNewcomers, TimeSpan.FromHours(1), "s_many_newcomers");

    /// <summary>What begins here stays in the records, so nobody may begin without an end. Whoever is on this machine is at home.</summary>
    public void Welcome(string from)
    {
        if (IPAddress.TryParse(from, out IPAddress? address) && IPAddress.IsLoopback(address)) return;
        _newcomers.Check(from);
        _newcomers.Add(from);
    }

    public Task<Account?> Find(string username) => database.Run(db => db.First(
        "SELECT id, username, password, email, made_by FROM accounts WHERE username = ?1", Read, username));

    public Task<Account?> FindById(string id) => database.Run(db => db.First(
        "SELECT id, username, password, email, made_by FROM accounts WHERE id = ?1", Read, id));

    /// <summary>The account with that name and password, or null.</summary>
    /// <param name="from">Address of whoever tries.</param>
    public async Task<Account?> LogIn(string username, string password, string from)
    {
        string name = username.ToUpperInvariant();
        _turns.RequirePatience(from, name);
        Account? account = await Find(username);
        if (await _turns.Take(from, () => Secrets.IsPassword(password, account?.PasswordHash ?? _nobodysHash.Value))) return account;
        _turns.NoteWrong(from, name);
        return null;
    }

    /// <summary>A new account, or null when the name is taken.</summary>
    /// <param name="from">Address of whoever asks; null for a guest, whose random password nobody finds by trying.</param>
    public async Task<Account?> Register(string username, string password, string message, string? from)
    {
        string hash = from is null
            ? Secrets.HashPassword(password, rounds: 1)
            : await _turns.Take(from, () => Secrets.HashPassword(password, passwordRounds));
        Account account = new Account($"u{Secrets.NewReadable(11)}", username, hash, "", message);
        int added = await database.Run(db => db.Execute(
            "INSERT OR IGNORE INTO accounts (id, username, password, made_by, created) VALUES (?1, ?2, ?3, ?4, ?5)",
            account.Id, account.Username, account.PasswordHash, message, ServerClock.Text(clock.UtcNow)));
        return added == 1 ? account : null;
    }

    public async Task<string> NewToken(string account)
    {
        string token = Secrets.NewToken();
        string digest = Secrets.Digest(token);
        DateTime expires = ServerClock.MachineNow + s_tokenLifetime;
        List<string> forgotten = await database.Run(db =>
        {
            db.Execute("INSERT INTO tokens (digest, account, expires) VALUES (?1, ?2, ?3)", digest, account, ServerClock.Text(expires));
            return db.Rows("""
                DELETE FROM tokens WHERE digest IN (SELECT digest FROM tokens WHERE account = ?1 ORDER BY expires DESC LIMIT -1 OFFSET ?2) RETURNING digest
                """, static row => row.GetString(0), account, TokensOfAccount);
        });
        foreach (string old in forgotten) _tokens.TryRemove(old, out _);
        if (_tokens.Count >= TokensKept) _tokens.Clear();
        _tokens[digest] = (account, expires);
        return token;
    }

    /// <summary>Forgets the tokens that hold no longer.</summary>
    public Task DropOldTokens() => database.Run(static db => db.Execute("DELETE FROM tokens WHERE expires < ?1", ServerClock.Text(ServerClock.MachineNow)));

    /// <summary>The account that a login token belongs to, or null.</summary>
    public Task<string?> OwnerOf(string token) => OwnerOf(token, s_tokenLifetime);

    /// <summary>The same for somebody who has given the password a moment ago.</summary>
    public Task<string?> OwnerByPassword(string token) => OwnerOf(token, s_proofLifetime);

    private async Task<string?> OwnerOf(string token, TimeSpan lifetime)
    {
        if (token.Length == 0) return null;
        string digest = Secrets.Digest(token);
        if (!_tokens.TryGetValue(digest, out (string Account, DateTime Expires) known))
        {
            known = await database.Run(db => db.First("SELECT account, expires FROM tokens WHERE digest = ?1",
                row => (row.GetString(0), ServerClock.Parse(row.GetString(1), DateTime.UnixEpoch)), digest));
            if (known.Account is null) return null;
            _tokens[digest] = known;
        }
        return known.Expires - s_tokenLifetime + lifetime > ServerClock.MachineNow ? known.Account : null;
    }

    /// <summary>Whether somebody can sign in there without a channel that proves who he is: by a name of this server, or by his device.</summary>
    public static bool KnowsVisitorsOf(string platform) => TakesNamesOfHere(platform) || s_ofDevices.Contains(platform);

    /// <summary>Whether the accounts of a platform are those of this server.</summary>
    public static bool TakesNamesOfHere(string platform) => platform is Platform or "welmo";

    /// <summary>
    /// Somebody who signs in elsewhere than on the game's own platform: through a channel that signs with the same key, or with a
    /// device, whose secret counts from its first login on. Null when nothing is proved.
    /// </summary>
    public async Task<(string Platform, string User)?> VisitorOf(string platform, string user, string token, string key, string from)
    {
        // Some channels write it with percent signs.
        if (ChannelProof.UserOf(key, platform, Uri.UnescapeDataString(token)) is { } proved) return (platform, proved);
        if (!s_ofDevices.Contains(platform) || user.Length is 0 or > LongestId || token.Length < ShortestSecret) return null;
        if (await database.Run(db => db.First("SELECT 1 FROM devices WHERE id = ?1", row => row.GetInt32(0), user)) == 0) Welcome(from);
        string digest = Secrets.Digest(token);
        bool isTheirs = await database.Run(db =>
        {
            db.Execute("INSERT OR IGNORE INTO devices (id, digest) VALUES (?1, ?2)", user, digest);
            return db.First("SELECT 1 FROM devices WHERE id = ?1 AND digest = ?2", row => row.GetInt32(0), user, digest) == 1;
        });
        return isTheirs ? (Device, user) : null;
    }

    /// <summary>Sets a new password and ends all logins made with the old one.</summary>
    /// <param name="session">Of whoever asks for it.</param>
    /// <param name="change">What the disk takes with it, or neither.</param>
    public async Task SetPassword(string account, string password, string session, Action<Statements>? change = null)
    {
        string hash = await _turns.Take(account, () => Secrets.HashPassword(password, passwordRounds));
        await EndLogins(account, "", session, change + (db => db.Execute("UPDATE accounts SET password = ?2 WHERE id = ?1", account, hash)));
    }

    /// <summary>Ends all logins of an account but that of one token, and all sessions in its castles but in the one where that session is live.</summary>
    /// <param name="change">The reason for it: the disk takes all or nothing, or somebody who was sent out would be inside again after a restart.</param>
    public async Task EndLogins(string account, string exceptToken, string exceptSession = "", Action<Statements>? change = null)
    {
        string kept = Secrets.Digest(exceptToken);
        await database.Run(db =>
        {
            change?.Invoke(db);
            db.Execute("DELETE FROM tokens WHERE account = ?1 AND digest <> ?2", account, kept);
            db.Execute(
                """
                DELETE FROM sessions WHERE role IN (SELECT uid FROM roles WHERE account = IFNULL((SELECT account FROM account_links WHERE platform = ?2 AND user_id = ?1), ?1))
                AND role NOT IN (SELECT role FROM sessions WHERE digest = ?3 AND current = 1)
                """,
                account, Platform, Secrets.Digest(exceptSession));
        });
        foreach ((string digest, (string Account, DateTime Expires) owner) in _tokens)
            if (owner.Account == account && digest != kept) _tokens.TryRemove(digest, out _);
    }

    public static Action<Statements> SetEmail(string account, string email) =>
        db => db.Execute("UPDATE accounts SET email = ?2 WHERE id = ?1", account, email);

    /// <summary>
    /// A new code to be mailed. Those before hold on: whoever has one asked for in somebody else's name makes none of his letters worthless. Null
    /// when the last one was sent too short a time ago.
    /// </summary>
    public async Task<string?> NewCode(string account, string purpose, string email, int secondsBetween)
    {
        string code = Secrets.NewReadable(LettersOfCode);
        DateTime now = clock.UtcNow;
        int added = await database.Run(db =>
        {
            db.Execute("DELETE FROM codes WHERE account = ?1 AND expires <= ?2", account, ServerClock.Text(now));
            return db.Execute(
                """
                INSERT INTO codes (account, purpose, digest, email, expires) SELECT ?1, ?2, ?3, ?4, ?5
                WHERE NOT EXISTS (SELECT 1 FROM codes WHERE account = ?1 AND purpose = ?2 AND expires >= ?6)
                """,
                account, purpose, Secrets.Digest(account + code), email, ServerClock.Text(now + CodeLifetime),
                ServerClock.Text(now + CodeLifetime - TimeSpan.FromSeconds(secondsBetween)));
        });
        return added == 1 ? code : null;
    }

    public Task<bool> IsCode(string account, string purpose, string code, string email) => database.Run(db => db.First(
        "SELECT 1 FROM codes WHERE account = ?1 AND purpose = ?2 AND digest = ?3 AND email = ?4 AND expires > ?5",
        row => row.GetInt32(0), account, purpose, Secrets.Digest(account + code.Trim().ToLowerInvariant()), email, ServerClock.Text(clock.UtcNow)) == 1);

    /// <summary>Forgets a code that couldn't be mailed.</summary>
    public Task TakeBack(string account, string code) =>
        database.Run(db => db.Execute("DELETE FROM codes WHERE account = ?1 AND digest = ?2", account, Secrets.Digest(account + code)));

    /// <summary>A code is struck together with what it was for: whoever reads that it failed can use it again.</summary>
    public static Action<Statements> DropCode(string account, string purpose) =>
        db => db.Execute("DELETE FROM codes WHERE account = ?1 AND purpose = ?2", account, purpose);

    /// <summary>The account to whose castles a user of a login platform is led, or null.</summary>
    public Task<string?> LinkedTo(string platform, string userId) => database.Run(db => db.First(
        "SELECT account FROM account_links WHERE platform = ?1 AND user_id = ?2", row => row.GetString(0), platform, userId));

    public Task<List<(string Platform, string User)>> LinksOf(string account) => database.Run(db => db.Rows(
        "SELECT platform, user_id FROM account_links WHERE account = ?1", row => (row.GetString(0), row.GetString(1)), account));

    /// <returns>False when the user is led somewhere already.</returns>
    public Task<bool> Link(string platform, string user, string account) => database.Run(db => db.Execute(
        "INSERT OR IGNORE INTO account_links (platform, user_id, account) VALUES (?1, ?2, ?3)", platform, user, account) == 1);

    public Task<bool> Unlink(string platform, string user, string account) => database.Run(db => db.Execute(
        "DELETE FROM account_links WHERE platform = ?1 AND user_id = ?2 AND account = ?3", platform, user, account) == 1);

    private static Account Read(Microsoft.Data.Sqlite.SqliteDataReader row) =>
        new(row.GetString(0), row.GetString(1), row.GetString(2), row.GetString(3), row.GetString(4));
}
