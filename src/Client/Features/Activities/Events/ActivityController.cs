namespace Dravo.Client;

/// <summary>What is on: a copy of the server's list, which screens renew when they open.</summary>
[ActorComponent(28)]
public sealed class ActivityController : XActorBehaviour
{
    public enum ACTIVITY_TYPE
    {
        FIRST_CHARGE = 1, ACCU_CHARGE = 2, LOGIN_REWARD = 4, BLOOD_WAR_DROP = 5, NOBILITY_LEVEL_UP = 6, LEVEL_UP = 11, HERO_STONE_DROP = 13,
        MAINLINE_NOT_BOSS_LEVEL_DROP = 16, LOGIN_REWARD_BY_TIMES = 17, BUY_STAMINA_DISCOUNT = 20, BUY_ENERGY_DISCOUNT = 21, BUY_GEAR_DISCOUNT = 22,
        BUY_MONTHLY_CARD = 23, LEVEL_WIN_COUNT = 24, CONSUME_DIAMOND = 25, OPEN_SERVER_FUND = 26, LIMIT_HERO_GET = 27, SINGLE_CHARGE = 28,
        RECHARGE_RANK = 29, CONSUME_DIAMOND_RANK = 30, EXCHANGE_GOODS = 31, SCORE_EXCHANGE_GOODS = 32, CASTLE_CREATE_MONSTER_OR_RESOURCE = 33,
        ACT_LOTTERY = 34, RECHARGE_DOUBLE = 35, SCORE_RANK = 36, FIRST_RECHARGE_DOUBLE = 37,
    }

    private readonly JsonTree m_events = new();
    private bool m_firstFetchReady;

    /// <summary>The player is complete only when the first list is there.</summary>
    public override bool isStarted => base.isStarted && m_firstFetchReady;

    public JsonTree activityList => m_events;

    public override void OnStart()
    {
        base.OnStart();
        SyncAllActivity(null);
    }

    public void SyncAllActivity(UIEventCallback? cb) => Server.Ask("/activity/getActivityShowList", null, reply =>
    {
        m_firstFetchReady = true;
        foreach (JsonTree record in reply.GetSubJsonTreeList("alist")) Keep(record);
        cb?.Invoke(reply);
    });

    public void SyncActivity(string activityID, UIEventCallback cb) =>
        Server.Ask("activity/getActivityShowInfo", JsonTree.Create("id", activityID), reply => cb(Keep(reply)));

    public JsonTree? GetActivity(string activityID) => m_events.GetSubJsonTree(activityID);

    /// <summary>Those of a higher order first.</summary>
    public List<JsonTree> GetSortedActivityList() => [.. m_events.Values.OfType<JsonTree>().OrderByDescending(static record => record.GetInt("order"))];

    public JsonTree? GetOpenActivityByType(ACTIVITY_TYPE type) =>
        m_events.Values.OfType<JsonTree>().FirstOrDefault(record => IsOpen(record) && record.GetInt("type") == (int)type);

    public bool IsActivityOpen(string activityID) => GetActivity(activityID) is { } record && IsOpen(record);

    internal static bool IsOpen(JsonTree record) => record.GetString("status") != "closed";

    private JsonTree Keep(JsonTree record)
    {
        string id = record.GetString("id");
        if (GetActivity(id) is { } known) known.Replace(record);
        else m_events[id] = record;
        return GetActivity(id)!;
    }
}

public static partial class SceneObjectComponentEx
{
    public static ActivityController? GetActivityController(this SceneObject o) => o.GetComponent<ActivityController>();
}
