using System.Collections.Concurrent;
using Dravo.Server.Content;

namespace Dravo.Server.Contests;

/// <summary>
/// Lets battles be fought. The server knows no rules of battle: a program that the host names fights them, one a line; some of it run
/// beside each other, so that a long battle doesn't hold up the others. May be used from any thread, and never while holding the
/// world's lock.
/// </summary>
internal sealed class Fights : IDisposable
{
    private readonly ConcurrentStack<FightProcess> _free = [];
    private readonly SemaphoreSlim _turn;
    private readonly CancellationTokenSource _end = new();
    private readonly int _count = Math.Max(1, Environment.ProcessorCount / 4);

    /// <param name="givesWay">Requests come first where processors are few.</param>
    public Fights(IReadOnlyList<string>? program, GameContent content, bool givesWay)
    {
        if (program is null) _count = 0;
        _turn = new SemaphoreSlim(_count);
        for (int i = 0; i < _count; i++) _free.Push(new FightProcess(program!, content, givesWay, _end.Token));
    }

    /// <summary>A battle will soon have to be fought: the program takes a second to start.</summary>
    public void Wake()
    {
        if (_count > 0) _ = Task.Run(() => Use(static process => Task.FromResult(process.TryStart())));
    }

    /// <summary>
    /// Lets two players fight: cards as <see cref="PlayerCard"/> makes them. The same order always gives the same battle. 
    /// </summary>
    /// <returns>{"winner" ("a" or "b"), "use_time", "steps", "dead_count", "hp_dmg", "hero_state", "record"}; null where the host has named no program.</returns>
    /// <exception cref="IOException">It could not, and may be able to later.</exception>
    public async Task<JsonTree?> Fight(JsonTree a, JsonTree b, JudgedBattleRecord battle, uint seed)
    {
        if (_count == 0) return null;
        string order = Trees.Of(("a_player", a), ("b_player", b), ("parameters", battle.Tree), ("seed", seed)).ToString();
        // It may have ended for reasons of its own.
        JsonTree? answer = await Use(async process => await process.Ask(order) ?? await process.Ask(order)) ?? throw new IOException("no program could fight a battle");
        if (!answer.ContainsKey("error")) return answer;
        if (battle.Orders.Count == 0) throw new IOException($"no battle could be fought: {answer.GetString("error")}");
        // Whatever a player has ordered to bring that about: it goes on as if he had ordered nothing.
        battle.Orders = [];
        return await Fight(a, b, battle, seed);
    }

    public void Dispose()
    {
        _end.Cancel();
        for (int i = 0; i < _count; i++) _turn.Wait();
        foreach (FightProcess process in _free) process.Dispose();
        if (_count > 0) _turn.Release(_count);
    }

    /// <summary>The one that was used last is warm, and the others may go to sleep.</summary>
    private async Task<T?> Use<T>(Func<FightProcess, Task<T?>> work)
    {
        if (_end.IsCancellationRequested) return default;
        await _turn.WaitAsync();
        _free.TryPop(out FightProcess? process);
        try
        {
            return await work(process!);
        }
        finally
        {
            _free.Push(process!);
            _turn.Release();
        }
    }
}
