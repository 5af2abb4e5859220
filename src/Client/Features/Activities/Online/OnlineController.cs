namespace Dravo.Client;

/// <summary>
/// Counts the time in the game until the next gift. It goes on only while the game is in front, and is kept on the device;
/// the server says when a gift is due at the earliest.
/// </summary>
[ActorComponent(58)]
public sealed class OnlineController : XActorBehaviour
{
    private const int Step = 5;

    /// <summary>From here the due time is counted in minutes, to see whether it is a new one.</summary>
    private static readonly DateTime s_reference = new(2017, 5, 10);

    private PropController m_propCtrl = null!;
    private string m_uid = "";
    private double m_lastStep;

    public string onlineStatus => m_propCtrl.GetString("online_reward.status");

    public DateTime finishTime => m_propCtrl.GetTime("online_reward.finish_time");

    private bool IsOver => onlineStatus == "finish";

    /// <summary>A gift waits to be taken.</summary>
    internal bool IsReady => isStarted && !IsOver && GetRewardNeedTime() < 1;

    private static KeyValueStore Store => World.Current.Device.Store;

    private int DueMinutes => XDateEx.GetMinutesBetween(finishTime, s_reference);

    public override void OnStart()
    {
        base.OnStart();
        m_lastStep = RealTime.time;
        m_propCtrl = Object.GetPropController()!;
        m_uid = m_propCtrl.GetString("uid");
        if (DueMinutes != Store.GetInt(m_uid + "finish_time")) ChangeOnlineTime();
        if (IsOver) Stop();
        else
        {
            if (GetRewardNeedTime() == 0 && finishTime > GlobalManager.serverUTCTime) ResetOnlineTime();
            StartSmartUpdate();
        }
        m_propCtrl.SetPropertyChangeEventListener("online_reward", this, _ => ChangeOnlineTime());
    }

    /// <summary>Seconds in the game until the next gift; below 1 it is ready, as one is that was kept when the day began.</summary>
    public int GetRewardNeedTime() => finishTime < GlobalManager.gameDayStart ? 0 : Store.GetInt(m_uid + "last_need_online_time");

    public void ResetOnlineTime() => SetNeed((int)(finishTime - GlobalManager.serverUTCTime).TotalSeconds + Step);

    /// <summary>Begins to count for a new due time.</summary>
    public void ChangeOnlineTime()
    {
        if (finishTime > GlobalManager.serverUTCTime)
        {
            ResetOnlineTime();
            StartSmartUpdate();
        }
        if (IsOver) Stop();
        Store.SetInt(m_uid + "finish_time", DueMinutes);
        UIMgr.instance.OnEvent("MainUI", "OnGetOnlineReward", null);
    }

    public override void SmartUpdate()
    {
        base.SmartUpdate();
        if (RealTime.time - m_lastStep < Step) return;
        m_lastStep = RealTime.time;
        bool wasReady = IsReady;
        SetNeed(GetRewardNeedTime() - Step);
        // The server keeps it for him, however long he is away from here on.
        if (IsReady && !wasReady) Object.GetSyncController()?.Sync();
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        if (isPaused) StopSmartUpdate();
        else if (!UseSmartUpdate && !IsOver)
        {
            StartSmartUpdate();
            UIMgr.instance.OnEvent("MainUI", "UpdateOnline", null);
        }
    }

    private void Stop()
    {
        StopSmartUpdate();
        SetNeed(0);
    }

    private void SetNeed(int seconds) => Store.SetInt(m_uid + "last_need_online_time", seconds);
}

public static partial class SceneObjectComponentEx
{
    public static OnlineController? GetOnlineController(this SceneObject o) => o.GetComponent<OnlineController>();
}
