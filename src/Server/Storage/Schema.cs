/*
 * Builds the tables of a world and carries an older one forward by an ordered list of steps, with
 * SQLite's user_version counting how many are done. The list joins the SQL texts here to the
 * WorldStep classes; the step at index i leaves the number i + 1. Bring runs what is still to do
 * through TakeSteps, then runs the whole list on an empty database in memory and compares the two
 * schemas. NumberOf only reads the number, from a file where even that may fail.
 */
using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>
/// The number of a world is that of the last step it has taken. The first ones made its tables; whatever changes since is a <see cref="WorldStep"/>.
/// A new world takes them all.
/// </summary>
internal static class Schema
{
    /// <summary>
    /// Eleven texts, so the first WorldStep must bear number 12; a twelfth text here would make
    /// WorldStep.After throw. Worlds that took a text keep its definition, so if it is edited
    /// later, Bring reports the new one as missing.
    /// </summary>
    private static readonly string[] s_tables =
    [
        """
        CREATE TABLE settings (name TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID;

        CREATE TABLE accounts (
            id TEXT PRIMARY KEY,
            username TEXT NOT NULL UNIQUE COLLATE NOCASE,
            password TEXT NOT NULL,
            email TEXT NOT NULL DEFAULT '',
            made_by TEXT NOT NULL DEFAULT '',
            created TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE account_links (
            platform TEXT NOT NULL, user_id TEXT NOT NULL, account TEXT NOT NULL,
            PRIMARY KEY (platform, user_id)) WITHOUT ROWID;
        CREATE TABLE tokens (digest TEXT PRIMARY KEY, account TEXT NOT NULL, expires TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE codes (
            account TEXT NOT NULL, purpose TEXT NOT NULL, digest TEXT NOT NULL, email TEXT NOT NULL,
            expires TEXT NOT NULL, tries INTEGER NOT NULL,
            PRIMARY KEY (account, purpose)) WITHOUT ROWID;

        CREATE TABLE roles (
            uid TEXT PRIMARY KEY, id INTEGER NOT NULL UNIQUE, account TEXT NOT NULL, nation TEXT NOT NULL,
            name TEXT NOT NULL, head_id TEXT NOT NULL, level INTEGER NOT NULL, power INTEGER NOT NULL,
            made_by TEXT NOT NULL, login_time TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE sessions (
            digest TEXT PRIMARY KEY, role TEXT NOT NULL, opened TEXT NOT NULL, current INTEGER NOT NULL) WITHOUT ROWID;

        CREATE TABLE records (id TEXT PRIMARY KEY, seq INTEGER NOT NULL, tree TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE journal (
            record TEXT NOT NULL, seq INTEGER NOT NULL, changes TEXT NOT NULL, message TEXT NOT NULL, reply TEXT NOT NULL,
            PRIMARY KEY (record, seq)) WITHOUT ROWID;
        """,
        """
        CREATE TABLE scores (
            list TEXT NOT NULL, uid TEXT NOT NULL, points INTEGER NOT NULL, time INTEGER NOT NULL,
            PRIMARY KEY (list, uid)) WITHOUT ROWID;
        """,
        """
        CREATE TABLE reports (uid TEXT PRIMARY KEY, summary TEXT NOT NULL, detail TEXT NOT NULL);
        CREATE TABLE report_readers (
            reader TEXT NOT NULL, mode TEXT NOT NULL, time TEXT NOT NULL, report TEXT NOT NULL,
            PRIMARY KEY (reader, mode, time, report)) WITHOUT ROWID;
        CREATE INDEX readers_of_report ON report_readers (report);
        """,
        """
        CREATE TABLE devices (id TEXT PRIMARY KEY, digest TEXT NOT NULL) WITHOUT ROWID;
        """,
        """
        ALTER TABLE roles ADD COLUMN team_power INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE roles ADD COLUMN heroes INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE roles ADD COLUMN nobility INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE roles ADD COLUMN title TEXT NOT NULL DEFAULT '';
        """,
        """
        CREATE TABLE contests (player TEXT PRIMARY KEY, sides TEXT NOT NULL);
        """,
        """
        CREATE TABLE post (number INTEGER PRIMARY KEY, role TEXT NOT NULL, letter TEXT NOT NULL);
        CREATE INDEX post_of_role ON post (role);
        """,
        """
        ALTER TABLE roles ADD COLUMN noble_teams INTEGER NOT NULL DEFAULT 0;
        """,
        """
        CREATE TABLE contest_battles (player TEXT NOT NULL, battle INTEGER NOT NULL, replay TEXT NOT NULL, PRIMARY KEY (player, battle));
        """,
        """
        CREATE INDEX tokens_of_account ON tokens (account, expires);
        """,
        """
        DROP TABLE codes;
        CREATE TABLE codes (
            account TEXT NOT NULL, purpose TEXT NOT NULL, digest TEXT NOT NULL, email TEXT NOT NULL, expires TEXT NOT NULL,
            PRIMARY KEY (account, purpose, digest)) WITHOUT ROWID;
        """,
    ];

    /// <summary>
    /// Must stand below s_tables: static fields are filled in the order of the text, and this one
    /// reads its entries and length.
    /// </summary>
    private static readonly Action<Statements>[] s_steps =
    [
        .. s_tables.Select(static sql => (Action<Statements>)(db => db.Execute(sql))),
        .. WorldStep.After(s_tables.Length).Select(static step => (Action<Statements>)step.Take),
    ];

    /// <summary>The number of a damaged world; that of today where there is none to be read.</summary>
    public static int NumberOf(Statements damaged)
    {
        try
        {
            // A header without a number gives 0, which counts as unreadable and yields the newest
            // number. A number beyond the list is cut to its length: with 21 steps, 15 stays 15,
            // while 0 and 900 both become 21.
            return damaged.First("PRAGMA user_version", static row => row.GetInt32(0)) is > 0 and var number ? Math.Min(number, s_steps.Length) : s_steps.Length;
        }
        catch (SqliteException)
        {
            return s_steps.Length;
        }
    }

    /// <summary>Brings a world up to date, and refuses one from which something is gone.</summary>
    public static void Bring(Statements db)
    {
        TakeSteps(db, s_steps.Length);
        using Statements empty = new Statements(":memory:");
        TakeSteps(empty, s_steps.Length);
        // Compares whole CREATE texts, so a table with other columns counts as missing too;
        // whatever the world has beyond them is let pass.
        if (TablesOf(empty).Except(TablesOf(db)).FirstOrDefault() is { } missing) throw new InvalidDataException($"missing: {missing}");
    }

    /// <summary>Whoever is ended within a step finds the world as it was before.</summary>
    public static void TakeSteps(Statements db, int last)
    {
        int done = db.First("PRAGMA user_version", static row => row.GetInt32(0));
        if (done > s_steps.Length) throw new NewerRecords();
        // A world at 11 begins with index 11, the step numbered 12; one already at last takes
        // nothing.
        for (int step = done; step < last; step++)
        {
            db.Execute("BEGIN");
            // Runs inside the open transaction, and SQLite allows no second BEGIN there, so a step
            // must not open its own.
            s_steps[step](db);
            db.Execute($"PRAGMA user_version = {step + 1}");
            db.Execute("COMMIT");
        }
    }

    /// <summary>
    /// Indexes are listed as well; those SQLite makes for itself have no SQL and are left out.
    /// </summary>
    private static List<string> TablesOf(Statements db) => db.Rows("SELECT sql FROM sqlite_master WHERE sql IS NOT NULL", row => row.GetString(0));
}
