/*
 * Answers calls to services that don't belong to a channel: account sign-in, install and
 * notification tokens, films and Facebook. Both dispatchers pass prepared replies to Ask, and a
 * method they don't know gives null without an exception. Replies about films go to their own
 * object by way of the path argument, and Facebook's share one message that carries the caller's
 * question back.
 */
namespace Dravo.Client;

/// <summary>What phones offer besides their channels: accounts, films, notifications.</summary>
public sealed partial class SimulatedPhone
{
    /// <summary>
    /// Must stay at or below one of the paths that PhoneHost delivers to, or the replies about
    /// films are dropped with a warning.
    /// </summary>
    private const string Films = "/Root/AdSdk";

    private object? CallService(string service, string method)
    {
        switch ($"{service}.{method}")
        {
            case "GoogleSignInFragment.SignIn":
                // Success carries a JSON record, but the error message carries the bare word.
                Ask("login", Account("GoogleSignInSuccessCallback", "google"), new PhoneReply("GoogleSignInErrorCallback", "refused"));
                break;
            case "XGameServiceFragment.SignIn":
                Ask("login", Account("XPlayGameServiceSigninSuccessCallback", "google-play"), new PhoneReply("XPlayGameServiceSigninErrorCallback", "refused"));
                break;
            case "GoogleSignInFragment.SignOut": Ask("logout", Reply("GoogleSignOutCallback", "error", "ok")); break;
            case "XGameServiceFragment.SignOut": Ask("logout", Reply("XPlayGameServiceSignOutCallback", "error", "ok")); break;
            case "XInstallTracker.Launch": Ask("service", Reply("XInstallTrackerCallback", "error", "ok", "referer", "a friend")); break;
            // The token is sent as bare text, 32 hex digits, and is a new one on each call.
            case "FirebaseEngine.GetFirebaseToken": Ask("service", new PhoneReply("onGetFirebaseToken", Guid.NewGuid().ToString("N"))); break;
            case "AdMobWrapper.Start": Ask("service", Reply("OnInitialized", "error", "ok"), Reply("OnInitialized", "error", "refused"), path: Films); break;
            case "AdMobWrapper.LoadAd": Ask("service", Reply("OnAdLoadOver", "error", "ok"), Reply("OnAdLoadOver", "error", "refused"), path: Films); break;
            case "AdMobWrapper.PlayAd":
                // Sent before the question is put, and messages are heard in the order of sending,
                // so the start comes ahead of the outcome. The close is asked separately with a
                // single reply, whatever became of the film.
                PhoneHost.Send(Films, "OnPlayAdStart", "{}");
                Ask("ad", Reply("OnPlayAdOver", "error", "ok", "ad_type", "point", "ad_unit_id", "1"), Reply("OnPlayAdOver", "error", "refused"), Reply("OnPlayAdOver", "error", "cancelled"), path: Films);
                Ask("service", Reply("OnPlayAdClose"), path: Films);
                break;
        }
        return null;
    }

    private object? CallFacebook(string method, string[] texts)
    {
        // The first text comes back as the question, so the game can match answer to call. An
        // empty error with cancelled false is success, an empty error with cancelled true is a
        // cancellation, and any other error is a refusal. The record travels as JSON text inside
        // the JSON reply.
        PhoneReply Back(string error, bool isCancelled, params object?[] record) =>
            Reply("FacebookAnswer", "question", texts[0], "error", error, "cancelled", isCancelled, "text", JsonTree.Create(record).ToString());
        switch (method)
        {
            case "isInitialized": return true;
            case "appId" or "clientToken": return script.GetString(method, "simulated");
            case "logIn":
                Ask("login", Back("", false, "user_id", User, "token", ChannelProof.Token(key, "facebook", User), "permissions", new List<string> { "public_profile" }),
                    Back("refused", false), Back("", true));
                break;
            case "pay":
                string product = JsonTree.Parse(texts[1])!.GetString("product");
                // The order is packed at the end of the product's address: all that follows
                // "info=" is taken, so nothing may come after it. From "x?info=e30%3D" the slice
                // starts at 2 + 5 = 7, URL-decoding gives "e30=" and Base64 gives "{}".
                JsonTree told = JsonTree.Parse(XUtil.Base64Decode(XUtil.UrlDecode(product[(product.IndexOf("info=", StringComparison.Ordinal) + 5)..])))!;
                // The network leaves it to the game to tell its server; the number of the payment is the receipt.
                int cents = InCents(ConfigManager.tables.Row<RechargeRow>(told.GetString("recharge_id"))?.Price ?? 0);
                // The sale has to come before the question, because the success reply already
                // contains its receipt.
                string receipt = ChannelProof.Receipt(key, Sell(told.GetString("actor_uid"), told.GetString("recharge_id"), told.GetString("c_order_id"), cents));
                Ask("pay", Back("", false, "payment_id", receipt, "status", "completed"), Back("refused", false), Back("", true));
                break;
            case "graph" or "share" or "invite":
                // Only a request that mentions invitable_friends gets the script's names, each as
                // both id and name. The others succeed with an empty list.
                List<JsonTree> found = texts[1].Contains("invitable_friends", StringComparison.Ordinal)
                    ? script.GetStringList("friends").ConvertAll(static name => JsonTree.Create("id", name, "name", name)) : [];
                Ask("service", Back("", false, "data", found), Back("refused", false), Back("", true));
                break;
        }
        return null;
    }

    /// <summary>
    /// The token is made for the platform passed in, not for the phone's own Platform.
    /// </summary>
    private PhoneReply Account(string message, string platform) =>
        Reply(message, "Id", User, "DisplayName", User, "Token", ChannelProof.Token(key, platform, User));
}
