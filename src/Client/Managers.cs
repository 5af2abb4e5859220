/*
 * Starts the client's services in one fixed sequence. Add first fills static hooks through which
 * other classes reach the city, the platform and the battle, then attaches the managers as
 * components, partly to the root and partly to the GlobalManager's own object. The few that others
 * reach through GlobalManager are stored in its fields on the way. Moving a line can leave a
 * manager without one that it uses as it wakes.
 */
using Dravo.Engine.Sound;

namespace Dravo.Client;

/// <summary>The managers, in the order in which they come to life; later ones may use earlier ones at once.</summary>
internal static class Managers
{
    private static readonly List<string> s_preloadedTables =
        ["script_fix", "levels", "object", "item", "skill", "memory", "effect_flow_tip"];

    public static void Add(GlobalManager all)
    {
        // The lambda asks for the instance only when it runs, so CityMgr may be added further
        // down.
        GlobalManager.GoHome = static () => CityMgr.instance.EnterCity();
        GlobalManager.LeaveGame = static () => UserPlatformMgr.instance.StartExitGame();
        ErrorReport.Describe = ReportContext.Fill;
        // Read at this moment, unlike in the lambdas above, so the instance must be available
        // already.
        ResourceManager.SignIn = UserPlatformMgr.instance;
        XViewBox.ItemSetter = static (box, item) => box.SetItem(item);
        XViewBox.HeroSetter = static (box, hero) => box.SetHero(hero);
        WaitForLoadLevel.RootMade = BattleLevel.PrepareRoot;
        WaitForLoadLevel.WantedByBattle = BattleLevel.AddWanted;
        BattleView.Usual = GameBattleView.instance;
        all.Object.CheckAddComponent<BattleTime>();
        ThreadManager.Initialize();
        GlobalManager.root.CheckAddComponent<ObjectBuilder>();
        // Stored as soon as it is attached, so that managers further down find the field filled.
        all.http = GlobalManager.root.CheckAddComponent<HttpController>();
        GlobalManager.requestMgr = GlobalManager.root.CheckAddComponent<RequestManager>();
        all.globalProperties = GlobalManager.root.CheckAddComponent<PropController>();
        GlobalManager.root.CheckAddComponent<ResourcePackManager>();
        GlobalManager.root.CheckAddComponent<ResourceManager>();
        GlobalManager.root.CheckAddComponent<TimeMgr>();
        // The table names are handed over right after attaching, before any later manager is
        // added.
        GlobalManager.root.CheckAddComponent<ConfigManager>().AddPreloadScriptNames(s_preloadedTables);
        GlobalManager.root.CheckAddComponent<CombatFreezeManager>();
        GlobalManager.root.CheckAddComponent<BattleMgr>();
        GlobalManager.root.CheckAddComponent<ScreenEffectManager>();
        GlobalManager.root.CheckAddComponent<LoadingMgr>();
        GlobalManager.root.CheckAddComponent<GuideManager>();
        GlobalManager.root.CheckAddComponent<GuideHand>();
        GlobalManager.root.CheckAddComponent<CityMgr>();
        GlobalManager.root.CheckAddComponent<GlobalDataMgr>();
        GlobalManager.root.CheckAddComponent<TipManager>();
        GlobalManager.root.CheckAddComponent<TestManager>();
        GlobalManager.root.CheckAddComponent<BatteryMgr>();
        GlobalManager.root.CheckAddComponent<AccountMgr>();
        GlobalManager.root.CheckAddComponent<DebugManager>();
        all.eventService = all.Object.CheckAddComponent<EventController>();
        all.eventService.isAutoUpdate = true;
        all.Object.CheckAddComponent<GridManager>();
        all.Object.CheckAddComponent<ResourceObjectPool>();
        all.Object.CheckAddComponent<EmptyObjectPool>();
        all.Object.CheckAddComponent<UIObjectPool>();
        all.m_bgm = all.Object.CheckAddComponent<AudioSource>();
        // Without a main camera the controller is left out and the start goes on.
        GlobalManager.mainCamera?.Object.CheckAddComponent<CameraController>();
        GlobalManager.root.CheckAddComponent<PlaybackRecorder>();
        GlobalManager.root.CheckAddComponent<PlaybackRunner>();
        AdSdkBridge.Init();
        all.Object.CheckAddComponent<MonkeyTest>();
        // Started by a call rather than attached, and only once the audio source and the camera
        // controller have had their turn.
        SettingMgr.instance.Start();
        // Comes last, so that everything above is attached before the first screen can be managed.
        all.Object.CheckAddComponent<UIMgr>();
    }
}
