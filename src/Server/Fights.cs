using System.Diagnostics;

namespace Dravo.Server;

/// <summary>
/// Battles that no player fights. The server knows no rules of battle: a program that the host names fights them, one a line. It is
/// started when first needed, ended when nothing has come for a while, and ends by itself with this process, whose lines it reads.
/// May be used from any thread, and never while holding the world's lock.
/// </summary>
internal sealed class Fights(IReadOnlyList<string>? program) : IDisposable
{
    private static readonly TimeSpan s_longestFight = TimeSpan.FromSeconds(30);
    private static readonly TimeSpan s_idle = TimeSpan.FromMinutes(3);

    private readonly SemaphoreSlim _turn = new(1);
    private readonly CancellationTokenSource _end = new();
    private Process? _worker;
    private int _fights;

    /// <summary>
    /// Lets two players fight: cards as <see cref="PlayerCard"/> makes them. The same order always gives the same battle. The parameters
    /// are those of any battle ("scene_name", "max_battle_time", "hero_state" …) and "a_team" and "b_team", the numbers of the teams.
    /// </summary>
    /// <returns>{"winner" ("a" or "b"), "use_time", "hero_state", "record"}; null where no battle can be fought: then power decides.</returns>
    public async Task<JsonTree?> Fight(JsonTree a, JsonTree b, JsonTree parameters, uint seed)
    {
        if (program is null) return null;
        var order = Trees.Of(("a_player", a), ("b_player", b), ("parameters", parameters), ("seed", seed)).ToString();
        await _turn.WaitAsync();
        try
        {
            return _end.IsCancellationRequested ? null : await Ask(order);
        }
        catch (Exception failure) when (failure is IOException or InvalidOperationException or OperationCanceledException or System.ComponentModel.Win32Exception)
        {
            Console.Error.WriteLine($"no battle could be fought: {failure.Message}");
            Stop();
            return null;
        }
        finally
        {
            _turn.Release();
        }
    }

    public void Dispose()
    {
        _end.Cancel();
        _turn.Wait();
        Stop();
        _turn.Release();
    }

    private async Task<JsonTree?> Ask(string order)
    {
        Process worker = _worker ??= Start(program!);
        using CancellationTokenSource patience = CancellationTokenSource.CreateLinkedTokenSource(_end.Token);
        patience.CancelAfter(s_longestFight);
        await worker.StandardInput.WriteLineAsync(order.AsMemory(), patience.Token);
        await worker.StandardInput.FlushAsync(patience.Token);
        var answer = await worker.StandardOutput.ReadLineAsync(patience.Token) ?? throw new IOException("the program has ended");
        _ = StopWhenIdle(++_fights);
        JsonTree result = JsonTree.Parse(answer)!;
        return result.ContainsKey("error") ? null : result;
    }

    private static Process Start(IReadOnlyList<string> program) => Process.Start(new ProcessStartInfo(program[0], program.Skip(1))
    {
        RedirectStandardInput = true,
        RedirectStandardOutput = true,
    })!;

    private async Task StopWhenIdle(int fights)
    {
        await Task.Delay(s_idle, _end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (_end.IsCancellationRequested) return;
        await _turn.WaitAsync();
        if (fights == _fights) Stop();
        _turn.Release();
    }

    /// <summary>Ends only the process that was started here.</summary>
    private void Stop()
    {
        if (_worker is null) return;
        if (!_worker.HasExited) _worker.Kill();
        _worker.Dispose();
        _worker = null;
    }
}
