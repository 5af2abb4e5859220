using Dravo.Engine.Scenes;

namespace Dravo.Client;

/// <summary>
/// Brings a game state its level: keeps the one that is left, loads or wakes the new one, and lets the state fill it while
/// the loading screen covers everything.
/// </summary>
public sealed class WaitForLoadLevel(string name, ILoadLevelCallback? load_listener, JsonTree ps) : IWaitForLoad
{
    /// <summary>Kinds of assets that a level wants beforehand.</summary>
    public enum enProloadTypes { Template = 1, Audio = 2, Material = 3, Texture = 4 }

    private const string LoadingScreen = "SceneLoadingUI";

    private const float PerLoadLevel = 0.4f;
    private const float PerInitScene = 0.1f;
    private const float PerPreLoad = 0.4f;

    private readonly string m_levelName = name;
    private readonly ILoadLevelCallback? m_load_listener = load_listener;
    private readonly JsonTree m_ps = ps;
    private IWaitForLoadResourcePack? m_sceneBundleAsync;
    private SceneLoad? m_asyncLoadLevel;
    private WaitForPreLoadAssets? m_preLoadAsync;
    private Routine? m_work;
    private bool m_initingScene;
    private float m_progressBase;

    public override float progress => m_state switch
    {
        STATE.LOADED => 1,
        STATE.LOADING => m_progressBase + StepProgress,
        _ => 0,
    };

    private float StepProgress
    {
        get
        {
            if (m_sceneBundleAsync is not null) return PerLoadLevel * m_sceneBundleAsync.progress;
            if (m_asyncLoadLevel is not null) return PerLoadLevel * m_asyncLoadLevel.Progress;
            if (m_initingScene) return PerInitScene * m_load_listener!.GetLoadProgress();
            return m_preLoadAsync is { isLoadOver: false } ? PerPreLoad * m_preLoadAsync.progress : 0;
        }
    }

    public override IEnumerator StartLoad()
    {
        (m_state, m_progressBase) = (STATE.LOADING, 0);
        // A routine of its own, so that another load can end it wherever it is.
        m_work = ResourceManager.instance.StartRoutine(Load());
        yield return m_work;
        // Still loading: the state broke down while it filled the level.
        if (m_state == STATE.LOADING) GiveUp($"{m_levelName} could not be made ready");
    }

    /// <summary>Another load has begun: this one stops where it is, calls nobody and leaves the loading screen open.</summary>
    public void Supersede()
    {
        if (isLoadOver) return;
        m_work?.Stop();
        m_asyncLoadLevel?.Cancel();
        m_preLoadAsync?.Dispose();
        Fail("another level is wanted");
    }

    private IEnumerator Load()
    {
        yield return UIMgr.instance.ShowUIAsync(LoadingScreen, JsonTree.Create("load_state", this));
        BatteryMgr.instance.StartHighPerfMode();
        ResourceManager.SetWatchLoadTime(float.MaxValue);
        KeepLastLevel();
        JsonTree scene = JsonTree.Create("scene_name", m_levelName, "loaded", false);
        GlobalManager.instance.currentScene = scene;

        if (ResourceManager.LoadLevelFromCache(m_levelName)) Log.Info("load from cache " + m_levelName);
        else yield return LoadFresh();
        if (m_state == STATE.ERROR) yield break;

        m_sceneBundleAsync = null;
        m_progressBase += PerLoadLevel;
        PrepareRoot();
        scene.SetBool("loaded", true);

        if (m_load_listener is not null)
        {
            m_initingScene = true;
            yield return m_load_listener.StartLoad("scene_load_ok", JsonTree.Empty);
            m_initingScene = false;
        }
        m_progressBase += PerInitScene;
        if (GlobalManager.instance.currentState is { isBattle: true }) yield return __PreLoadResource();
        m_progressBase += PerPreLoad;
        if (m_load_listener is not null) yield return m_load_listener.OnLoadOver("scene_all_ready", JsonTree.Empty);

        UIMgr.instance.CloseUI(LoadingScreen);
        (m_state, m_progressBase) = (STATE.LOADED, 1);
    }

    private void KeepLastLevel()
    {
        JsonTree left = GlobalManager.instance.currentScene;
        string name = left.GetString("scene_name");
        if (GlobalManager.defaultCacheClearInterval > 0 && name.Length > 0 && !m_ps.GetBool("no_cache") && left.GetBool("loaded"))
            ResourceManager.AddLevelToCache(name, m_levelName);
    }

    /// <summary>A pack that can't be had stops nobody: the level may have come with the program.</summary>
    private IEnumerator LoadFresh()
    {
        string pack = ResourceManager.GetBundleNameByResPath(m_levelName);
        if (pack.Length > 0)
        {
            m_sceneBundleAsync = ResourcePackManager.instance.LoadResourcePackAsync(pack, false);
            while (m_sceneBundleAsync is { isLoadOver: false }) yield return false;
        }
        Covered();
        m_asyncLoadLevel = SceneLoad.Start(World.Current, m_levelName);
        yield return m_asyncLoadLevel;
        if (m_asyncLoadLevel.HasFailed && GlobalManager.instance.currentState is { isBattle: true })
        {
            // A fight takes place in any case.
            m_asyncLoadLevel = SceneLoad.Start(World.Current, SceneLibrary.StandIn);
            yield return m_asyncLoadLevel;
        }
        (bool hasFailed, string mistake) = (m_asyncLoadLevel.HasFailed, m_asyncLoadLevel.Mistake);
        m_asyncLoadLevel = null;
        if (hasFailed) GiveUp($"the level {m_levelName} can't be loaded", mistake);
    }

    /// <summary>Nobody waits at the loading screen for what will not come.</summary>
    private void GiveUp(string error, string mistake = "")
    {
        Fail(error);
        UIMgr.instance.CloseUI(LoadingScreen);
        GlobalManager.instance.currentState?.OnNetworkError(JsonTree.Create("error", m_error, "mistake", mistake), null);
    }

    /// <summary>What a level and a battle need of the floors above; the start sets both.</summary>
    public static Action<SceneObject> RootMade { get; internal set; } = static _ => { };

    public static Action<Dictionary<string, enProloadTypes>> WantedByBattle { get; internal set; } = static _ => { };

    /// <summary>The loading screen covers everything, and a place that wasn't kept is about to come: the moment for what would stop the picture elsewhere.</summary>
    public static Action Covered { get; set; } = static () => { };

    private static void PrepareRoot()
    {
        SceneObject root = GlobalManager.CheckCreateSceneObject("/SceneRoot")!;
        GlobalManager.sceneRoot = root;
        RootMade(root);
    }

    /// <summary>What a battle will want soon is loaded before it begins.</summary>
    private IEnumerator __PreLoadResource()
    {
        Dictionary<string, enProloadTypes> wanted = new Dictionary<string, enProloadTypes>();
        WantedByBattle(wanted);
        m_preLoadAsync = new WaitForPreLoadAssets(wanted);
        ResourceManager.ScheduleWaitForRequest(m_preLoadAsync);
        while (!m_preLoadAsync.isLoadOver) yield return null;
    }
}
