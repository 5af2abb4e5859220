/*
 * Hands logins and payments to QarvoLoginMgr with itself as the listener, and passes on what comes
 * back. StartLogin and StartPay yield only the error "event_mode"; a login's result comes later
 * through OnLoginReturn. A payment goes one of two ways: a signed address for the pay controller,
 * or a request through QarvoLoginMgr that ends in OnPayReturn. The order is kept in m_order until
 * then, so a second StartPay replaces the first one's.
 */
using System.Text;

namespace Dravo.Client;

/// <summary>Plugs the game's own account platform into the login and the payments.</summary>
public sealed class QarvoPlatformAdapter : XSmartBehaviour, ILoginAdapter, IPayAdapter, IPlatformListener
{
    private const string PlatformName = "qarvo";

    private static QarvoPlatformAdapter? s_inst;

    private JsonTree m_order = new();
    /// <summary>
    /// Kept from the first read of paycb_url that finds an address; while it is empty, the next
    /// read asks the configuration again.
    /// </summary>
    private string m_paycbUrl = "";

    public static QarvoPlatformAdapter instance =>
        s_inst.IsAlive() ? s_inst : s_inst = GlobalManager.sdk_node.CheckAddComponent<QarvoPlatformAdapter>();

    /// <summary>How the last payment went.</summary>
    public string payError { get; private set; } = "ok";

    /// <summary>Where payments are confirmed.</summary>
    public string paycb_url => m_paycbUrl.Length > 0 ? m_paycbUrl : m_paycbUrl = ResourceManager.serverConfig.GetString("pay_cb_url");

    public string GetLoginPlatformName() => PlatformName;

    public IEnumerator StartInitLogin(JsonTree ps)
    {
        yield return null;
    }

    public IEnumerator StartLogin(JsonTree req)
    {
        bool asksWho = req.GetBool("asks_who");
        // Only a mode that AccountMgr both knows and offers leads to another platform; the others
        // end at QarvoLoginMgr.
        string mode = QarvoCredentials.login_mode;
        // Whoever has changed to an account of another platform comes in by it, until he leaves it.
        if (!asksWho && !AccountMgr.instance.isProving && AccountMgr.Knows(mode) && AccountMgr.IsOffered(mode))
            AccountMgr.instance.StartRoutine(AccountMgr.instance.GetAccountLoginIDAsync(mode));
        else QarvoLoginMgr.instance.StartLogin(this, asksWho);
        yield return JsonTree.Create("error", "event_mode");
    }

    public void StartBind(string platformUserID) => QarvoLoginMgr.instance.StartBind(platformUserID, this);

    public IEnumerator StartLogout()
    {
        yield return QarvoLoginMgr.instance.Logout();
        GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
    }

    public IEnumerator StartExitGame()
    {
        GlobalManager.instance.AskQuit(null);
        yield break;
    }

    public void OnLoginReturn(string error, string userID, string token)
    {
        // Read before the next line may store an id: if none is stored and "42" logs in, Tell gets
        // "" now and "42" the next time.
        string guest = QarvoCredentials.login_d_uid;
        // A guest who has just registered has his id stored by QarvoLoginMgr already. After
        // RequestLogin the mode is still the one from before, since Remember runs only after this
        // call.
        if (error == "ok" && guest.Length == 0 && QarvoCredentials.login_mode == "guest" && !AccountMgr.instance.isProving) QarvoCredentials.login_d_uid = userID;
        LoginReturn.Tell(PlatformName, error, userID, token, guest);
    }

    public IEnumerator StartPay(JsonTree order)
    {
        (payError, m_order) = ("ok", order);
        // An order that doesn't mention client_verify goes through Verify.
        if (order.GetBool("client_verify", true)) Verify(order);
        else QarvoLoginMgr.instance.StartPay(JsonTree.Create("userdata", order.ToString(), "price", order.GetInt("price")), this);
        yield return JsonTree.Create("error", "event_mode");
    }

    /// <summary>Fired whatever the error: the server's answer to the next poll decides about the purchase.</summary>
    public void OnPayReturn(string userID, string error)
    {
        payError = error;
        GlobalManager.instance.eventService.FireEvent("pay_on_success", m_order);
    }

    /// <summary>The signed text holds the key and must not be logged.</summary>
    private void Verify(JsonTree order)
    {
        string id = order.GetString("c_order_id");
        string price = order.GetString("price");
        string json = order.ToString();
        string key = ResourceManager.clientConfig.GetString("pay_sign_key");
        // The text is signed before it is escaped for the address, and the order of the parts
        // counts: id "A1" and price "499" give "A1499", then the order, then the key.
        string sign = XUtil.CalMD5(Encoding.UTF8.GetBytes(id + price + json + key));
        string url = $"{paycb_url}?&orderId={id}&price={price}&callbackInfo={XUtil.UrlEncode(json)}&sign={sign}";
        GlobalManager.main_actor?.GetPayController()?.RequestServerVerification(id, url);
    }
}
