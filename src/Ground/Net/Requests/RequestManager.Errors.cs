namespace Dravo.Client;

/// <summary>What happens when a request fails: a retry, another node, fresh data, or the end of the session.</summary>
public sealed partial class RequestManager
{
    /// <summary>The outcome of a request that nobody will answer any more. The player knows why.</summary>
    public const string Cancelled = "s_error_cancal";

    /// <summary>What the server at home says when it can't store anything; also the key of its sentence.</summary>
    private const string DiskFull = "s_start_disk_full";

    /// <summary>Requests that wait for the player to press "retry"; one box serves them all.</summary>
    private readonly List<(JsonTree Record, Action Over)> m_failed = [];

    /// <summary>Requests without an answer that the player needn't know of. Other changes may have come with it, and are told only once.</summary>
    private readonly List<JsonTree> m_unheard = [];

    /// <summary>The server has begun anew with other tables or texts: nothing is done for whoever still reads the old ones, such as prices.</summary>
    private const string OldPacks = "s_server_renewed";

    private bool m_isSessionOver;

    private bool IsHeldByBox => m_failed.Count > 0 || m_isSessionOver;

    public void HandleNetworkError(JsonTree request, string url, string netError, Action handleOverCb)
    {
        Log.Warning($" HandleNetworkError {url},{netError}");
        if (!request.GetBool("isHandleNetError") || m_isSessionOver)
        {
            if (!m_isSessionOver) m_unheard.Add(request);
            handleOverCb();
            EndWaiting(request);
            return;
        }
        m_failed.Add((request, handleOverCb));
        if (m_failed.Count > 1) return;
        UINetworkLoading.Hide(); // another answer may still be on its way, and the box must not wait for it
        GlobalManager.instance.currentState?.LoseFocus(); // a fight rests meanwhile, where it can
        string told = netError == DiskFull ? Localization.Get(DiskFull, World.Current.Device.DataFolder) : Localization.Get("s_network_exception_try_again");
        UIMgr.instance.ShowMessageBox(told, MessageBoxMode.CUSTOM, ["s_retry"], _ => SendFailedAgain());
    }

    public void HandleServerLogicalError(JsonTree request, JsonTree resp, string url, JsonTree req, Action handleOverCb)
    {
        JsonTree? body = resp.GetSubJsonTree("body");
        string code = resp.GetString("errorCode");
        if (resp.GetBool("body.repeat_req"))
        {
            handleOverCb();
            EndWaiting(request);
            GlobalManager root = GlobalManager.instance;
            if (root.currentState is { isBattle: true } || root.currentState?.name == GlobalManager.SN_CITY) GlobalManager.GoHome();
        }
        else if (code is "s_error_session_expired" or "s_error_login_by_other_devices" or OldPacks)
        {
            EndSession(request, code, handleOverCb);
        }
        else if (code == "s_error_switch_node")
        {
            GlobalManager.instance.globalProperties.SetString("node_id", resp.GetString("body.node_id"), fireEvent: false);
            handleOverCb();
            SyncData(body);
            RetryRequest(request);
        }
        else if (code == "s_error_sync_data")
        {
            ClearAllRequest();
            handleOverCb();
            SyncData(body);
            RetryRequest(request);
        }
        else
        {
            handleOverCb();
            Moments.Refused();
            if (request.GetBool("isHandleError")) (request.GetObject("handler") as RequestHandler)?.Invoke(url, req, code, body);
            // A refusal ends a fight, and what runs beside it, such as growing energy, is no reason to.
            else if (GlobalManager.instance.currentState is { isBattle: true } && !request.GetBool("showLoading")) UIMgr.instance.ShowMessage(code);
            else GlobalManager.instance.currentState?.OnServerReturnError(code, resp);
        }
    }

    /// <summary>Drops everything that waits in the queue. Those who take errors are told.</summary>
    public void ClearAllRequest()
    {
        for (int i = m_requestQueue.Count; i > 0; i--) Cancel(m_requestQueue.Dequeue());
        ClearLoadingList();
    }

