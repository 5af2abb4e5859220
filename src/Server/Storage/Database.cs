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

    /// <summary>SQLite's code for a file that somebody else holds.</summary>
    private const int Busy = 5;

    private readonly BlockingCollection<Job> _jobs = new();
    private readonly SqliteConnection _connection;
    private readonly Statements _statements;
    private readonly Thread _thread;
    private volatile Task _last = Task.CompletedTask;

    public Database(string? file)
    {
        _connection = new SqliteConnection(new SqliteConnectionStringBuilder
        {
            DataSource = file ?? ":memory:",
            // A pooled connection would keep the file open after the server has ended.
            Pooling = false,
            // A file that another server holds won't become free by waiting.
            DefaultTimeout = 1,
        }.ToString());
        _connection.Open();
        _statements = new Statements(_connection);
        TakeAlone(file);
        // Write-ahead log: whatever was committed survives the death of the process without a wait for the disk.
        _statements.Execute("PRAGMA journal_mode = WAL");
        _statements.Execute("PRAGMA synchronous = NORMAL");
        Schema.Bring(_statements);
        _thread = new Thread(Work) { IsBackground = true, Name = "server records" };
        _thread.Start();
    }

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
    public Task Settled()
    {
        Task last = _last;
        return last.IsCompleted ? Task.CompletedTask : last.ContinueWith(static _ => { }, TaskScheduler.Default);
    }

    public void Dispose()
    {
        _jobs.CompleteAdding();
        _thread.Join();
        _statements.Dispose();
        _connection.Dispose();
        _jobs.Dispose();
    }

    /// <summary>Records live in memory: a second server on the same file would write over what the first one knows.</summary>
    private void TakeAlone(string? file)
    {
        try
        {
            _statements.Execute("PRAGMA locking_mode = EXCLUSIVE");
            _statements.Execute("BEGIN EXCLUSIVE");
            _statements.Execute("COMMIT");
        }
        catch (SqliteException e) when (e.SqliteErrorCode == Busy)
        {
            _statements.Dispose();
            _connection.Dispose();
            throw new IOException($"another server uses the records in {Path.GetDirectoryName(file)}", e);
        }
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
        }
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
