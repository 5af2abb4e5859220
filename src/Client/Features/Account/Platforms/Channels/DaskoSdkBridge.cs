/*
 * Connects the kit's calls and callbacks to the game's login, payment and exit events. Login asks
 * the kit, whose success callback fires the login event; the channel counts as logged in for
 * payments once a role is reported on entering or creation. From then on Pay sends orders out, and
 * the kit's answer becomes "pay_on_success" or "pay_on_fail".
 */
namespace Dravo.Client;

public sealed class DaskoSdkBridge : DaskoListener
{
    private const string Platform = "dasko";

    protected override ChannelState State { get; } = new();

    public override string GetLoginPlatformName() => Platform;

    /// <summary>
    /// Init calls this the first time and returns early afterwards, so the listeners are not added
    /// twice.
    /// </summary>
    protected override void Listen()
    {
        On("role_login", () => Report("enterGame"));
        On("on_exit", exit);
        On("role_create", () => Report("createRole"));
    }

    protected override void Login() => Kits("login");

    protected override void Logout()
    {
        Log.Info("---------start logout-------");
        Kits("logout");
    }

    protected override void exit()
    {
        Log.Info("sdk exit");
        Kits("exit");
    }

    /// <summary>Nobody pays before he is in the world.</summary>
    protected override void Pay(JsonTree order)
    {
        // Kept before the check and the call, because onPaySuccess brings no order with it:
        // TellPaid fires whatever is stored here.
        m_payReq = order;
        if (!State.isLogin) return;
        string product = order.GetString("recharge_id"), price = order.GetString("price");
        Log.Info("------------order:" + order);
        // "extrasParams" carries the whole order, with the fields that StartPay wrote into it,
        // URL-encoded and then Base64; a reader has to undo the Base64 first. One piece is sold at
        // a time, so "price" and "amount" are equal: an order of 4.99 gives 4.99 in both, with a
        // count of 1.
        JsonTree bought = JsonTree.Create(
            "goodsID", product, "goodsName", PayController.GetOrderOnlyName(product), "goodsDesc", "", "quantifier", "", "cpOrderID", order.GetString("c_order_id"),
            "callbackUrl", "", "extrasParams", XUtil.Base64Encode(XUtil.UrlEncode(order.ToString())), "price", order.GetFloat("price"), "amount", order.GetFloat("price"), "count", 1);
        JsonTree role = JsonTree.Create(
            "serverName", "", "serverID", "1", "gameRoleName", order.GetString("actor_name"), "gameRoleID", order.GetString("actor_id"), "gameRoleBalance", "0",
            "vipLevel", "1", "gameRoleLevel", "1", "partyName", "", "roleCreateTime", "");
        Kits("pay", bought.ToString(), role.ToString());
    }

    /// <summary>
    /// The token is percent-encoded before it goes into the login result, so "a+b" becomes "a%2bb";
    /// uid and user name go in unchanged. State.isLogin isn't touched here: Report sets it.
    /// </summary>
    protected override void onLoginSuccess(string uid, string userName, string token) =>
        TellLogin(("userID", uid), ("login_platform_id", Platform), ("token", UlmekSdkBridge.ToUrlEncode(token)), ("user_name", userName));

    protected override void onSwitchAccountSuccess()
    {
        State.isLogin = true;
        GoToLogin();
    }

    /// <summary>
    /// Fires no event: the reason is left in the login result, where the next successful login
    /// overwrites it with "ok".
    /// </summary>
    protected override void onLoginFailed(string errMsg)
    {
        UINetworkLoading.Hide();
        Log.Info("onLoginFailed" + errMsg);
        State.loginResult.SetString("error", errMsg);
    }

    protected override void onLogoutSuccess()
    {
        Log.Info("onLogout");
        State.isLogin = false;
        GoToLogin();
    }

    protected override void onPaySuccess() => TellPaid();

    protected override void onPayFailed() => Fire("pay_on_fail", new JsonTree());

    /// <summary>
    /// The kit is told before the game quits, while it can still be called.
    /// </summary>
    protected override void onExitSuccess()
    {
        Kits("exitGame");
        World.Current.Quit();
    }

    /// <summary>
    /// Without a living main actor nothing is sent and State.isLogin stays as it was, so Pay goes
    /// on refusing orders.
    /// </summary>
    private void Report(string occasion)
    {
        if (Player is not { } player) return;
        State.isLogin = true;
        Kits(occasion, JsonTree.Create(
            "serverName", player.nation_name, "serverID", player.nation_id, "gameRoleName", player.actor_name, "gameRoleID", player.id, "gameRoleBalance", "0",
            "vipLevel", $"{player.vip_level}", "gameRoleLevel", $"{player.level}", "partyName", "", "roleCreateTime", "", "partyId", "0", "gameRoleGender", "男",
            "gameRolePower", "0", "professionId", "11", "profession", "法师", "partyRoleName", "", "partyRoleId", "1", "friendlist", "无").ToString());
    }
}
