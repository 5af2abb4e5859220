using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>Copies of the file with all records: the last state of each of the last days, made every hour while the server runs.</summary>
internal sealed class RecordCopies : IDisposable
{
    private const int DaysKept = 3;

    private static readonly TimeSpan s_pause = TimeSpan.FromHours(1);

    private readonly string _file;
    private readonly Database _database;
    private readonly ServerLog _log;
    private readonly CancellationTokenSource _ending = new();
    private readonly Task _making;

    /// <param name="rush">How long players still come back after the start: reading everything would make them wait.</param>
    public RecordCopies(string file, Database database, ServerLog log, TimeSpan rush)
    {
        (_file, _database, _log) = (file, database, log);
        _making = Task.Run(() => MakeHourly(rush));
    }

    /// <summary>The copies of a file, the newest first.</summary>
    public static IEnumerable<string> Of(string file)
    {
        try
        {
            return Directory.GetFiles(FolderOf(file), "*.db").Where(static copy => !RecordRepair.IsEmpty(copy)).OrderBy(IsAhead).ThenByDescending(File.GetLastWriteTimeUtc);
        }
        catch (DirectoryNotFoundException)
        {
            return [];
        }
        catch (Exception closed) when (closed is IOException or UnauthorizedAccessException)
        {
            throw new ClosedCopies(closed);
        }
    }

    /// <summary>Made while the clock was wrong: it may be older than any other.</summary>
    private static bool IsAhead(string copy) => File.GetLastWriteTimeUtc(copy) > ServerClock.MachineNow + s_pause;

    public void Dispose()
    {
        _ending.Cancel();
        _making.Wait();
        _ending.Dispose();
    }

    private static string FolderOf(string file) => Path.Combine(Path.GetDirectoryName(file)!, "copies");

    private async Task MakeHourly(TimeSpan rush)
    {
        try
        {
            await Task.Delay(rush, _ending.Token);
            await Make(static file => Of(file).FirstOrDefault() is not { } last || IsAhead(last) || ServerClock.MachineNow - File.GetLastWriteTimeUtc(last) > s_pause);
            using PeriodicTimer hours = new PeriodicTimer(s_pause);
            while (await hours.WaitForNextTickAsync(_ending.Token)) await Make(static _ => true);
        }
        catch (OperationCanceledException)
        {
        }
    }

    /// <param name="isDue">A folder that can't be read is told like a copy that can't be made, and tried again in an hour.</param>
    private async Task Make(Func<string, bool> isDue)
    {
        try
        {
            if (!isDue(_file)) return;
            string folder = Directory.CreateDirectory(FolderOf(_file)).FullName;
            string draft = Path.Combine(folder, "draft");
            File.Delete(draft);
            await _database.CopyTo(draft, _ending.Token);
            File.Move(draft, Path.Combine(folder, ServerClock.MachineLocalNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture) + ".db"), overwrite: true);
            foreach (string old in Of(_file).Skip(DaysKept)) File.Delete(old);
        }
        // The copies of other days stay. A damaged file is noticed by whoever runs the server, and mended at its next start.
        catch (Exception failure) when (failure is SqliteException or InvalidDataException or IOException or UnauthorizedAccessException)
        {
            _log.Error("copy of the records", failure);
            if (SqliteCode.IsDamage(failure)) await _database.Run(RecordFile.NoteDamage);
        }
    }
}
