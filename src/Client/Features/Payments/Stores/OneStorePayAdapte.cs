using System.Text;

namespace Dravo.Client;

/// <summary>Sells through the plugin of a store that names no purchases of its own: each payment belongs to the order that was begun last.</summary>
public sealed class OneStorePayAdapte : XSmartBehaviour, IPayAdapter
{
    private const string Plugin = "IapManager";
    private const string OrderKey = "one_store_order";
    private const string ReceiptKey = "one_store_receipt";

    private JsonTree m_clientReq = JsonTree.Empty;
    private string strPayment = "";
    private string strQuery = "";

    public static OneStorePayAdapte instance => GlobalManager.sdk_node.CheckCreateChildObject("OneStoreIapManager").CheckAddComponent<OneStorePayAdapte>();

    public PAY_ADAPTER_STATE m_state { get; private set; } = PAY_ADAPTER_STATE.NOT_INITED;

    /// <summary>The phone's, whoever plays: so is the plugin's history.</summary>
    private static KeyValueStore Storage => World.Current.Device.Store;

    private static JsonTree Config => ResourceManager.serverConfig;

    private static string appId => Config.GetString("app_id");

    private static bool DEBUG_MODE => Config.GetBool("shop_debug");

    protected override void OnCreated()
    {
        EventController events = GlobalManager.instance.eventService;
        events.SetEventListener("third_platform_login", this, _ => InitStore(), once: false);
        events.SetEventListener("main_player_create", this, _ => OnActorLogin(), once: false);
    }

    public IEnumerator StartPay(JsonTree order)
    {
        InitStore();
        if (m_state != PAY_ADAPTER_STATE.READY)
        {
            yield return JsonTree.Create("error", "s_no_payment");
            yield break;
        }
        m_clientReq = order;
        PayInfo.NoteServer(order.GetString("actor_uid"));
        Remember(OrderKey, order.ToString());
        string product = order.GetString("recharge_id");
        if (DEBUG_MODE) UIMgr.instance.ShowMessage("purchage_id:" + product);
        PhoneHost.Call(Plugin, "PaymentRequest", appId, product, "", "");
        yield return JsonTree.Create("error", "event_mode");
    }

    public void CallCommandRequest() => PhoneHost.Call(Plugin, "CommandRequest", appId, m_clientReq.GetString("recharge_id"), "request_purchase_history", 0);

    /// <summary>The plugin tells of a payment once. If the program was gone just then, the history of purchases knows it.</summary>
    private void OnActorLogin()
    {
        if (m_clientReq.Count == 0 && Recall(OrderKey) is { Length: > 0 } order) m_clientReq = JsonTree.Parse(order) ?? JsonTree.Empty;
        if (strPayment.Length > 0) OnPurchaseCompleteCallback();
        else if (m_clientReq.Count > 0) CallCommandRequest();
    }

    [Message]
    private void CommandComplete(string text)
    {
        strQuery = text;
        if (text.Length > 0 && text != Recall(ReceiptKey)) OnPurchaseCompleteCallback();
    }

    [Message]
    private void PurchaseComplete(string text)
    {
        strPayment = text;
        OnPurchaseCompleteCallback();
    }

    private void InitStore()
    {
        if (m_state != PAY_ADAPTER_STATE.NOT_INITED) return;
        m_state = PhoneHost.Call(Plugin, "InitPlugin", DEBUG_MODE) is true ? PAY_ADAPTER_STATE.READY : PAY_ADAPTER_STATE.INIT_ERROR;
    }

    /// <summary>The signed text ends with the key and must not be logged.</summary>
    private void OnPurchaseCompleteCallback()
    {
        // What was paid while nobody was in the world, or somebody at another server, is verified when somebody is here.
        if (!GlobalManager.main_actor.IsAlive() || PayInfo.IsForElsewhere(m_clientReq.GetString("actor_uid"))) return;
        MainActorController player = GlobalManager.main_actor!.GetMainActorController()!;
        string buyer = m_clientReq.GetString("actor_uid") is { Length: > 0 } uid ? uid : player.uid; // who may have left before it was paid
        string id = $"{buyer}_{LocalUIDGenerator.NextUID()}", product = m_clientReq.GetString("recharge_id");
        string price = m_clientReq.GetString("price"), diamond = m_clientReq.GetString("diamond");
        string who = $"&actor_id={player.id}&actor_uid={buyer}";
        string source = $"{who}&order_id={id}&price={price}&diamond={diamond}&secret_key={Config.GetString("secret_key")}";
        JsonTree user = JsonTree.Create("actor_uid", buyer, "recharge_id", product, "actor_name", player.actor_name, "price", price, "diamond", diamond,
            "userID", GlobalManager.instance.userInfo.GetString("userID"));
        string address = $"{Config.GetString("pay_cb_url")}?&payment={PayInfo.Encode(strPayment)}&query={PayInfo.Encode(strQuery)}&order_id={id}&recharge_id={product}"
            + $"&price={price}&diamond={diamond}{who}&sign={XUtil.CalMD5(Encoding.UTF8.GetBytes(source))}&user_data={PayInfo.Encode(user)}";
        PayController payments = GlobalManager.main_actor!.GetPayController()!;
        string order = m_clientReq.GetString("c_order_id");
        if (payments.GetOrder(order) is null) payments.RequestServerVerification(user, address);
        else payments.RequestServerVerification(order, address);
        Remember(ReceiptKey, strPayment.Length > 0 ? strPayment : strQuery);
        (strPayment, strQuery) = ("", "");
    }

    /// <summary>Earlier games kept both with the role that had ordered.</summary>
    private static string Recall(string key) => Storage.GetText(key, GlobalManager.main_actor?.GetPlayerLocalStorageController()?.GetString(key, "") ?? "");

    private static void Remember(string key, string text)
    {
        Storage.SetText(key, text);
        Storage.Save();
    }
}
