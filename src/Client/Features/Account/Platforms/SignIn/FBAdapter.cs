/*
 * Signs in and takes payments through FacebookSdk, and reports the outcome as events. StartLogin
 * and StartPay yield "event_mode" without waiting; the results come later to OnLogin and
 * HandleResult. StartPay keeps the order in m_order, from which HandleResult takes it, and a
 * payment that has an id goes on to Confirm, which repeats its message to the server until the
 * answer is "ok". IsByProxy decides both the product address and the way a payment is confirmed,
 * so the two must be changed together.
 */
namespace Dravo.Client;

/// <summary>Signs in and pays through the social network.</summary>
public sealed class FBAdapter : SdkBridge, ILoginAdapter, IPayAdapter
{
    /// <summary>
    /// 1e15 is below 2^53 (about 9.007e15), so a double holds whole numbers up to it exactly and
    /// the rounded value prints without loss.
    /// </summary>
    private const double MostRandom = 1e15;

    private static readonly string[] s_good = ["completed", "initiated"];

    /// <summary>
    /// The order being paid: the SDK's result doesn't carry it, so HandleResult takes it from here.
    /// </summary>
    private JsonTree m_order = JsonTree.Empty;
    private bool m_isReady;

    public static FBAdapter instance => GlobalManager.sdk_node.CheckAddComponent<FBAdapter>();

    private static JsonTree Config => ResourceManager.serverConfig;

    /// <summary>One edition of the game pays through a page that speaks to the network in its name.</summary>
    private static bool IsByProxy => Config.GetString("facebook_proxy_app_id") is { Length: > 0 } proxy && proxy == FacebookSdk.appId;

    public string GetLoginPlatformName() => "facebook";

    public IEnumerator StartInitLogin(JsonTree ps)
    {
        m_isReady = true;
        yield return null;
    }

    public IEnumerator StartLogin(JsonTree req)
    {
        if (m_isReady)
        {
            Log.Info("FaceBook StartLogin");
            FacebookSdk.instance.LogIn(["public_profile", "email"], toPublish: false, OnLogin);
        }
        // "initing" means that StartInitLogin has not run yet and no login was started.
        yield return JsonTree.Create("error", m_isReady ? "event_mode" : "initing");
    }

    public IEnumerator StartLogout()
    {
        yield return QarvoLoginMgr.instance.Logout();
        GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
    }

    public IEnumerator StartExitGame()
    {
        GlobalManager.instance.AskQuit(null);
        yield return null;
    }

    public IEnumerator StartPay(JsonTree order)
    {
        m_order = order;
        string page = Config.GetString("pay_page");
        if (page.Length == 0)
        {
            Log.Error("pay_page is null!");
            yield break;
        }
        // The order's own id serves as request id unless the proxy branch below replaces it.
        string product, request = order.GetString("c_order_id"), id = order.GetString("recharge_id");
        if (IsByProxy)
        {
            // The log gets this text with the asterisks; the client token is put in only
            // afterwards, for the product address.
            string shown = $"{page}proxy.php?method=ShopAction.clientog&access_token=***&pid={id}&v=2017082201";
            Log.Info("pay_page:" + shown);
            product = shown.Replace("***", FacebookSdk.clientToken);
            // With recharge id 5 and nation 12 this gives "5t12w" followed by the random whole
            // number, so that repeated purchases of one item get different request ids.
            request = $"{id}t{order.GetString("nation_id")}w{Math.Round(RandomSource.Shared.Value * MostRandom):0}";
        }
        else
        {
            product = $"{page}/{id}?info={PayInfo.Encode(JsonTree.Create("actor_uid", order.GetString("actor_uid"), "c_order_id", request, "recharge_id", id))}";
            Log.Info("pay_page:" + product);
        }
        FacebookSdk.instance.Ask("pay", JsonTree.Create("product", product, "action", "purchaseitem", "quantity", 1, "request_id", request), HandleResult);
        yield return JsonTree.Create("error", "event_mode");
    }

    private static void OnLogin(FacebookSdk.Access user)
    {
        Log.Info($"FaceBook UserID:{DeviceProof.Short(user.userID)} permission:{string.Join(',', user.permissions)}");
        GlobalManager.instance.eventService.FireEvent("third_party_login_on_success", JsonTree.Create(
            "error", "ok", "userID", user.userID, "token", user.token, "login_platform_id", "facebook"));
    }

    private void HandleResult(FacebookSdk.Result result)
    {
        // The local reference keeps this order for Confirm, which may still be retrying when
        // another StartPay replaces m_order. Missing or unreadable text becomes an empty tree and
        // ends as a failure below.
        JsonTree order = m_order, told = result.text.Length > 0 ? JsonTree.Parse(result.text) ?? JsonTree.Empty : JsonTree.Empty;
        string payment = told.GetString("payment_id") is { Length: > 0 } id ? id : told.GetString("response.payment_id");
        // A payment id is enough, whatever the status. Without one, "initiated" in either place
        // still counts as success, while an unlisted status in both fires pay_on_fail.
        if (payment.Length == 0 && !s_good.Contains(told.GetString("status")) && !s_good.Contains(told.GetString("response.status")))
        {
            Log.Info("payonFail=" + result.error);
            GlobalManager.instance.eventService.FireEvent("pay_on_fail", JsonTree.Create("error", result.error));
            return;
        }
        // The server decides what was paid, so it is asked from now on, whatever becomes of the confirmation.
        if (payment.Length == 0) GlobalManager.instance.eventService.FireEvent("pay_on_success", order);
        else StartRoutine(Confirm(order, payment, told.GetString("signed_request")));
    }

    /// <summary>Without the confirmation the server never hears of the payment, so it is repeated until it has got through.</summary>
    private IEnumerator Confirm(JsonTree order, string payment, string signedRequest)
    {
        // Outlives the rounds of the loop, so that pay_on_success is fired once for this payment
        // however often the message is repeated.
        bool isTold = false;
        while (true)
        {
            string error = "";
            bool isOver = false;
            // Both kinds of request end here; the routine looks at isOver once per frame and goes
            // on when the answer is in.
            void Hear(string answer) => (error, isOver) = (answer, true);
            HttpController http = GlobalManager.instance.http;
            if (IsByProxy)
                http.Get($"{Config.GetString("pay_page")}proxy.php?method=FacebookOGAction.realtimeupdatesLocal&request_s={signedRequest}&access_token={FacebookSdk.clientToken}", (_, answer, _) => Hear(answer));
            else
                http.Post(Config.GetString("pay_cb_url"), JsonTree.Create("object", "payments", "entry", new List<JsonTree> { JsonTree.Create("id", payment) }).ToString(), (_, _, answer, _) => Hear(answer));
            while (!isOver) yield return null;
            Log.Info("net_error:" + error);
            // Fired after the first answer even if that was an error, so the game needn't wait for
            // the retries.
            if (!isTold) GlobalManager.instance.eventService.FireEvent("pay_on_success", order);
            isTold = true;
            // Only "ok" ends the routine; any other answer leads to a pause and the same payment
            // id being sent again.
            if (error == "ok") yield break;
            yield return new WaitSeconds(PayController.RETRY_TIME);
        }
    }
}
