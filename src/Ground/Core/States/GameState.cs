namespace Dravo.Client;

/// <summary>
/// Base of the top-level states: login, city, every battle mode. It tells the global bus of its start and end, takes the
/// loaded level down and knows what to do about errors that nobody else handles.
/// </summary>
public class GameState : IStateWithRoutine
{
    protected bool m_startOK;
    protected bool m_exiting;

    public GameState(string name, XSmartBehaviour owner) : base(owner) => m_name = name;

    /// <summary>The state has finished starting. One that starts over several frames clears and sets it itself.</summary>
    public bool isStartOK => m_startOK;

    public bool IsExiting => m_exiting;

    /// <summary>The player is in a battle, and news has to wait.</summary>
    public virtual bool isBattle => false;

    /// <summary>The player looks at another window.</summary>
    public virtual void LoseFocus() { }

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_exiting = false;
        GlobalManager.instance.eventService.FireEvent($"enter_{m_name}_state", JsonTree.Empty);
        m_startOK = true;
    }

    public override void End()
    {
        m_exiting = true;
        if (GlobalManager.sceneRoot.IsAlive()) GlobalManager.sceneRoot.DestroyNow();
        GlobalManager.instance.eventService.FireEvent($"leave_{m_name}_state", JsonTree.Empty);
        base.End();
    }

    /// <summary>Asks the player to send a failed request again; without a request there is nothing left but to quit.</summary>
    public virtual void OnNetworkError(JsonTree cfg, Action? handleOverCb)
    {
        JsonTree? req = cfg.GetSubJsonTree("req");
        if (req is null)
        {
            string mistake = cfg.GetString("mistake"); // in a file of the game
            UIMgr.instance.ShowMessageBox(mistake.Length > 0 ? Localization.Get("s_start_broken_off", mistake) : Localization.Get("s_error_www_timeout"), MessageBoxMode.OK, static _ => GlobalManager.instance.Quit(), "");
            return;
        }
        UIMgr.instance.ShowMessageBox(Localization.Get("s_network_exception_try_again"), MessageBoxMode.CUSTOM, ["s_retry"], _ =>
        {
            handleOverCb?.Invoke();
            GlobalManager.requestMgr.RetryRequest(req);
        });
    }

    public virtual void OnServerReturnError(string errorCode, JsonTree resp) => UIMgr.instance.ShowMessage(errorCode);

    /// <summary>What the "back" action does.</summary>
    public virtual void ReturnToLastUI() => UIOpenRecordMgr.instance.BackToLastUI();
}
