using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>
/// Opens the file with all records, for nobody but this server. A damaged one is mended from the newest good copy; only where there is none a
/// new world begins.
/// </summary>
internal sealed class RecordFile(string path) : IDisposable
{
    private const string IsDamaged = "is_damaged";

    /// <summary>A larger world is read while it runs, whenever it is copied: at the start all players would wait for that.</summary>
    private const int MostReadAtStart = 50_000_000;

    private FileStream? _turn;

    /// <summary>What was lost and what the world goes on from, for players to read; empty when all was well.</summary>
    public string News { get; private set; } = "";

    /// <summary>Where the damaged file lies; empty when there is none.</summary>
    public string KeptAs { get; private set; } = "";

    public Statements Open()
    {
        _turn = TakeTurn();
        try
        {
            return OpenNewest();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>To be called when the file is closed.</summary>
    public void Dispose() => _turn?.Dispose();

    /// <summary>Something in the open file can't be read: the next start mends it.</summary>
    public static void NoteDamage(Statements db) => db.Execute("INSERT OR REPLACE INTO settings (name, value) VALUES (?1, '1')", IsDamaged);

    /// <summary>Whoever was here has read the news.</summary>
    public static void Close(Statements db) => db.Execute("DELETE FROM settings WHERE name IN (?1, ?2)", RecordRepair.News, RecordRepair.KeptAs);

    /// <summary>For a world that goes back in time: games that stay open would go on with what it no longer holds. So everybody comes in anew.</summary>
    public static void ForgetWhoIsThere(Statements db) => db.Execute("DELETE FROM sessions");

    /// <summary>There was a world, and its file is gone or has nothing in it.</summary>
    private bool IsLost() => RecordRepair.IsEmpty(path) && (File.Exists(path) || File.Exists(RecordLog.PathOf(path)) || RecordCopies.Of(path).Any());

    /// <summary>
    /// From now on nobody else touches the file or its log. Whoever starts the game a second time, because a repair takes so long, must not begin
    /// one of his own either.
    /// </summary>
    private FileStream TakeTurn()
    {
        try
        {
            return new FileStream($"{path}.turn", FileMode.OpenOrCreate, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose);
        }
        catch (IOException) when (File.Exists($"{path}.turn"))
        {
            throw new SqliteException("somebody else opens the records", SqliteCode.Busy);
        }
    }

    private Statements OpenNewest()
    {
        RecordRepair repair = new RecordRepair(path);
        // Somebody may have ended the last server while it mended.
        repair.Finish();
        RecordLog log = new RecordLog(path);
        if (log.IsForeign || log.HasUnread) KeptAs = RecordRepair.TellOf(repair.KeepLog(isNeeded: !log.IsForeign));
        if (IsLost() || log.IsShort && RecordCopies.Of(path).FirstOrDefault() is { } copy && WorldNumber.In(copy) > log.Number) repair.Run();
        try
        {
            return OpenWhole(log.IsShort);
        }
        catch (Exception damage) when (SqliteCode.IsDamage(damage))
        {
            repair.Run();
            return OpenWhole(log.IsShort);
        }
    }

    private Statements OpenWhole(bool isShort)
    {
        bool isGone = RecordRepair.IsEmpty(path) && File.Exists(Path.Combine(Path.GetDirectoryName(path)!, ServerLog.FileName));
        Statements db = new Statements(path);
        try
        {
            db.TakeAlone();
            // Write-ahead log: whatever was committed survives the death of the process without a wait for the disk.
            db.Execute("PRAGMA journal_mode = WAL");
            db.Execute("PRAGMA synchronous = NORMAL");
            // A log must not begin anew before that is noted.
            db.Execute("PRAGMA wal_autocheckpoint = 0");
            db.RequireWhole();
            Schema.Bring(db);
            if (new FileInfo(path).Length <= MostReadAtStart || Read(db, IsDamaged).Length > 0) Soundness.Require(db);
            if (isGone) News = "The records of this world are gone, and there is no copy. A new world begins.";
            if (isShort) News = "The game ended without warning the last time, and its last moments may be lost.";
            if (KeptAs.Length > 0) ForgetWhoIsThere(db); // the log was damaged just now
            if (Read(db, RecordRepair.News) is { Length: > 0 } news) (News, KeptAs) = ($"{news} {News}".TrimEnd(), Read(db, RecordRepair.KeptAs));
            db.Execute("DELETE FROM settings WHERE name = ?1", IsDamaged);
            // From here on a log that is missing can be told from one that there never was.
            RecordLog.BeginAnew(db);
            return db;
        }
        catch
        {
            db.Dispose();
            // A world that couldn't begin isn't one that is lost.
            if (RecordRepair.IsEmpty(path)) File.Delete(path);
            throw;
        }
    }

    private static string Read(Statements db, string setting) => db.First("SELECT value FROM settings WHERE name = ?1", static row => row.GetString(0), setting) ?? "";
}
