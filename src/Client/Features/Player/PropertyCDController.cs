namespace Dravo.Client;

/// <summary>
/// Watches the values that grow back, such as energy. The server grants the steps; this only notices when one is due and
/// tells screens how long the next one takes.
/// </summary>
[ActorComponent(14)]
public sealed class PropertyCDController : XActorBehaviour
{
    private enum STATE { IDLE = 0, SYNCING = 1 }

    /// <summary>After so many seconds an unanswered request counts as lost.</summary>
    public const float SYNC_INTERVAL = 30;

    private PropController m_psCtrl = null!;
    private STATE m_state;
    private double m_lastSyncTime;
    private bool m_init;

    public override void OnStart()
    {
        m_init = false;
        base.OnStart();
        m_psCtrl = Object.GetPropController()!;
        CallRepeatedly(0.5f, 2, CheckSync);
    }

    public void CheckSync()
    {
        if (m_psCtrl.GetSubJsonTree("property_cd") is not { } records) return;
        double now = World.Current.Clock.RealTime;
        if (m_state == STATE.SYNCING)
        {
            if (now - m_lastSyncTime <= SYNC_INTERVAL) return;
            m_state = STATE.IDLE;
        }
        if (m_init && !IsAnyDue(records)) return;
        m_state = STATE.SYNCING;
        m_lastSyncTime = now;
        Server.Ask("property_cd/sync", null, OnSynced, options: AskOptions.Silent | AskOptions.Beside);
    }

    /// <summary>Seconds until a value grows by its next step; 0 when it is full or the step is due.</summary>
    public int GetRemainingSeconds(string property)
    {
        if (m_psCtrl.GetSubJsonTree("property_cd." + property) is not { } record) return 0;
        return m_psCtrl.GetInt(record.GetString("property")) >= record.GetInt("max_value") ? 0 : XDateEx.SecondsTo(DueTime(record));
    }

    private static DateTime DueTime(JsonTree record) => record.GetTime("restore_time").AddSeconds(record.GetInt("cd"));

    private bool IsAnyDue(JsonTree records)
    {
        foreach ((string _, object? value) in records)
        {
            if (value is not JsonTree record) continue;
            bool isDue = record.GetBool("full_state")
                ? m_psCtrl.GetInt(record.GetString("property")) < record.GetInt("max_value")
                : GlobalManager.serverUTCTime > DueTime(record);
            if (isDue) return true;
        }
        return false;
    }

    private void OnSynced()
    {
        m_init = true;
        m_state = STATE.IDLE;
        if (this.IsAlive()) Object.GetEventController()!.FireEvent("property_cd.refresh", JsonTree.Empty);
    }
}

public static partial class SceneObjectComponentEx
{
    public static PropertyCDController? GetPropertyCDController(this SceneObject o) => o.GetComponent<PropertyCDController>();
}
