/*
 * Brings up the client's managers and keeps references to those that other code reaches through
 * GlobalManager. AddManagers puts them on root or on this component's own object, one after
 * another. Until it has run, the properties it fills are null despite their non-null types. A new
 * manager belongs after everything it uses while starting.
 */
using Dravo.Engine.Sound;

namespace Dravo.Client;

/// <summary>The managers, in the order in which they come to life; later ones may use earlier ones at once.</summary>
public sealed partial class GlobalManager
{
    private static readonly List<string> s_preloadedTables =
        ["script_fix", "levels", "object", "item", "skill", "memory", "effect_flow_tip"];

    public BattleTime battleTimeMgr { get; private set; } = null!;

    public HttpController http { get; private set; } = null!;

    /// <summary>
    /// Static, so callers need no GlobalManager instance, but it too is filled only by AddManagers.
    /// </summary>
    public static RequestManager requestMgr { get; private set; } = null!;

    /// <summary>What belongs to the session: "session_id" and "node_id".</summary>
    public PropController globalProperties { get; private set; } = null!;

    /// <summary>
    /// Asks ConfigManager for its instance on each read, so AddManagers has nothing to store here.
    /// </summary>
    public ConfigManager configmgr => ConfigManager.instance;

    public GuideManager guideMgr { get; private set; } = null!;

    /// <summary>The global event bus.</summary>
    public EventController eventService { get; private set; } = null!;

    /// <summary>The same bus as <see cref="eventService"/>.</summary>
    public EventController battleEventService { get; private set; } = null!;

    public PlaybackRecorder playbackRecorder { get; private set; } = null!;

    public PlaybackRunner playbackRunner { get; private set; } = null!;

    private void AddManagers()
    {
        // Battle behaviours take their frame number from BattleTime and count it as 0 while there
        // is no instance.
        battleTimeMgr = Object.CheckAddComponent<BattleTime>();
        ThreadManager.Initialize();
        root.CheckAddComponent<ObjectBuilder>();
        http = root.CheckAddComponent<HttpController>();
        requestMgr = root.CheckAddComponent<RequestManager>();
        globalProperties = root.CheckAddComponent<PropController>();
        root.CheckAddComponent<ResourcePackManager>();
        root.CheckAddComponent<ResourceManager>();
        root.CheckAddComponent<TimeMgr>();
        root.CheckAddComponent<ConfigManager>().AddPreloadScriptNames(s_preloadedTables);
        root.CheckAddComponent<CombatFreezeManager>();
        root.CheckAddComponent<BattleMgr>();
        root.CheckAddComponent<ScreenEffectManager>();
        root.CheckAddComponent<LoadingMgr>();
        guideMgr = root.CheckAddComponent<GuideManager>();
        root.CheckAddComponent<CityMgr>();
        root.CheckAddComponent<GlobalDataMgr>();
        root.CheckAddComponent<TipManager>();
        root.CheckAddComponent<TestManager>();
        root.CheckAddComponent<BatteryMgr>();
        root.CheckAddComponent<AccountMgr>();
        root.CheckAddComponent<DebugManager>();
        eventService = Object.CheckAddComponent<EventController>();
        // Lets the bus update itself from the engine's frame, so it does not depend on a battle
        // loop to drive it.
        eventService.isAutoUpdate = true;
        // Finds the EventController added just above on the same object, so the automatic update
        // holds for both properties.
        battleEventService = Object.CheckAddComponent<EventController>();
        Object.CheckAddComponent<GridManager>();
        Object.CheckAddComponent<ResourceObjectPool>();
        Object.CheckAddComponent<EmptyObjectPool>();
        Object.CheckAddComponent<UIObjectPool>();
        m_bgm = Object.CheckAddComponent<AudioSource>();
        // Without a main camera no controller is added; the start scene creates that camera before
        // the managers.
        mainCamera?.Object.CheckAddComponent<CameraController>();
        playbackRecorder = root.CheckAddComponent<PlaybackRecorder>();
        playbackRunner = root.CheckAddComponent<PlaybackRunner>();
        AdSdkBridge.Init();
        Object.CheckAddComponent<MonkeyTest>();
        // Started by hand, when the music's audio source exists and before the UI manager is
        // added.
        SettingMgr.instance.Start();
        Object.CheckAddComponent<UIMgr>();
    }
}
