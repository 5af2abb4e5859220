using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Dravo.Server.Storage;

/// <summary>A copy of an open file that grows between its commits, a few pages at a time, so that nobody waits for it. What changes meanwhile is in it.</summary>
internal sealed class LiveCopy : IDisposable
{
    private const int PagesAtOnce = 100;

    private readonly Statements _target;
    private readonly sqlite3_backup _backup;
    private int _state = raw.SQLITE_OK;

    public LiveCopy(SqliteConnection source, string path)
    {
        _target = new Statements(path);
        // It counts only when it is complete, and then it is flushed as a whole.
        _target.Execute("PRAGMA synchronous = OFF");
        _backup = raw.sqlite3_backup_init(_target.Connection.Handle, "main", source.Handle, "main");
    }

    public bool IsGrowing => _state is raw.SQLITE_OK or raw.SQLITE_BUSY or raw.SQLITE_LOCKED;

    /// <summary>To be called outside a transaction.</summary>
    public void Grow()
    {
        if (IsGrowing) _state = raw.sqlite3_backup_step(_backup, PagesAtOnce);
    }

    /// <summary>Refuses a copy that is not whole.</summary>
    public void Check()
    {
        SqliteException.ThrowExceptionForRC(_state == raw.SQLITE_DONE ? raw.SQLITE_OK : _state, _target.Connection.Handle);
        Soundness.Require(_target);
        RecordFile.ForgetWhoIsThere(_target);
    }

    public void Dispose()
    {
        _backup.Dispose();
        _target.Dispose();
    }
}
