using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>
/// Opens the file with all records, for nobody but this server. A damaged one is put aside, and the newest good copy takes its place; only
/// where there is none a new world begins.
/// </summary>
internal sealed class RecordFile(string path)
{
    private const string IsOpen = "is_open";
    private const string Log = "-wal";

    private static readonly string[] s_parts = ["", Log, "-shm", "-journal"];

    private string? _damaged;

    /// <summary>What was lost and what the world goes on from, for players to read; empty when all was well.</summary>
    public string News { get; private set; } = "";

    /// <summary>Where the damaged file lies; empty when there is none.</summary>
    public string KeptAs { get; private set; } = "";

    public Statements Open()
    {
        Queue<string> copies = new(RecordCopies.Of(path));
        if (IsEmpty && copies.Count > 0) Replace(copies);
        while (true)
        {
            try
            {
                return OpenWhole();
            }
            catch (Exception damage) when (damage is InvalidDataException or SqliteException { SqliteErrorCode: SqliteCode.Error or SqliteCode.Corrupt or SqliteCode.NoDatabase })
            {
                Replace(copies);
            }
        }
    }

    /// <summary>Notes that the file was closed in order.</summary>
    public static void Close(Statements db) => db.Execute("DELETE FROM settings WHERE name = ?1", IsOpen);

    private bool IsEmpty => !File.Exists(path) || new FileInfo(path).Length == 0;

    private Statements OpenWhole()
    {
        var hadLog = File.Exists(path + Log);
        Statements db = new Statements(path);
        try
        {
            db.TakeAlone();
            // Write-ahead log: whatever was committed survives the death of the process without a wait for the disk.
            db.Execute("PRAGMA journal_mode = WAL");
            db.Execute("PRAGMA synchronous = NORMAL");
            db.RequireWhole();
            Schema.Bring(db);
            if (!hadLog && db.First("SELECT 1 FROM settings WHERE name = ?1", row => row.GetInt32(0), IsOpen) == 1 && News.Length == 0)
                News = "The game ended without warning the last time, and its last moments are lost.";
            db.Execute("INSERT OR REPLACE INTO settings (name, value) VALUES (?1, '1')", IsOpen);
            // From here on a missing log can be told from one that there never was.
            db.Execute("PRAGMA wal_checkpoint(TRUNCATE)");
            return db;
        }
        catch
        {
            db.Dispose();
            throw;
        }
    }

    private void Replace(Queue<string> copies)
    {
        var name = $"{path}.damaged-{ServerClock.MachineNow.ToLocalTime():yyyyMMdd-HHmmss}";
        var aside = name;
        // The copy may be damaged, too, and follows within the same second.
        for (var twin = 2; File.Exists(aside); twin++) aside = $"{name}-{twin}";
        foreach (var part in s_parts)
            if (File.Exists(path + part)) File.Move(path + part, aside + part, overwrite: true);
        if (_damaged is null && File.Exists(aside)) KeptAs = $" The damaged file is kept as {aside}.";
        _damaged ??= aside;
        string? time = null;
        if (copies.TryDequeue(out var copy))
        {
            File.Copy(copy, path);
            time = File.GetLastWriteTime(copy).ToString("d MMMM, HH:mm", CultureInfo.InvariantCulture);
        }
        News = "The records of this world were damaged" + (Salvage.Take(_damaged, path), time) switch
        {
            (true, null) => ". Whatever could not be read any more is lost.",
            (true, _) => $". Whatever could not be read any more goes on from the copy of {time}.",
            (_, null) => ", and there was no copy yet. A new world begins.",
            _ => $". It goes on from the copy of {time}.",
        };
    }
}
