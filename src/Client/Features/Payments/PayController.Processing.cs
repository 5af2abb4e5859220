namespace Dravo.Client;

/// <summary>Brings orders to an end, one after the other.</summary>
public sealed partial class PayController
{
    private static void __StartVerify(JsonTree order)
    {
        order.SetString("client_status", WaitVerify);
        order.SetFloat("next_verify_time", Now);
    }

    private static void StartPoll(JsonTree order)
    {
        order.SetString("client_status", PollServer);
        order.SetInt("poll_times", 0);
        order.SetFloat("next_poll_time", Now);
    }

    /// <summary>Only receipts need to be kept: whatever else was paid, the server tells by itself.</summary>
    private void SaveOrders()
    {
        int count = 0;
        foreach (JsonTree order in m_orderMap.Values)
            if (order.GetString("client_status") == WaitVerify) m_localStorage.SetString($"order_{count++}", order.ToString());
        m_localStorage.SetInt("order_count", count);
        m_localStorage.Save();
    }

    private void RestoreOrders()
    {
        for (int i = 0; i < m_localStorage.GetInt("order_count", 0); i++)
        {
            string text = m_localStorage.GetString($"order_{i}", "");
            if (text.Length == 0 || JsonTree.Parse(text) is not { } order) continue;
            m_orderMap[order.GetString("c_order_id")] = order;
            // The player's own server may stand elsewhere by now, and the store tells of a payment only once.
            if (order.GetString("actor_uid") == Player.uid) order.SetString("get_req", PayInfo.AtHome(order.GetString("get_req")));
            __StartVerify(order);
        }
    }

    private IEnumerator __ProcessOrders()
    {
        while (true)
        {
            foreach (JsonTree order in m_orderMap.Values.ToList())
            {
                switch (order.GetString("client_status"))
                {
                    case WaitVerify:
                        yield return StartRoutine(__VerifyOrderAsync(order));
                        break;
                    case PollServer:
                        yield return StartRoutine(__PollOrderAsync(order));
                        break;
                    case Paid or Failed:
                        m_orderMap.Remove(order.GetString("c_order_id"));
                        break;
                }
            }
            yield return new WaitSeconds(1);
        }
    }

    private IEnumerator __VerifyOrderAsync(JsonTree order)
    {
        if (Now < order.GetFloat("next_verify_time")) yield break;
        if (IsExpired(order, XUtil.GetUnixTimeStamp(), ConfigManager.misc.OrderExpireDays))
        {
            order.SetString("client_status", Failed);
            SaveOrders();
            yield break;
        }
        // The name of the order lets the server say later which one it has delivered.
        AsyncRoutine<GetResult> request = this.StartRoutine<GetResult>(
            GlobalManager.instance.http.GetAsync($"{order.GetString("get_req")}&c_order_id={order.GetString("c_order_id")}"));
        while (!request.isOver) yield return null;
        // A guest network's page may answer in the server's place, and he has paid.
        if (request.Value is not { error: "ok" } reply || (reply.text != "success" && !LocalizationMgr.Exists(reply.text)))
        {
            order.SetFloat("next_verify_time", Now + RETRY_TIME);
            yield break;
        }
        // Whoever played here before is told when he comes back, and nobody in his place.
        bool isOwn = order.GetString("actor_uid") == Player.uid;
        if (reply.text != "success")
        {
            order.SetString("client_status", Failed);
            if (isOwn) UIMgr.instance.ShowMessageBox(reply.text);
        }
        else if (isOwn) GlobalManager.instance.eventService.FireEvent("pay_on_success", order);
        else order.SetString("client_status", Paid);
        SaveOrders();
    }

    /// <param name="seconds">Now, since 1970: a day of the year comes again.</param>
    /// <param name="most">After so many days nobody asks any more.</param>
    public static bool IsExpired(JsonTree order, long seconds, int most)
    {
        const int SecondsOfDay = 86400;
        return (seconds - order.GetInt64("order_time")) / SecondsOfDay > most;
    }

    private IEnumerator __PollOrderAsync(JsonTree order)
    {
        if (order.GetInt("poll_times") > MAX_POLL_TIMES)
        {
            order.SetString("client_status", Failed);
            Log.Info("pay poll time out");
            yield break;
        }
        if (Now < order.GetFloat("next_poll_time")) yield break;
        AsyncRoutine<ReqResult> request = this.StartRoutine<ReqResult>(GlobalManager.requestMgr.RequestAsync("/pay/queryOrderResult", new JsonTree()));
        while (!request.isOver) yield return null;
        if (request.Value is { error: "ok" } reply) TakeDelivery(reply.res ?? JsonTree.Empty);
        order.SetInt("poll_times", order.GetInt("poll_times") + 1);
        order.SetFloat("next_poll_time", Now + RETRY_TIME);
    }

    private void TakeDelivery(JsonTree reply)
    {
        List<JsonTree> rewards = reply.GetSubJsonTreeList("rewards");
        HashSet<string> delivered = [.. rewards.Select(static one => one.GetString("c_order_id")).Where(static id => id.Length > 0), .. reply.GetStringList("orders")];
        // A server that names no order means all of them.
        foreach (JsonTree order in m_orderMap.Values.Where(one => one.GetString("client_status") == PollServer
            && (delivered.Count == 0 || delivered.Contains(one.GetString("c_order_id")))).ToList())
        {
            order.SetString("client_status", Paid);
            GlobalManager.instance.eventService.FireEvent("order_server_pay_ok", order);
        }

        List<JsonTree> counted = rewards.FindAll(static one => one.GetString("currency_type").Length > 0);
        if (counted.Count == 0) counted = [.. m_orderMap.Values.Where(static order => order.GetString("client_status") == Paid)];
        counted.ForEach(CheckOrderAnalytics);
        foreach (JsonTree reward in rewards) UIFlowTip.FlowGetRewards(Vector3.Zero, reward, "flow_item", 1.5f, null);
    }
}
