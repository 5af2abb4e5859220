namespace Dravo.Client;

/// <summary>A new role is made, before the city that will be its home.</summary>
[GameState(GlobalManager.SN_ROLE_CREATE)]
public sealed class RoleCreateState(string name, XSmartBehaviour owner) : GameState(name, owner), ILoadLevelCallback
{
    /// <summary>The parameter that holds the castle from which the player has come, if he has one.</summary>
    public const string Home = "home";

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        if (GlobalManager.main_actor.IsAlive()) GlobalManager.main_actor.Destroy();
        LoadingMgr.instance.LoadScene("zhucheng", this);
    }

    /// <summary>Whoever only wanted to look at another server goes home again.</summary>
    public override void ReturnToLastUI()
    {
        if (m_statePs?.GetSubJsonTree(Home) is not { } home)
        {
            UIMgr.instance.StartExitGame();
            return;
        }
        UIMgr.instance.ResetAllUI(); // nobody shall found a castle while he leaves
        GlobalManager.instance.GotoState(GlobalManager.SN_ENTER_SERVER, false, home);
    }

    public IEnumerator OnLoadOver(string name, JsonTree ps)
    {
        GlobalManager.instance.PlayBackGroundMusic(ConfigManager.misc.BgmMain);
        UIMgr.instance.ResetAllUI();
        CameraStillState.Show("/zhucheng_logic/welcome_pos", "/zhucheng_logic/welcome_look_at");
        if (m_statePs?.GetBool("nation_selected") != true)
        {
            yield return GlobalDataMgr.instance.GlobalDataStartUp();
            World.Current.Device.Store.SetText("nation_id", NationMgr.instance.GetLastCanEnterNation()?.GetString("nation_id") ?? "");
        }
        m_owner.StartRoutine(AskForFaceAndName());
    }

    /// <summary>The window opens over the castle, not over the picture that is shown while it loads.</summary>
    private IEnumerator AskForFaceAndName()
    {
        yield return UIMgr.instance.WaitForQuiet();
        if (GlobalManager.instance.currentState == this) UIActorCreate.Show(m_statePs ?? new JsonTree());
    }
}
