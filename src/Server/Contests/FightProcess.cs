using System.ComponentModel;
using System.Diagnostics;

namespace Dravo.Server.Contests;

/// <summary>
/// One running program that fights battles. It is started when first needed, ended when nothing has come for a while, and ends by itself
/// with this process, whose lines it reads. To be used by one at a time.
/// </summary>
internal sealed class FightProcess(IReadOnlyList<string> program, string? content, bool givesWay, CancellationToken end) : IDisposable
{
    private static readonly TimeSpan s_idle = TimeSpan.FromMinutes(3);

    private readonly Lock _gate = new();
    private Process? _process;
    private Timer? _sleep;

    public bool TryStart()
    {
        try
        {
            lock (_gate)
            {
                _process ??= Start();
                _sleep ??= new Timer(_ => Stop());
                _sleep.Change(s_idle, Timeout.InfiniteTimeSpan);
                return true;
            }
        }
        catch (Exception failure) when (failure is Win32Exception or InvalidOperationException)
        {
            return Fail(failure);
        }
    }

    private Process Start()
    {
        ProcessStartInfo start = new ProcessStartInfo(program[0], program.Skip(1))
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            // Most of a battle's time goes into compiling, since no two use the same skills: without counting what might be done better later,
            // each costs a third less.
            Environment = { ["DOTNET_TieredPGO"] = "0" },
        };
        // It would look for one above itself.
        if (content is not null) start.Environment["DRAVO_CONTENT"] = Path.GetFullPath(content);
        Process process = Process.Start(start)!;
        if (givesWay) process.PriorityClass = ProcessPriorityClass.BelowNormal;
        return process;
    }

    /// <returns>What it has answered; null when it could not, and then it has ended.</returns>
    public async Task<JsonTree?> Ask(string order)
    {
        if (end.IsCancellationRequested || !TryStart()) return null;
        Process process = _process!;
        using CancellationTokenSource patience = CancellationTokenSource.CreateLinkedTokenSource(end);
        patience.CancelAfter(Patience.Usual);
        try
        {
            await process.StandardInput.WriteLineAsync(order.AsMemory(), patience.Token);
            await process.StandardInput.FlushAsync(patience.Token);
            return JsonTree.Parse(await process.StandardOutput.ReadLineAsync(patience.Token) ?? throw new IOException("the program has ended"));
        }
        catch (Exception failure) when (failure is IOException or InvalidOperationException or OperationCanceledException)
        {
            Fail(failure);
            return null;
        }
    }

    public void Dispose()
    {
        _sleep?.Dispose();
        Stop();
    }

    private bool Fail(Exception failure)
    {
        if (!end.IsCancellationRequested) Console.Error.WriteLine($"no battle could be fought: {failure.Message}");
        Stop();
        return false;
    }

    /// <summary>Ends only the process that was started here.</summary>
    private void Stop()
    {
        lock (_gate)
        {
            if (_process is null) return;
            if (!_process.HasExited) _process.Kill();
            _process.Dispose();
            _process = null;
        }
    }
}
