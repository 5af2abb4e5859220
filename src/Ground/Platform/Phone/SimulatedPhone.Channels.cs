/*
 * Plays the channel's side of the calls that the game makes by name, in three dialects. Each
 * dispatcher switches on the method, words the replies in its own message names and hands them to
 * Ask, for logins and payments as success, refusal and cancellation in that order. A payment also
 * passes what Sell makes of the order, with the price in whole cents. A method that a dispatcher
 * does not know throws, which PhoneHost.Call logs and turns into null.
 */
namespace Dravo.Client;

/// <summary>The channels, each in its own words.</summary>
public sealed partial class SimulatedPhone
{
    /// <summary>
    /// Used twice in the aggregator's login: as the reply's channelid and, on "vorn", in place of
    /// the platform when the token is made.
    /// </summary>
    private const string ChannelId = "12";
    private const int Cents = 100;

    /// <summary>The player signs out in the channel's own menu, not in the game.</summary>
    public void SignOut() => Tell(new PhoneQuestion("logout", Sdk, default, default, default), Platform switch
    {
        "ulmek" or "vorn" => Reply("LoginResult", "result", "0", "customParams", ""),
        "dasko" => Reply("DaskoCallback", "name", "onLogoutSuccess"),
        "google" => Reply("GoogleSignOutCallback", "error", "ok"),
        "google-play" or "play_game" => Reply("XPlayGameServiceSignOutCallback", "error", "ok"),
        _ => Reply("onLogout"),
    });

    /// <summary>
    /// Only the two getters hand back a value at once; whatever goes through Ask returns null here.
    /// </summary>
    private object? CallWrapper(string method, string[] texts)
    {
        switch (method)
        {
            case "_login":
                Ask("login", Reply("onLoginSuccess", "user_name", User, "uid", User, "chanell_id", Platform, "login_time", "0", "sign", "-", "token", ChannelProof.Token(key, Platform, User)),
                    Reply("onLoginFail", "error", "refused"), Reply("onLoginFail", "error", "cancelled"));
                break;
            case "_pay":
                // The first text is the whole order as JSON. Its price is a decimal number, so it
                // goes through InCents before the sale.
                JsonTree order = JsonTree.Parse(texts[0])!;
                Ask("pay", Reply("onPaySuccess"), Reply("onPayFail", "error", "refused"), Reply("onPayFail", "error", "cancelled"),
                    Sell(order.GetString("actor_uid"), order.GetString("recharge_id"), order.GetString("c_order_id"), InCents(order.GetFloat("price"))));
                break;
            case "logout": Ask("logout", Reply("onLogout")); break;
            case "_exit": Ask("exit", Reply("onExit"), Reply("onNo3rdExiterProvide")); break;
            case "getConfig": Ask("service", Reply("getConfig", "switch_account", true, "logout", true)); break;
            case "showToast": UIMgr.instance.ShowMessage(texts[0]); break;
            case "getMainifestMetaData": return script.GetString(texts[0]);
            case "getPackageName": return "dravo";
            // Accepted without a reply. They still need a case, since the default would throw.
            case "_setExtData" or "releaseResource": break;
            default: throw new MissingMethodException(PhoneHost.Activity, method);
        }
        return null;
    }

    /// <summary>
    /// Login and logout hand the caller's second text back as customParams. In LoginResult, "1"
    /// means signed in, "2" a failed login and "0" signed out.
    /// </summary>
    private object? CallAggregator(string method, string[] texts)
    {
        switch (method)
        {
            case "login":
                // Editions differ in what they take for the platform: the channel, or the aggregator itself.
                string token = ChannelProof.Token(key, Platform == "vorn" ? ChannelId : Platform, User);
                JsonTree user = JsonTree.Create("id", "7", "channelid", ChannelId, "channeluserid", User, "username", User, "token", token, "productcode", "dravo");
                PhoneReply no = Reply("LoginResult", "result", "2", "customParams", texts[1]);
                // Refusal and cancellation share one reply, so the game can't tell them apart
                // here.
                Ask("login", Reply("LoginResult", "result", "1", "customParams", texts[1], "userinfo", user), no, no);
                break;
            case "logout": Ask("logout", Reply("LoginResult", "result", "0", "customParams", texts[1])); break;
            case "pay":
                // The sixth text is URL-decoded first and Base64-decoded second. The amount is the
                // third text, already a whole number: int.Parse would throw on "4.99".
                JsonTree told = JsonTree.Parse(XUtil.Base64Decode(XUtil.UrlDecode(texts[5])))!;
                Ask("pay", Reply("PayResult", "result", "0", "data", ""), Reply("PayResult", "result", "1", "data", "refused"), Reply("PayResult", "result", "1", "data", "cancelled"),
                    Sell(told.GetString("actor_uid"), told.GetString("recharge_id"), "", int.Parse(texts[2])));
                break;
            case "exit": Ask("exit", Reply("ExitResult", "result", "0", "data", "true"), Reply("ExitResult", "result", "1", "data", "")); break;
            case "setLoginListener" or "setRoleData" or "setData": break;
            default: throw new MissingMethodException("aggregator", method);
        }
        return null;
    }

    private object? CallDasko(string method, string[] texts)
    {
        // Dasko has a single message for everything: the name tells the event, and the pairs
        // travel as a nested record.
        PhoneReply Back(string name, params object?[] record) => Reply("DaskoCallback", "name", name, "record", JsonTree.Create(record));
        switch (method)
        {
            case "login":
                Ask("login", Back("onLoginSuccess", "uid", User, "userName", User, "token", ChannelProof.Token(key, Platform, User)),
                    Back("onLoginFailed", "errMsg", "refused"), Back("onLoginFailed", "errMsg", "cancelled"));
                break;
            case "logout": Ask("logout", Back("onLogoutSuccess")); break;
            case "pay":
                // Two layers: goods, order number and price lie in the outer JSON, the buyer in
                // extrasParams. That one is Base64-decoded first and URL-decoded second, the
                // reverse of the aggregator's order.
                JsonTree bought = JsonTree.Parse(texts[0])!, order = JsonTree.Parse(XUtil.UrlDecode(XUtil.Base64Decode(bought.GetString("extrasParams"))))!;
                Ask("pay", Back("onPaySuccess"), Back("onPayFailed"), Back("onPayCancel"),
                    Sell(order.GetString("actor_uid"), bought.GetString("goodsID"), bought.GetString("cpOrderID"), InCents(bought.GetFloat("price"))));
                break;
            case "exit": Ask("exit", Back("onExitSuccess")); break;
            case "setListener" or "enterGame" or "createRole" or "exitGame": break;
            default: throw new MissingMethodException("dasko", method);
        }
        return null;
    }

    /// <summary>
    /// Rounds because a float price can fall just short: 4.99 times 100 gives about 498.99997,
    /// which a bare cast would cut to 498 instead of 499.
    /// </summary>
    private static int InCents(float price) => (int)MathF.Round(price * Cents);
}
