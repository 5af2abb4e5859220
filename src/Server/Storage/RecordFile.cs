using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>
/// Opens the file with all records, for nobody but this server. A damaged one is mended from the newest good copy; only where there is none a
/// new world begins.
/// </summary>
internal sealed class RecordFile(string path)
{
    private const string IsOpen = "is_open";
    private const string IsDamaged = "is_damaged";

    /// <summary>A larger world is read while it runs, whenever it is copied: at the start all players would wait for that.</summary>
    private const int MostReadAtStart = 50_000_000;

    private const string Log = "-wal";

    /// <summary>What was lost and what the world goes on from, for players to read; empty when all was well.</summary>
    public string News { get; private set; } = "";

    /// <summary>Where the damaged file lies; empty when there is none.</summary>
    public string KeptAs { get; private set; } = "";

    public Statements Open()
    {
        using FileStream turn = TakeTurn();
        RecordRepair repair = new RecordRepair(path);
        // Somebody may have ended the last server while it mended.
        repair.Finish();
        if (RecordRepair.IsEmpty(path) && RecordCopies.Of(path).Any()) repair.Run();
        try
        {
            return OpenWhole();
        }
        catch (Exception damage) when (SqliteCode.IsDamage(damage))
        {
            repair.Run();
            return OpenWhole();
        }
    }

    /// <summary>Something in the open file can't be read: the next start mends it.</summary>
    public static void NoteDamage(Statements db) => db.Execute("INSERT OR REPLACE INTO settings (name, value) VALUES (?1, '1')", IsDamaged);

    /// <summary>Notes that the file was closed in order.</summary>
    public static void Close(Statements db) => db.Execute("DELETE FROM settings WHERE name IN (?1, ?2, ?3)", IsOpen, RecordRepair.News, RecordRepair.KeptAs);

    /// <summary>Whoever starts the game a second time, because a repair takes so long, must not begin one of his own.</summary>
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

    private Statements OpenWhole()
    {
        var hadLog = !RecordRepair.IsEmpty(path + Log);
        Statements db = new Statements(path);
        try
        {
            db.TakeAlone();
            // Write-ahead log: whatever was committed survives the death of the process without a wait for the disk.
            db.Execute("PRAGMA journal_mode = WAL");
            db.Execute("PRAGMA synchronous = NORMAL");
            db.RequireWhole();
            Schema.Bring(db);
            if (new FileInfo(path).Length <= MostReadAtStart || Read(db, IsDamaged).Length > 0) Soundness.Require(db);
            News = Read(db, RecordRepair.News);
            KeptAs = Read(db, RecordRepair.KeptAs);
            if (!hadLog && Read(db, IsOpen).Length > 0 && News.Length == 0) News = "The game ended without warning the last time, and its last moments are lost.";
            db.Execute("DELETE FROM settings WHERE name = ?1", IsDamaged);
            NoteOpen(db);
            // From here on a log that is missing or empty can be told from one that there never was.
            db.Execute("PRAGMA wal_checkpoint(TRUNCATE)");
            NoteOpen(db);
            return db;
        }
        catch
        {
            db.Dispose();
            throw;
        }
    }

    private static void NoteOpen(Statements db) => db.Execute("INSERT OR REPLACE INTO settings (name, value) VALUES (?1, '1')", IsOpen);

    private static string Read(Statements db, string setting) => db.First("SELECT value FROM settings WHERE name = ?1", static row => row.GetString(0), setting) ?? "";
}
