namespace Dravo.Client;

/// <summary>
/// Tells a store's own service how far the player has come. No service is connected yet: whoever connects one calls
/// <see cref="OnSignedIn"/> with what it knows already.
/// </summary>
[ActorComponent(69)]
public sealed class GameCenterController : XActorBehaviour
{
    /// <summary>How much the service has been told of each achievement.</summary>
    private readonly Dictionary<string, int> m_aMap = [];

    private bool m_gc_ok;
    private bool m_waitShowAchievements;

    public static bool support_google_gc => OperatingSystem.IsAndroid() && ResourceManager.serverConfig.GetBool("support_gc");

    public override void OnStart()
    {
        base.OnStart();
        PropController player = Object.GetPropController()!;
        SetAchievements("level", player.GetInt("level"));
        player.SetPropertyChangeEventListener("level", this, _ => SetAchievements("level", player.GetInt("level")));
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

    public void OnSignedIn(IReadOnlyDictionary<string, int> told)
    {
        foreach ((string achievement, int progress) in told) m_aMap[achievement] = progress;
        m_gc_ok = true;
        if (m_waitShowAchievements) ShowArchievementUI();
    }

    public void userSignedOutEvent()
    {
        Log.Info("userSignedOutEvent");
        m_gc_ok = false;
    }

    /// <param name="total">How far the player is in all; the service is told the difference.</param>
    public void SetAchievements(string type, int total)
    {
        if (total < 0) return;
        Log.Info($"SetAchievements {type} {total}");
        if (!m_gc_ok) return;
        foreach (GcAchievementsRow row in ConfigManager.tables.Rows<GcAchievementsRow>().Where(row => row.Type == type))
        {
            if (!m_aMap.TryGetValue(row.GgsId, out int told)) Log.Info(row.GgsId + "not found");
            else if (total - told >= 1) Log.Info($"increment archievement {row.Id} , {total - told}");
        }
    }
}
