/*
 * Writes the configured frame limit and fixed step to the world's clock. LateInit needs
 * GlobalManager's instance to be set; after it, the mode and city calls all set the same limit
 * again.
 */
namespace Dravo.Client;

/// <summary>Sets the frame rate and the fixed step from the configuration.</summary>
public sealed class BatteryMgr : XSmartBehaviour
{
    /// <summary>
    /// In force for a mode or city call that comes before LateInit.
    /// </summary>
    private int m_maxFps = 30;

    public static BatteryMgr instance { get; private set; } = null!;

    private static GameClock Clock => World.Current.Clock;

    protected override void OnCreated() => instance = this;

    public void LateInit()
    {
        m_maxFps = ConfigManager.misc.MaxFrameRate;
        ApplyFrameRate();
        EventController events = GlobalManager.instance.eventService;
        events.SetEventListener("enter_City_state", this, _ => ApplyFrameRate(), false);
        events.SetEventListener("leave_City_state", this, _ => ApplyFrameRate(), false);
        // An XSmartBehaviour whose throttled update is already on keeps its step count, so its
        // period in seconds shifts with this value.
        Clock.FixedDeltaTime = ConfigManager.misc.FixedInterval;
        Log.Info("fixed delta time " + Clock.FixedDeltaTime);
    }

    public void StartLowPerfMode() => ApplyFrameRate();

    public void StartHighPerfMode() => ApplyFrameRate();

    public void OnEnterCity(bool enter) => ApplyFrameRate();

    private void ApplyFrameRate() => Clock.TargetFrameRate = m_maxFps;
}
