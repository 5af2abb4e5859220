namespace Dravo.Client;

/// <summary>What makes old whatever a client was told before.</summary>
[Flags]
public enum Turn
{
    /// <summary>The player has risen.</summary>
    Level = 1,

    /// <summary>The server's day has begun.</summary>
    Day = 2,

    /// <summary>The line to the gateway stands, for the first time or again.</summary>
    Line = 4,
}

/// <summary>
/// Whoever stays knows what a fresh start would tell him. This asks the server every few minutes what has changed without the player's doing;
/// when nothing does, it asks less often. After a new day and a lost line it asks at once, and what is open shows the new day.
/// </summary>
[ActorComponent(16)]
public sealed class SyncController : XActorBehaviour
{
    public const int SLOW_SYNC_INTERVAL = 360;

    /// <summary>Seconds over which the players of a server ask for the new day.</summary>
    private const float MorningRush = 15;

    /// <summary>After so many seconds without all the answers it is asked for again.</summary>
    private const float DayPatience = 60;

    /// <summary>What controllers ask for again, and after which turns.</summary>
    private readonly List<(Turn Turns, Action<Action> Ask)> m_kept = [];

    /// <summary>Since the last time that the player was in the city.</summary>
    private Turn m_turned;

    private bool m_firstSlowSync = true;
    private string? m_slowSyncFlag;
    private float m_slowSyncSpeedFactor = 1;

    /// <summary>The game day that the screens show.</summary>
    private int m_day;

    private static int Today => GlobalManager.gameDate.DayNumber();

    public override void OnStart()
    {
        base.OnStart();
        CallLater(0.5f, SlowSync);
        m_day = Today;
        StartSmartUpdate();
        Object.GetGatewayController()?.SetNotityListener("notify_changes", new XUIEventCallback(this, _ => Sync()));
        Object.GetEventController()!.SetEventListener("property_change.level", this, _ => m_turned |= Turn.Level, once: false);
        Object.GetEventController()!.SetEventListener("GATEWAY_OPEN", this, _ =>
        {
            if (!m_firstSlowSync) Sync();
            AskAgain(Turn.Line);
        }, once: false);
    }

    /// <summary>
    /// For what isn't in the player's record and no page asks for when it opens: it is asked for now, and again after each of these turns.
    /// </summary>
    /// <param name="ask">Calls what it is given when the answer is there; open screens hear of a new day only then.</param>
    public void KeepFresh(Turn turns, Action<Action> ask)
    {
        m_kept.Add((turns, ask));
        ask(static () => { });
    }

    /// <summary>Whoever fights sees it when he comes home.</summary>
    public override void SmartUpdate()
    {
        if ((Today == m_day && m_turned == 0) || GlobalManager.instance.currentState is not { isBattle: false, isStartOK: true }) return;
        if (Today != m_day) CallLater(ResourceManager.IsServerHere ? 1 : 1 + RandomSource.Shared.Value * MorningRush, BeginDay);
        if (m_turned != 0) AskAgain(m_turned);
        (m_day, m_turned) = (Today, 0);
    }

    /// <summary>Whoever has begun a fight meanwhile is asked about when he comes home.</summary>
    private void BeginDay()
    {
        if (GlobalManager.instance.isBattleStart)
        {
            m_day = 0;
            return;
        }
        bool isTold = false;
        Sync(() => AskAgain(Turn.Day, () =>
        {
            isTold = true;
            UIMgr.instance.TellNewDay();
        }));
        // A question that was refused is asked again, or he would live in yesterday until he quits.
        CallLater(DayPatience, () => m_day = isTold ? m_day : 0);
    }

    public void SlowSync()
    {
        Sync();
        CallLater(m_slowSyncSpeedFactor * SLOW_SYNC_INTERVAL, SlowSync);
    }

    /// <summary>For screens that tell of others, too. Not during a battle: its end asks the server anyway.</summary>
    public void Sync(Action? done = null)
    {
        GlobalManager root = GlobalManager.instance;
        if (root.currentState?.name != GlobalManager.SN_EDITOR && !root.isBattleStart)
        {
            JsonTree request = JsonTree.Create(
                "first", m_firstSlowSync,
                "global_data_version_info", m_firstSlowSync ? GlobalDataMgr.instance.GetDataVersionInfo() : null,
                "online_gift", Object.GetOnlineController() is { IsReady: true },
                "recharge_shop_id", UserPlatformMgr.instance.curRechargeShopID);
            Server.Ask("/sync/slowSync", request, reply =>
            {
                OnSynced(reply);
                done?.Invoke();
            }, options: AskOptions.Silent | AskOptions.Beside | AskOptions.Once);
        }
    }

    public void SetSlowSyncListener(Component who, CsCallbackFunc cb) =>
        Object.GetEventController()!.SetEventListener("slow_sync", who, cb, once: false);

    /// <param name="done">Runs when all of it is there.</param>
    private void AskAgain(Turn turned, Action? done = null)
    {
        List<(Turn, Action<Action> Ask)> old = m_kept.FindAll(one => (one.Turns & turned) != 0);
        int open = old.Count;
        foreach ((_, Action<Action> ask) in old)
            ask(() =>
            {
                if (--open == 0) done?.Invoke();
            });
    }

    private void OnSynced(JsonTree reply)
    {
        m_firstSlowSync = false;
        if (!this.IsAlive()) return;
        if (reply.GetSubJsonTree("global_data") is { } global) GlobalDataMgr.instance.UpdateProp(global);
        Object.GetEventController()!.FireEvent("slow_sync", reply.GetSubJsonTree("sync") ?? JsonTree.Empty);
        if (reply.GetSubJsonTree("change_set") is not { } changes) return;
        string flag = XUtil.CalMD5(changes.ToUtf8());
        m_slowSyncSpeedFactor = flag == m_slowSyncFlag ? ConfigManager.misc.SlowSyncSpeedFactor : 1;
        m_slowSyncFlag = flag;
    }
}

public static partial class SceneObjectComponentEx
{
    public static SyncController? GetSyncController(this SceneObject o) => o.GetComponent<SyncController>();
}
