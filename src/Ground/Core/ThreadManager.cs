namespace Dravo.Client;

/// <summary>Takes work off the main thread and brings results back: a posted action runs in the next frame.</summary>
public sealed class ThreadManager : Component
{
    private static readonly Lock s_lock = new();
    private static ThreadManager? s_instance;
    private static List<(Action<object?> Action, object? Param)> s_backlog = new(8);
    private static List<(Action<object?> Action, object? Param)> s_actions = new(8);
    private static volatile bool s_queued;

    public static void Initialize()
    {
        if (s_instance.IsAlive()) return;
        // What an earlier client of this process left undone is not for this one.
        lock (s_lock) s_backlog.Clear();
        s_instance = new SceneObject("ThreadManager") { SurvivesSceneLoads = true }.AddComponent<ThreadManager>();
    }

    /// <summary>Runs on a worker thread, which must not touch the game except through <see cref="RunOnMainThread"/>.</summary>
    public static void RunAsync(Action action) => ThreadPool.QueueUserWorkItem(Guard.Run, action, false);

    public static void RunAsync(Action<object?> action, object? state) => RunAsync(() => action(state));

    /// <summary>Can be called from any thread. Actions run in the order of their posting, each once.</summary>
    public static void RunOnMainThread(Action<object?> action, object? param)
    {
        lock (s_lock)
        {
            s_backlog.Add((action, param));
            s_queued = true;
        }
    }

    /// <summary>The lists are swapped, so that nobody waits for a batch and what an action posts runs a frame later.</summary>
    protected override void OnFrame()
    {
        if (!s_queued) return;
        lock (s_lock)
        {
            (s_actions, s_backlog) = (s_backlog, s_actions);
            s_queued = false;
        }
        foreach ((Action<object?> action, object? param) in s_actions) Guard.Run(() => action(param));
        s_actions.Clear();
    }
}
