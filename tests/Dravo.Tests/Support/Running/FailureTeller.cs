using System.Runtime.ExceptionServices;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Dravo.Tests.Support;

/// <summary>
/// Adds to a failure what the log said last, and what went wrong first: a driver that is disposed of complains about its log
/// and hides the exception that ended the test. Ends the process when a test hangs.
/// </summary>
internal sealed class FailureTeller : LongLivedMarshalByRefObject, IMessageSink, IDisposable
{
    private const int Lines = 15;
    private const int Letters = 300; // of a line; what is said in the chat has far more
    private const int Assertions = 6; // each is thrown again on its way out

    /// <summary>Some take a minute, and ten where many others want the processors.</summary>
    private static readonly TimeSpan s_longestTest = TimeSpan.FromMinutes(20);

    private readonly IMessageSink _results;
    private readonly Timer _watch = new(static _ => Environment.FailFast($"no test has ended for {s_longestTest.TotalMinutes} minutes"));
    private readonly Queue<string> _log = new();
    private readonly Queue<string> _assertions = new();

    public FailureTeller(IMessageSink results)
    {
        _results = results;
        Log.Written += Note;
        AppDomain.CurrentDomain.FirstChanceException += Note;
    }

    public bool OnMessage(IMessageSinkMessage message)
    {
        if (message is ITestStarting) Forget();
        _watch.Change(s_longestTest, Timeout.InfiniteTimeSpan);
        return _results.OnMessage(message is ITestFailed failed ? Explain(failed) : message);
    }

    public void Dispose()
    {
        _watch.Dispose();
        Log.Written -= Note;
        AppDomain.CurrentDomain.FirstChanceException -= Note;
    }

    private TestFailed Explain(ITestFailed failed)
    {
        string output = $"{failed.Output}\nAgain: {Whereabouts.Again} {failed.TestClass.Class.Name}.{failed.TestMethod.Method.Name}";
        lock (_log)
        {
            foreach (string assertion in _assertions.Distinct().Where(a => !failed.Messages.Any(m => m.Contains(a.Split('\n')[0], StringComparison.Ordinal))))
                output += $"\nBefore that: {assertion}";
            if (_log.Count > 0) output += $"\nLast in the log:\n  {string.Join("\n  ", _log)}\n";
        }
        return new TestFailed(failed.Test, failed.ExecutionTime, output, failed.ExceptionTypes, failed.Messages, failed.StackTraces, failed.ExceptionParentIndices);
    }

    private void Forget()
    {
        lock (_log)
        {
            _log.Clear();
            _assertions.Clear();
        }
    }

    private void Note(string text, string stackTrace, LogLevel level) => Keep(_log, Lines, $"{level}: {(text.Length > Letters ? text[..Letters] + " …" : text)}");

    private void Note(object? sender, FirstChanceExceptionEventArgs thrown)
    {
        if (thrown.Exception is XunitException) Keep(_assertions, Assertions, thrown.Exception.Message);
    }

    private void Keep(Queue<string> lines, int most, string line)
    {
        lock (_log)
        {
            lines.Enqueue(line);
            if (lines.Count > most) lines.Dequeue();
        }
    }
}
