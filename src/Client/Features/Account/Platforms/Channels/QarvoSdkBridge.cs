/*
 * Talks to a channel through methods of the phone's main activity and receives its answers as
 * messages. Login, payment and exit requests go out by method name; the message handlers update
 * the shared state and fire the game's events. Since readiness is shared as well, the first bridge
 * to run Init adds the listeners, and Init of another one returns before it would add them again.
 * The order being paid belongs to the single bridge, so the answer must reach the one that sent
 * it.
 */
namespace Dravo.Client;

/// <summary>The state that all bridges to the channel wrapper share: one may sign in, another take the payments.</summary>
public sealed class WrapperState : Component
{
    public ChannelState Value { get; } = new();
}

/// <summary>The game's half of its own wrapper round a channel. Each channel has a bridge of its own, which says only what is different.</summary>
public abstract class QarvoSdkBridge : ChannelBridge
{
    /// <summary>Why the channel is told about the role.</summary>
    private enum Scene { Login = 0, Create = 1, LevelUp = 2, Exit = 3 }

    /// <summary>
    /// Fields that the channel's answer to a payment may correct in the stored order.
    /// </summary>
    private static readonly string[] s_told = ["currency_type", "price", "recharge_id", "diamond"];

    /// <summary>
    /// Looked up on the sdk node at every access; a field of its own would split the state between
    /// the bridges.
    /// </summary>
    protected sealed override ChannelState State => GlobalManager.sdk_node.CheckAddComponent<WrapperState>().Value;

    /// <summary>
    /// Replaces the base list instead of adding to it. A name added here must be known to ValueOf,
    /// which throws on others, and these values except "pay_cb_url" need a living main actor.
    /// </summary>
    protected override IEnumerable<string> OrderFields => ["pay_cb_url", "diamond", "actor_uid", "actor_id", "actor_name", "actor_level", "nation_id"];

    /// <summary>A value that the edition of the game carries with it.</summary>
    public static string getManifestData(string name)
    {
        // The publisher "wexo" is returned whatever name is asked for. Otherwise the activity is
        // asked, provided the settings say that it is the customized one; in all other cases the
        // result is empty.
        JsonTree config = ResourceManager.serverConfig;
        if (config.GetString("publisher_name") is "wexo" and var publisher) return publisher;
        return config.GetBool("customized_main_activity") ? PhoneHost.Call(PhoneHost.Activity, "getMainifestMetaData", name) as string ?? "" : "";
    }

    public override string GetLoginPlatformName() => "";

    protected override void Listen()
    {
        // The role is reported before the channel's resources are released, because the report
        // itself goes through the channel.
        On("on_exit", () =>
        {
            Report(Scene.Exit);
            CallCurrentActivityMethod("releaseResource");
        });
        On("main_player_create", ReportLogin);
        On("role_create", () => Report(Scene.Create));
        On("role_level_up", () => Report(Scene.LevelUp));
    }

    protected void ReportLogin() => Report(Scene.Login);

    protected override void Login() => CallCurrentActivityMethod("_login", "{}");

    protected override void Logout()
    {
        if (State.isLogin) CallCurrentActivityMethod("logout", "{}");
        else ShowToast("请先登录");
    }

    protected override void exit() => CallCurrentActivityMethod("_exit");

    /// <summary>
    /// The order is stored even when the player is not logged in; then a toast is shown and nothing
    /// is sent.
    /// </summary>
    protected override void Pay(JsonTree order)
    {
        m_payReq = order;
        if (State.isLogin) CallCurrentActivityMethod("_pay", order.ToString());
        else ShowToast("please login first");
    }

    /// <summary>
    /// State is set before TellLogin fires, so a listener that reacts with a payment already finds
    /// the login done. Here the login itself opens payments, without waiting for a role. The key
    /// "chanell_id" has to stay spelled like this to match the message; its value serves as both
    /// platform and channel id.
    /// </summary>
    [Message]
    protected virtual void onLoginSuccess(string text)
    {
        if (JsonTree.Parse(text) is not { } user) return;
        Log.Info("onLoginSuccess" + UserPlatformLoginState.WithoutSecrets(user));
        (State.isLogin, State.playerUID) = (true, user.GetString("uid"));
        string channel = user.GetString("chanell_id");
        TellLogin(("userID", State.playerUID), ("login_platform_id", channel), ("token", user.GetString("token")), ("channel_id", channel),
            ("user_name", user.GetString("user_name")), ("login_time", user.GetString("login_time")), ("sign", user.GetString("sign")));
    }

    /// <summary>
    /// No event follows a failed login. Text that doesn't parse leaves the previous error in place.
    /// </summary>
    [Message]
    protected void onLoginFail(string text)
    {
        Log.Info("onLoginFailed" + text);
        if (JsonTree.Parse(text) is { } told) State.loginResult.SetString("error", told.GetString("error"));
    }

    [Message]
    protected void onLogout(string _)
    {
        Log.Info("onLogout");
        State.isLogin = false;
        GoToLogin();
    }

    /// <summary>The channel has no question of its own for somebody who wants to leave.</summary>
    [Message] protected void onNo3rdExiterProvide(string _) => AskQuit();

    [Message] protected void onExit(string _) => GlobalManager.instance.Quit();

    /// <summary>
    /// Empty or missing values don't overwrite the order: an answer with price "6" and diamond ""
    /// changes the price and keeps the diamonds. The changes go into the very object that was
    /// handed to Pay, and that object travels with the event. Text that doesn't parse fires
    /// nothing.
    /// </summary>
    [Message]
    protected virtual void onPaySuccess(string text)
    {
        Log.Info("payonSuccess=" + text);
        if (JsonTree.Parse(text) is not { } told) return;
        foreach (string key in s_told)
            if (told.GetString(key) is { Length: > 0 } value) m_payReq.SetString(key, value);
        TellPaid();
    }

    /// <summary>
    /// Unlike a success, a failure is passed on even when its text can't be parsed, then with an
    /// empty record.
    /// </summary>
    [Message]
    protected virtual void onPayFail(string text)
    {
        Log.Info("payonFail=" + text);
        Fire("pay_on_fail", JsonTree.Parse(text) ?? JsonTree.Empty);
    }

    private static void ShowToast(string info) => CallCurrentActivityMethod("showToast", info);

    /// <summary>
    /// Does nothing while there is no living main actor. The scene leaves as its number, a level-up
    /// as 2, so the values of Scene are part of what the wrapper receives. "payment" is a tenth of
    /// the recharged diamonds: 600 give 60.
    /// </summary>
    private static void Report(Scene scene)
    {
        if (Player is not { } player) return;
        setExtData(JsonTree.Create(
            "nation_id", player.nation_id, "nation_name", player.nation_name, "role_name", player.actor_name, "role_id", player.id,
            "create_time", player.create_time, "payment", player.recharge_diamond / 10, "diamond", player.diamond, "money", player.money,
            "level", player.level, "exp", player.exp, "vip_level", player.vip_level, "scene_value", (int)scene));
    }

    private static void setExtData(JsonTree ps) => CallCurrentActivityMethod("_setExtData", ps.ToString());
}
