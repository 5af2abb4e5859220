using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>
/// The file with all records. One thread owns the one connection; work that arrives while a transaction is being
/// committed forms the next transaction together, so that thousands of requests a second cost a few hundred commits.
/// </summary>
internal sealed class Database : IDisposable
{
    private const int LargestBatch = 1000;

    private readonly BlockingCollection<Job> _jobs = new();
    private readonly Statements _statements;
    private readonly Thread _thread;
    private readonly string? _file;
    private readonly RecordFile? _records;
    private volatile Task _last = Task.CompletedTask;
    private volatile LiveCopy? _copy;

    /// <param name="file">Null keeps everything in memory.</param>
    public Database(string? file)
    {
        _file = file;
        _records = file is null ? null : new RecordFile(file);
        _statements = _records?.Open() ?? new Statements(":memory:");
        if (_records is null) Schema.Bring(_statements);
        _thread = new Thread(Work) { IsBackground = true, Name = "server records" };
        _thread.Start();
    }

    /// <summary>What was lost since the last time, for players to read; mostly empty.</summary>
    public string News => _records?.News ?? "";

    /// <summary>Where the damaged file lies, for whoever runs the server; mostly empty.</summary>
    public string KeptAs => _records?.KeptAs ?? "";

    /// <summary>
    /// Runs work inside a transaction; the task ends when it is committed. Jobs run in the order in which they came.
    /// Work may run a second time after another job of its transaction failed, so it changes nothing but the database.
    /// </summary>
    public Task<T> Run<T>(Func<Statements, T> work)
    {
        Job<T> job = new Job<T>(work);
        lock (_jobs)
        {
            _jobs.Add(job);
            _last = job.Done;
        }
        return job.Done;
    }

    public Task Run(Action<Statements> work) => Run(db => { work(db); return true; });

    /// <summary>Ends when everything asked for so far is committed or has failed; for answers that only read.</summary>
    public async Task Settled() => await _last.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);

    /// <summary>Copies everything into a new file beside the running game; a copy that is not whole ends in an exception.</summary>
    public async Task CopyTo(string path, CancellationToken ending)
    {
        await Run(static db => WorldNumber.Raise(db));
        using (LiveCopy copy = new LiveCopy(_statements.Connection, path))
        {
            _copy = copy;
            try
            {
                // Each commit is followed by a piece of the copy.
                while (copy.IsGrowing) await Run(static _ => { }).WaitAsync(ending);
            }
            finally
            {
                _copy = null;
                await Run(static _ => { });
            }
            copy.Check();
        }
        using FileStream file = File.OpenWrite(path);
        file.Flush(flushToDisk: true);
    }

    public void Dispose()
    {
        _jobs.CompleteAdding();
        _thread.Join();
        try
        {
            RecordFile.Close(_statements);
        }
        catch (SqliteException)
        {
            // All that was answered is in the file. A full disk only takes no note of this end.
        }
        _statements.Dispose();
        try
        {
            if (_file is not null) RecordLog.CutRefused(_file);
        }
        catch (Exception failed) when (failed is IOException or UnauthorizedAccessException)
        {
            // The next start only warns of more than there is.
        }
        _records?.Dispose();
        _jobs.Dispose();
    }

    private void Work()
    {
        List<Job> batch = new List<Job>();
        foreach (Job first in _jobs.GetConsumingEnumerable())
        {
            batch.Add(first);
            while (batch.Count < LargestBatch && _jobs.TryTake(out Job? next)) batch.Add(next);
            Commit(batch);
            batch.Clear();
            if (_file is not null && RecordLog.IsLong(_file)) BeginLog();
            _copy?.Grow();
        }
    }

    private void BeginLog()
    {
        try { RecordLog.BeginAnew(_statements); }
        catch (SqliteException) { /* The disk is full or fails: the log only grows. */ }
    }

    private void Commit(List<Job> batch)
    {
        Exception? failure = TryCommit(batch);
        if (failure is null) batch.ForEach(job => job.Succeed());
        else if (batch.Count == 1) batch[0].Fail(failure);
        // One bad job must not take the others down: each gets a transaction of its own.
        else batch.ForEach(job => Commit([job]));
    }

    private Exception? TryCommit(List<Job> batch)
    {
        try
        {
            _statements.Execute("BEGIN IMMEDIATE");
            foreach (Job job in batch) job.Run(_statements);
            _statements.Execute("COMMIT");
            return null;
        }
        catch (Exception failure)
        {
            RollBack();
            return failure;
        }
    }

    private void RollBack()
    {
        try { _statements.Execute("ROLLBACK"); }
        catch (SqliteException) { /* SQLite has already rolled back by itself. */ }
    }

    private abstract class Job
    {
        public abstract void Run(Statements db);
        public abstract void Succeed();
        public abstract void Fail(Exception failure);
    }

    private sealed class Job<T>(Func<Statements, T> work) : Job
    {
        private readonly TaskCompletionSource<T> _done = new(TaskCreationOptions.RunContinuationsAsynchronously);
        private T? _result;

        public Task<T> Done => _done.Task;
        public override void Run(Statements db) => _result = work(db);
        public override void Succeed() => _done.SetResult(_result!);
        public override void Fail(Exception failure) => _done.SetException(failure);
    }
}
