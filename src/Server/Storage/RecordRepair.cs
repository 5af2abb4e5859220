using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>
/// Makes a new file out of a damaged one and its newest good copy. The server may be ended at any moment: until the new file is whole the damaged
/// one lies where it was, and the next start begins anew; after that the next start only has to put it in its place.
/// </summary>
internal sealed class RecordRepair(string path)
{
    /// <summary>Settings in the mended file, until a server has told them and ended in order.</summary>
    public const string News = "repair_news";
    public const string KeptAs = "repair_kept_as";

    private const string Whole = ".mended";

    private static readonly string[] s_parts = ["", "-wal", "-shm", "-journal"];

    private readonly string _folder = Path.GetDirectoryName(path)!;
    private readonly string _draft = $"{path}.draft";

    public void Run()
    {
        try
        {
            foreach (string _ in Steps()) { }
        }
        finally
        {
            // It may be what has filled the disk.
            DropDraft();
        }
    }

    /// <summary>Puts a file that was mended in the place of the damaged one.</summary>
    public void Finish()
    {
        foreach (string _ in TakePlace()) { }
    }

    /// <summary>Puts the log aside, or a copy of it where it is still needed.</summary>
    /// <returns>Where it lies.</returns>
    public string KeepLog(bool isNeeded)
    {
        (string log, string kept) = (RecordLog.PathOf(path), RecordLog.PathOf(NameAside()));
        if (!isNeeded)
        {
            File.Move(log, kept);
            return kept;
        }
        try
        {
            File.Copy(log, kept);
            return kept;
        }
        catch (IOException)
        {
            // Each start without room would leave another half.
            File.Delete(kept);
            throw;
        }
    }

    public static string TellOf(string kept) => $" The damaged file is kept as {kept}.";

    /// <summary>After each step the server may be ended, and tests do so.</summary>
    internal IEnumerable<string> Steps()
    {
        string kept = NameAside();
        Queue<string> copies = new(RecordCopies.Of(path));
        while (true)
        {
            DropDraft();
            copies.TryDequeue(out string? copy);
            if (copy is not null) File.Copy(copy, _draft);
            yield return "a copy is there";
            if (TryMend(copy, [.. copies], kept)) break;
            // Nothing that is damaged is thrown away, and this one's place is needed for the next copy.
            if (copy is not null) File.Move(copy, NameAside(besides: kept));
            yield return "the copy was damaged, too";
        }
        yield return "it is mended";
        File.Move(_draft, kept + Whole);
        yield return "it is known to be whole";
        foreach (string step in TakePlace()) yield return step;
    }

    private void DropDraft()
    {
        foreach (string part in s_parts) File.Delete(_draft + part);
    }

    private IEnumerable<string> TakePlace()
    {
        string[] all = Directory.GetFiles(_folder, $"{Path.GetFileName(path)}.*{Whole}");
        // A power cut can leave the name of a file without what was in it.
        foreach (string empty in all.Where(IsEmpty)) File.Delete(empty);
        if (all.FirstOrDefault(File.Exists) is not { } mended) yield break;
        foreach (string part in s_parts)
        {
            if (File.Exists(path + part)) File.Move(path + part, mended[..^Whole.Length] + part, overwrite: true);
            yield return $"the damaged file{part} is put aside";
        }
        File.Move(mended, path);
    }

    /// <returns>False when the copy is damaged as well.</returns>
    private bool TryMend(string? copy, List<string> older, string kept)
    {
        string? time = copy is null ? null : File.GetLastWriteTime(copy).ToString("d MMMM, HH:mm", CultureInfo.InvariantCulture);
        try
        {
            using (Statements db = new Statements(_draft))
            {
                // All of it is in the one file then, which counts only when it is complete.
                db.Execute("PRAGMA journal_mode = DELETE");
                db.Execute("PRAGMA synchronous = OFF");
                Reindex(db);
                Saved saved = Salvage.Take(path, db, copy is null ? [] : [copy, .. older]);
                Schema.Bring(db);
                if (saved != Saved.All) RecordFile.ForgetWhoIsThere(db);
                Note(db, News, "The records of this world were damaged" + (saved, time) switch
                {
                    (Saved.All, _) => ", but all that was in them could be read.",
                    (Saved.Part, null) => ". Whatever could not be read any more is lost.",
                    (Saved.Part, _) => $". Whatever could not be read any more goes on from the copy of {time}.",
                    (_, null) => ", and there was no copy yet. A new world begins.",
                    _ => $". It goes on from the copy of {time}.",
                });
                Note(db, KeptAs, File.Exists(path) ? TellOf(kept) : "");
                Soundness.Require(db);
            }
            using FileStream file = File.OpenWrite(_draft);
            file.Flush(flushToDisk: true);
            return true;
        }
        catch (Exception damage) when (copy is not null && SqliteCode.IsDamage(damage))
        {
            return false;
        }
    }

    private static void Reindex(Statements db)
    {
        try
        {
            db.Execute("REINDEX");
        }
        catch (SqliteException fault) when (fault.SqliteErrorCode == SqliteCode.Constraint)
        {
            throw new InvalidDataException("what must be there only once is there twice", fault);
        }
    }

    public static bool IsEmpty(string file) => !File.Exists(file) || new FileInfo(file).Length == 0;

    private static void Note(Statements db, string name, string value) => db.Execute("INSERT OR REPLACE INTO settings (name, value) VALUES (?1, ?2)", name, value);

    /// <summary>A name that no file has yet: several may be damaged within the same second.</summary>
    private string NameAside(string besides = "")
    {
        string name = $"{path}.damaged-{ServerClock.MachineLocalNow:yyyyMMdd-HHmmss}";
        string free = name;
        for (int twin = 2; free == besides || File.Exists(free) || File.Exists(RecordLog.PathOf(free)); twin++) free = $"{name}-{twin}";
        return free;
    }
}
