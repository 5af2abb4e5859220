namespace Dravo.Client;

public sealed class PrenkoSdkBridge : QarvoSdkBridge
{
    public override string GetLoginPlatformName() => "prenko";
}

/// <summary>Says itself whether the player may change his account, and wants to know the server's name as soon as the game does.</summary>
public sealed class PelkoSdkBridge : QarvoSdkBridge
{
    protected override IEnumerable<string> OrderFields => [.. base.OrderFields, "player_uid"];

    public override string GetLoginPlatformName() => "pelko";

    protected override void Init()
    {
        base.Init();
        On("set_nation_name", ReportLogin);
        CallCurrentActivityMethod("getConfig", "");
    }

    protected override void Logout()
    {
        Log.Info("pelko logout");
        CallCurrentActivityMethod("logout", "{}");
    }

    [Message]
    private void getConfig(string text)
    {
        Log.Info("pelko getConfig:" + text);
        if (JsonTree.Parse(text) is not { } config || config.GetBool("switch_account") || config.GetBool("logout") || !UIMgr.instance.IsUIActive("PlatformLoginUI")) return;
        ResourceManager.serverConfig.SetBool("show_switch_account_ui", false);
        UIMgr.instance.OnEvent("PlatformLoginUI", "HideSwitchAccount", null);
    }
}

/// <summary>These channels have no question of their own for somebody who wants to leave.</summary>
public abstract class QuietSdkBridge : QarvoSdkBridge
{
    protected override void exit() => AskQuit();
}

/// <summary>The server opens an order of its own before the channel is asked for money.</summary>
public abstract class OrderingSdkBridge : QuietSdkBridge
{
    protected abstract string OrderType { get; }

    /// <summary>What the channel gets: the game's own order, or that of the server.</summary>
    protected virtual JsonTree Choose(JsonTree own, JsonTree servers) => own;

    protected override void Pay(JsonTree order) =>
        GlobalManager.main_actor!.GetPayController()!.CreateEmptyOrder(order, OrderType, answer => base.Pay(Choose(order, answer)));

    protected override void onPaySuccess(string text) => TellPaid();

    protected override void onPayFail(string text) => Fire("pay_on_fail", new JsonTree());
}

/// <summary>The channel tells only a token; the server finds out whose it is.</summary>
public sealed class QuilloSDKBridge : OrderingSdkBridge
{
    private const string Platform = "quillo";

    protected override string OrderType => Platform;

    protected override IEnumerable<string> OrderFields => [.. base.OrderFields, "nation_name", "channel"];

    public override string GetLoginPlatformName() => Platform;

    protected override JsonTree Choose(JsonTree own, JsonTree servers) => servers;

    protected override void onLoginSuccess(string text)
    {
        if (JsonTree.Parse(text)?.GetString("token") is not { Length: > 0 } token) return;
        Server.Ask("/userMgr/getUserID", JsonTree.Create("token", token, "login_platform_id", Platform, "channel", ResourceManager.clientConfig.GetString("channel")), user =>
        {
            (State.isLogin, State.playerUID) = (true, user.GetString("uid"));
            TellLogin(("userID", State.playerUID), ("token", token), ("login_platform_id", Platform), ("user_name", user.GetString("username")));
        });
    }
}

public sealed class DraviSdkBridge : OrderingSdkBridge
{
    protected override string OrderType => "dravi";
}

public sealed class TarskSDKBridge : OrderingSdkBridge
{
    protected override string OrderType => "tarsk";

    protected override IEnumerable<string> OrderFields => ["pay_cb_url", "actor_uid", "actor_name", "actor_level", "nation_id"];
}

public sealed class FenroSdkBridge : QuietSdkBridge;

public sealed class BolviSdkBridge : QuietSdkBridge;

public sealed class GultraSdkBridge : QuietSdkBridge;

public sealed class KespaSdkBridge : QuietSdkBridge;

public sealed class ZembloSdkBridge : QarvoSdkBridge;

public sealed class HostraSdkBridge : QarvoSdkBridge;
