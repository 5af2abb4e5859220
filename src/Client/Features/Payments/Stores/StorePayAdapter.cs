namespace Dravo.Client;

/// <summary>
/// Sells through the store of a phone. The store names its own prices; what it reports as paid goes to the server, which looks
/// at the receipt, and only then is the store told that it was delivered.
/// </summary>
public abstract class StorePayAdapter : XSmartBehaviour, IPayAdapter
{
    private readonly List<JsonTree> m_purchases = [];

    public PAY_ADAPTER_STATE m_state { get; protected set; } = PAY_ADAPTER_STATE.NOT_INITED;

    protected static string paycb_url => ResourceManager.serverConfig.GetString("pay_cb_url");

    protected static string Channel => ResourceManager.clientConfig.GetString("channel");

    protected static string SubPublisher =>
        ResourceManager.serverConfig.GetString("sub_publisher_name") is { Length: > 0 } name ? "&sub_publisher=" + name : "";

    protected static PayController? Payments => GlobalManager.main_actor.IsAlive() ? GlobalManager.main_actor.GetPayController() : null;

    protected override void OnCreated() =>
        GlobalManager.instance.eventService.SetEventListener("main_player_create", this, _ => OnActorLogin(), once: false);

    public IEnumerator StartPay(JsonTree order)
    {
        if (m_state != PAY_ADAPTER_STATE.READY)
        {
            yield return JsonTree.Create("error", "s_no_payment");
            yield break;
        }
        if (ConfigManager.tables.Row<RechargeRow>(order.GetString("recharge_id")) is { } row) order.SetString("recharge_id", RechargeTable.StoreId(row));
        PayInfo.NoteServer(order.GetString("actor_uid"));
        Buy(order);
        yield return JsonTree.Create("error", "event_mode");
    }

    /// <summary>Verifies what the store has reported while nobody was in the world, or somebody at another server.</summary>
    public void OnActorLogin()
    {
        List<JsonTree> held = [.. m_purchases];
        m_purchases.Clear();
        held.ForEach(Take);
    }

    protected abstract void Buy(JsonTree order);

    /// <summary>The name of the bought product.</summary>
    protected abstract string ProductOf(JsonTree purchase);

    /// <summary>The role that has bought it, which may have left before it was paid; empty where nobody knows.</summary>
    protected abstract string BuyerOf(JsonTree purchase);

    /// <summary>Where the server looks at the receipt.</summary>
    protected abstract string AddressOf(JsonTree purchase, string info);

    /// <summary>Tells the store that the product was delivered.</summary>
    protected abstract void Finish(JsonTree purchase);

    /// <summary>More that the server is told about the purchase.</summary>
    protected virtual void Describe(JsonTree record)
    {
    }

    protected static List<string> ProductIds() => [.. RechargeTable.Rows.Select(RechargeTable.StoreId)];

    /// <param name="parts">What the store says about the price of a product.</param>
    protected static void UpdateStoreLocalInfo(string product, Func<JsonTree, (string, object)[]> parts)
    {
        if (!ResourceManager.serverConfig.GetBool("update_price", true)) return;
        if (RechargeTable.Rows.FirstOrDefault(row => row.Id == product || row.Tag == product) is { } row) RechargeTable.SetPrice(row, parts(row));
    }

    /// <summary>Hands a purchase to the server. The receipt is kept on this device first, so nothing is lost whatever ends now.</summary>
    protected void Take(JsonTree purchase)
    {
        if (Payments is not { } payments || PayInfo.IsForElsewhere(BuyerOf(purchase)))
        {
            m_purchases.Add(purchase);
            return;
        }
        MainActorController player = GlobalManager.main_actor!.GetMainActorController()!;
        (string product, string buyer) = (ProductOf(purchase), BuyerOf(purchase));
        JsonTree record = JsonTree.Create("actor_uid", buyer.Length > 0 ? buyer : player.uid, "actor_name", player.actor_name,
            "userID", GlobalManager.instance.userInfo.GetString("userID"), "recharge_id", product);
        Describe(record);
        if (RechargeTable.Find(product) is { } row)
            foreach (string part in (ReadOnlySpan<string>)["currency_type", "diamond", "price"]) record.SetString(part, row.Tree.GetString(part));
        payments.RequestServerVerification(record, AddressOf(purchase, PayInfo.Encode(record)));
        Finish(purchase);
    }
}
