using System.ComponentModel;
using System.Diagnostics;
using Dravo.Server.Content;

namespace Dravo.Server.Contests;

/// <summary>
/// One running program that fights battles. It is started when first needed, ended when nothing has come for a while, and ends by itself
/// with this process, whose lines it reads. The first one has the tables as the server knows them: whoever runs it may be changing the files by then.
/// To be used by one at a time.
/// </summary>
internal sealed class FightProcess(IReadOnlyList<string> program, GameContent content, bool givesWay, CancellationToken end) : IDisposable
{
    private static readonly TimeSpan s_idle = TimeSpan.FromMinutes(3);
    private static readonly TimeSpan s_look = TimeSpan.FromSeconds(1);

    private readonly Lock _gate = new();
    private Process? _process;
    private Task _isTold = Task.CompletedTask;
    private Timer? _sleep;

    public bool TryStart()
    {
        try
        {
            lock (_gate)
            {
                if (_process is null)
                {
                    Process process = _process = Start();
                    _isTold = Task.Run(() => Exchange(process, content.TablesAsText(), end), end);
                }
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
            Environment =
            {
                // Most of a battle's time goes into compiling, since no two use the same skills: without counting what might be done better
                // later, each costs a third less.
                ["DOTNET_TieredPGO"] = "0",
                ["DRAVO_CONTENT"] = content.Folder, // it would look for one above itself
            },
        };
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
        try
        {
            Task<string?> answer = Fight(process, order, patience.Token);
            await Watch(process, answer, patience);
            // Where nobody reads, writing can't be called off.
            return JsonTree.Parse(await answer.WaitAsync(patience.Token) ?? throw new IOException("the program has ended"));
        }
        catch (Exception failure) when (failure is IOException or InvalidOperationException or OperationCanceledException or Win32Exception) // the last where it ends while it is watched
        {
            Fail(failure);
            return null;
        }
    }

    private async Task<string?> Fight(Process process, string order, CancellationToken patience)
    {
        await _isTold;
        return await Exchange(process, order, patience);
    }

    private static async Task<string?> Exchange(Process process, string order, CancellationToken patience)
    {
        await process.StandardInput.WriteLineAsync(order.AsMemory(), patience);
        await process.StandardInput.FlushAsync(patience);
        return await process.StandardOutput.ReadLineAsync(patience);
    }

    /// <summary>On a busy machine a battle takes long, and to begin it anew would only take longer: what counts is how long the program has worked, or done nothing.</summary>
    private static async Task Watch(Process process, Task answer, CancellationTokenSource patience)
    {
        TimeSpan left = Patience.Usual, worked = TimeSpan.Zero;
        while (await Task.WhenAny(answer, Task.Delay(s_look, patience.Token)) != answer && left > TimeSpan.Zero)
        {
            TimeSpan before = worked;
            worked = process.TotalProcessorTime;
            left -= worked > before && worked - before < s_look ? worked - before : s_look;
        }
        if (!answer.IsCompleted) await patience.CancelAsync();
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
