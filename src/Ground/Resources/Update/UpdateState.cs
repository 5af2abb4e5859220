/*
 * Runs ResourceManager.Startup and decides what follows from its result. On "ok" the path leads
 * through CheckCoreUpdate and CheckNotice to the login; a failure leads to an error box, from
 * which the start can be tried again. The version check comes before the news and holds back the
 * continuation until the player may go on. Both checks read the status record that the start-up
 * downloaded.
 */
namespace Dravo.Client;

/// <summary>The first state: brings the client up to date, shows the news and passes on to the login.</summary>
[GameState(GlobalManager.SN_UPDATE)]
public sealed class UpdateState(string name, XSmartBehaviour owner) : GameState(name, owner)
{
    public float progress => ResourceManager.progress;

    public string update_desc => ResourceManager.loading_desc;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        LeaveWorld();
        m_owner.StartRoutine(StartServer(false));
    }

    /// <summary>Whoever comes here from his castle enters it anew, with the tables of now.</summary>
    private static void LeaveWorld()
    {
        // On a fresh start there is no living actor and nothing to clear away.
        if (!GlobalManager.main_actor.IsAlive()) return;
        UIMgr.instance.DropQuestions();
        UIMgr.instance.ResetAllUI();
        GlobalManager.main_actor.Destroy();
    }

    public IEnumerator StartServer(bool retry)
    {
        AsyncRoutine<string> start = m_owner.StartRoutine<string>(ResourceManager.instance.Startup(retry));
        if (!start.isOver) yield return start.routineHandle;
        // Without a result the quitting test below comes before the error boxes, so none opens
        // while the program closes. An error with no loadingError is treated as a network error.
        if (start.Value == "ok") CheckCoreUpdate(CheckNotice);
        else if (start.Value == ResourceManager.NoServer) Log.Warning(start.Value);
        else if (GlobalManager.isQuitting) yield break;
        else if (ResourceManager.loadingError.Length == 0) OnNetworkError(JsonTree.Create("error", start.Value ?? ""), null);
        else OnLoadError($"{Localization.Get("s_network_exception_try_again")}\n{ResourceManager.loadingError}");
    }

    public void CheckCoreUpdate(Action continueCb)
    {
        JsonTree status = ResourceManager.statusCfg;
        // An equal or newer client goes on; only an older one meets the question.
        if (VersionNo.StringToInt(status.GetString("version")) <= VersionNo.core_version)
        {
            continueCb();
            return;
        }
        void OpenPage()
        {
            WebPages.Open(status.GetString("url"));
            CheckCoreUpdate(continueCb); // whoever comes back from the page finds the question again, not a still picture
        }
        // An update counts as forced unless the record says otherwise. The forced box offers no
        // way on, while the other's cancel button runs continueCb.
        if (status.GetBool("force_update", true)) UIMgr.instance.ShowOKMessageBox(Localization.Get("s_force_core_update_prompt"), OpenPage);
        else UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_core_update_prompt"), OpenPage, continueCb);
    }

    public void CheckNotice()
    {
        JsonTree notice = ResourceManager.notice;
        string status = ResourceManager.statusCfg.GetString("status", "ok");
        // A closed game shows its notice even when there is no news, because "status" has to reach
        // UINotice for its button to quit.
        if (status != "ok")
            UINotice.Show(JsonTree.Create("title", notice.GetString("title"), "content", notice.GetString("content"), "status", status));
        else if (notice.Count > 0) UINotice.Show(notice);
        else GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, new JsonTree());
    }

    public void OnLoadError(string message) => UIMgr.instance.ShowMessageBox(message, MessageBoxMode.CUSTOM, ["s_retry"],
        _ => m_owner.StartRoutine(StartServer(true)));
}
