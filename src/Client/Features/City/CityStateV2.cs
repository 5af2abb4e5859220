namespace Dravo.Client;

/// <summary>The player is at home: the hub's scene with the screen that was open last.</summary>
[GameState(GlobalManager.SN_CITY)]
public sealed class CityStateV2(string name, XSmartBehaviour owner) : GameState(name, owner), ILoadLevelCallback
{
    public const string Scene = ResourceManager.HomeLevel;

    /// <summary>Unused resources go this much sooner here: nobody is disturbed.</summary>
    private const float ClearFactor = 0.125f;

    private static double s_last_clear_time;

    /// <summary>Gives the camera back to the city. From a building it glides back to where the player had it.</summary>
    public static void TakeCamera()
    {
        if (GlobalManager.instance.currentState?.name != GlobalManager.SN_CITY || GlobalManager.mainCamera?.Object.GetComponent<CameraController>() is not { } camera) return;
        if (camera.current_state_name != "City") camera.GotoState("City", false, false, JsonTree.Create("reset", camera.current_state_name != "CityBuilding"));
    }

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_startOK = false;
        if (GlobalManager.instance.currentScene.GetString("scene_name") != Scene || !GlobalManager.sceneRoot.IsAlive()) LoadingMgr.instance.LoadScene(Scene, this);
        else ResourceManager.instance.StartRoutine(OnLoadOver("scene_all_ready", JsonTree.Empty));
    }

    public override void OnLogicFrameUpdate()
    {
        base.OnLogicFrameUpdate();
        double now = World.Current.Clock.RealTime;
        if (now - s_last_clear_time <= GlobalManager.defaultCacheClearInterval * ClearFactor) return;
        s_last_clear_time = now;
        ResourceManager.UnloadUnusedResources(false);
    }

    public IEnumerator OnLoadOver(string name, JsonTree ps)
    {
        // Whoever logs out while the city loads must not find its screens over the login.
        if (GlobalManager.instance.currentState != this) yield break;
        m_owner.StartRoutine(GlobalDataMgr.instance.GlobalDataStartUp());
        // The last screen need not be the hub, and the city is seen behind many. Maps have music of their own.
        TakeCamera();
        GlobalManager.instance.PlayBackGroundMusic(ConfigManager.misc.BgmMain);
        yield return m_owner.StartRoutine(UIOpenRecordMgr.instance.ShowLastUIAsync());
        BatteryMgr.instance.StartLowPerfMode();
        m_startOK = true;
    }
}
