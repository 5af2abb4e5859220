namespace Dravo.Client;

/// <summary>
/// Reports what the player has reached to a phone's achievement service. None is connected, so nobody ever signs in and the log
/// alone hears of it.
/// </summary>
[ActorComponent(40)]
public sealed class GameCenterController : XActorBehaviour
{
    /// <summary>What has been reported of each achievement, by the service's own ids.</summary>
    private readonly Dictionary<string, int> m_aMap = [];
    private bool m_gc_ok;
    private bool m_waitShowAchievements;

    public static bool support_google_gc => PhoneHost.Current is not null && ResourceManager.serverConfig.GetBool("support_gc");

    public override void OnStart()
    {
        base.OnStart();
        PropController player = Object.GetPropController()!;
        ReportLevel();
        player.SetPropertyChangeEventListener("level", this, _ => ReportLevel());

        void ReportLevel() => SetAchievements("level", player.GetInt("level"));
    }

    public void SetAchievements(string type, int total)
    {
        if (total < 0) return;
        Log.Info($"SetAchievements {type} {total}");
        if (!m_gc_ok) return;
        foreach (GcAchievementRow row in ConfigManager.tables.Rows<GcAchievementRow>().Where(row => row.Type == type))
        {
            if (!m_aMap.TryGetValue(row.GgsId, out int reported)) Log.Info(row.GgsId + "not found");
            else if (total - reported >= 1) Log.Info($"increment archievement {row.Id} , {total - reported}");
        }
    }

    public void LoginGameCenter()
    {
        if (support_google_gc) Log.Info("gc login");
    }

    public void ShowArchievementUI()
    {
        m_waitShowAchievements = !m_gc_ok;
        if (m_waitShowAchievements) LoginGameCenter();
    }

    public void userSignedOutEvent()
    {
        Log.Info("userSignedOutEvent");
        m_gc_ok = false;
    }
}

public static partial class GroundComponentEx
{
    public static GameCenterController? GetGameCenterController(this SceneObject o) => o.GetComponent<GameCenterController>();
}