    /// <summary>Merges the player's whole data as the server sent it; screens see it at their next refresh.</summary>
    public void SyncData(JsonTree? data)
    {
        if (data?.GetSubJsonTree("actor_data") is not { } actor || GlobalManager.main_actor?.GetPropController() is not { } own) return;
        own.__GetJsonTree().Replace(actor);
    }

    public void SyncPlayerData() => RetryRequest("/sync/syncActorData", new JsonTree(), (_, _, _, res) =>
    {
        SyncData(res);
        if (res?.GetSubJsonTree("actor_data") is { } all && GlobalManager.main_actor?.GetPropController() is { } own) DropRemoved(own.__GetJsonTree(), all);
    });

    /// <summary>Whatever the server has no longer. Plain values at the top may be the client's own, as is the name of the hero who is the player himself.</summary>
    private static void DropRemoved(JsonTree own, JsonTree all, bool isTop = true)
    {
        foreach (string key in own.GetKeysArray())
        {
            JsonTree? below = own.GetObject(key) as JsonTree;
            if (!all.HaveOwnValue(key) && (below is not null || (!isTop && key != "name2"))) own.Remove(key);
            else if (below is not null && all.GetSubJsonTree(key) is { } told) DropRemoved(below, told, isTop: false);
        }
    }

    /// <summary>Last failed, first sent: the stack then holds them in the order in which they were made.</summary>
    private void SendFailedAgain()
    {
        (JsonTree Record, Action Over)[] failed = [.. m_failed];
        m_failed.Clear();
        for (int i = failed.Length - 1; i >= 0; i--)
        {
            failed[i].Over();
            RetryRequest(failed[i].Record);
        }
        if (m_needShowLoadingRequests.Count > 0) UINetworkLoading.Show();
    }

    /// <summary>Another request was answered, so the line is back. The server knows these by their ids and tells again what it told.</summary>
    private void SendUnheardAgain()
    {
        // After many others the server no longer knows what it told.
        if (m_unheard.Exists(record => m_answers - record.GetInt("answers") > Patience.AnswersKept)) SyncPlayerData();
        for (int i = m_unheard.Count - 1; i >= 0; i--) RetryRequest(m_unheard[i]);
        m_unheard.Clear();
    }

    private void EndSession(JsonTree request, string code, Action handleOverCb)
    {
        m_netState = NET_STATE.NET_ERROR;
        if (m_isSessionOver)
        {
            // A request that ran beside the first one: the box is open already.
            handleOverCb();
            EndWaiting(request);
            return;
        }
        m_isSessionOver = true;
        UINetworkLoading.Hide();
        UIMgr.instance.ShowMessageBox(code, MessageBoxMode.OK, _ =>
        {
            m_isSessionOver = false;
            ClearAllRequest();
            // What waits to be sent again belongs to this player and must not run as the next one's.
            while (m_retryRequstStack.TryPop(out JsonTree? record)) Cancel(record);
            handleOverCb();
            EndWaiting(request);
            // Anew, for he may have been refused at the door, and other pages cover it.
            GlobalManager.instance.GotoState(code == OldPacks ? GlobalManager.SN_UPDATE : GlobalManager.SN_PLATFORM_LOGIN, true, null);
        }, "");
    }

    /// <summary>Where the player has left, his screens have gone with him: only routines go on.</summary>
    private static void Cancel(JsonTree record)
    {
        if (IsOfEarlierPlayer(record)) EndWaiting(record);
        else if (record.GetBool("isHandleError") && record.GetObject("handler") is RequestHandler handler)
            handler(record.GetString("url"), record.GetSubJsonTree("req") ?? new JsonTree(), Cancelled, null);
    }

    /// <summary>A routine that waits for this request would wait for ever, as its handler is not called.</summary>
    private static void EndWaiting(JsonTree record) => (record.GetObject("waiter") as Action)?.Invoke();
}
