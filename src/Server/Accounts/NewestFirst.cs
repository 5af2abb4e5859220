namespace Dravo.Server.Accounts;

/// <summary>
/// Lets a few work at once. Of those who wait the newest is next, so that a flood only keeps itself waiting; where too many wait, the oldest
/// hears that he should try again.
/// </summary>
internal sealed class NewestFirst(int atOnce)
{
    private const int MostWaiting = 200;

    private readonly Lock _lock = new();
    private readonly List<TaskCompletionSource> _waiting = [];
    private int _free = atOnce;

    /// <summary>Ends when it is the caller's turn, who ends it with <see cref="Release"/>.</summary>
    public Task Wait()
    {
        lock (_lock)
        {
            if (_free > 0)
            {
                _free--;
                return Task.CompletedTask;
            }
            if (_waiting.Count == MostWaiting)
            {
                _waiting[0].SetException(new Refusal("s_error_refresh_later"));
                _waiting.RemoveAt(0);
            }
            _waiting.Add(new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously));
            return _waiting[^1].Task;
        }
    }

    public void Release()
    {
        lock (_lock)
        {
            if (_waiting.Count == 0)
            {
                _free++;
                return;
            }
            _waiting[^1].SetResult();
            _waiting.RemoveAt(_waiting.Count - 1);
        }
    }
}
