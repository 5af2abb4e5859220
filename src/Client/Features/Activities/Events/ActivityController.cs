namespace Dravo.Client;

/// <summary>What is on: a copy of the server's list, which screens renew when they open.</summary>
[ActorComponent(28)]
public sealed partial class ActivityController : XActorBehaviour
{
    private readonly JsonTree m_events = new();
    private readonly ListsInOrder m_lists = new();
    private bool m_firstFetchReady;

    /// <summary>The player is complete only when the first list is there.</summary>
    public override bool isStarted => base.isStarted && m_firstFetchReady;

    public JsonTree activityList => m_events;

    public override void OnStart()
    {
        base.OnStart();
        // Each day has its own events, and a higher level takes part in more.
        Object.GetSyncController()!.KeepFresh(Turn.Day | Turn.Level, done => SyncAllActivity(_ =>
        {
            UIMgr.instance.OnEvent("MainUI", "UpdateActivityList", null);
            done();
        }, AskOptions.Silent | AskOptions.Beside));
    }

    public void SyncAllActivity(Action<JsonTree>? cb, AskOptions options = AskOptions.None) => m_lists.Ask(take => Server.Ask("/activity/getActivityShowList", null, take, options: options), reply =>
    {
        m_firstFetchReady = true;
        List<JsonTree> shown = reply.GetSubJsonTreeList("alist");
        foreach (ActivityRecord record in shown) Keep(record);
        if (shown.Count > 0) ForgetEnded([.. shown.Select(static record => record.GetString("id"))]);
        cb?.Invoke(reply);
    });

    public void SyncActivity(string activityID, Action<JsonTree> cb) =>
        Server.Ask("activity/getActivityShowInfo", JsonTree.Create("id", activityID), reply =>
        {
            m_lists.NoteNews();
            cb(Keep(reply));
        });

    public JsonTree? GetActivity(string activityID) => m_events.GetSubJsonTree(activityID);

    /// <summary>Those of a higher order first.</summary>
    public List<JsonTree> GetSortedActivityList() => [.. m_events.Values.OfType<JsonTree>().OrderByDescending(static record => record.As<ActivityRecord>().Order)];

    public JsonTree? GetOpenActivityByType(ACTIVITY_TYPE type) =>
        m_events.Values.OfType<JsonTree>().FirstOrDefault(record => IsOpen(record) && record.As<ActivityRecord>().Type == (int)type);

    public bool IsActivityOpen(string activityID) => GetActivity(activityID)?.As<ActivityRecord>() is { } record && IsOpen(record);

    /// <summary>By how much a generous day multiplies something; 1 on all others.</summary>
    public float FactorOf(ACTIVITY_TYPE type) => ConfigManager.tables.Row<ActivityRow>(GetOpenActivityByType(type)?.GetString("id") ?? "")?.Factor ?? 1;

    /// <summary>Whoever slept for a week may never hear that something has ended.</summary>
    internal static bool IsOpen(ActivityRecord record) =>
        record.Status is var status && status != "closed" && (status != "running" || record.EndTime > GlobalManager.serverUTCTime);

    /// <summary>The server tells for some days that something has ended. Whoever slept longer never hears it.</summary>
    private void ForgetEnded(HashSet<string> shown)
    {
        foreach (string id in m_events.GetKeysArray())
            if (!shown.Contains(id) && GetActivity(id)!.As<ActivityRecord>().EndTime <= GlobalManager.serverUTCTime) m_events.Remove(id);
    }

    private JsonTree Keep(ActivityRecord record)
    {
        string id = record.Id;
        if (GetActivity(id) is { } known) known.Replace(record);
        else m_events[id] = record;
        return GetActivity(id)!;
    }
}

public static partial class SceneObjectComponentEx
{
    public static ActivityController? GetActivityController(this SceneObject o) => o.GetComponent<ActivityController>();
}
