/*
 * Runs one channel over the aggregator library and keeps it informed about the player's role. The
 * base class takes the library's answers and calls OnLogin or OnLoggedOut. Entering the world or
 * creating a role goes through ReportRole, which marks the login as complete and thereby lets the
 * base class send payments. Level changes are reported on their own after that.
 */
using System.Text;

namespace Dravo.Client;

public sealed class UlmekSdkBridge : AggregatorBridge
{
    private const string Platform = "ulmek";

    /// <summary>
    /// Needed in both lists: this one makes StartPay write the value into the order, SoldFields
    /// copies it from there into the record sent with the payment.
    /// </summary>
    protected override IEnumerable<string> OrderFields => [.. base.OrderFields, "bundle_name"];

    protected override IEnumerable<string> SoldFields => [.. base.SoldFields, "bundle_name"];

    /// <summary>Letters and digits as they are, all else as the percent signs of its bytes.</summary>
    public static string ToUrlEncode(string text) =>
        string.Concat(Encoding.UTF8.GetBytes(text).Select(static b => char.IsAsciiLetterOrDigit((char)b) ? ((char)b).ToString() : $"%{b:x}"));

    public override string GetLoginPlatformName() => Platform;

    protected override void Listen()
    {
        On("role_login", () =>
        {
            if (Player is not { } player) return;
            // The listener hangs on the player's own properties, so it can be set no earlier than
            // here, when the actor exists.
            player.Object.GetPropController()!.SetPropertyChangeEventListener("level", this, _ => Report("levelup", ServerTime()));
            ReportRole("enterServer");
        });
        On("on_exit", exit);
        On("role_create", () => ReportRole("createrole"));
    }

    /// <summary>
    /// Clears the role mark at once; State.isLogin stays until the library answers with result "0".
    /// </summary>
    protected override void Logout()
    {
        Log.Info("logout");
        bLogined = false;
        Native("logout", "LoginOut");
    }

    protected override string NameOf(JsonTree order) => PayController.GetOrderOnlyName(order.GetString("recharge_id"));

    protected override string Wrap(string record) => PayInfo.Encode(record);

    protected override void OnLogin(string channel, string user, string name, string token)
    {
        (channel, user, token) = (ToUrlEncode(channel), ToUrlEncode(user), ToUrlEncode(token));
        // The bundle name can be read before any role exists, because its branch in ValueOf
        // doesn't touch the player. Ids and token are encoded by now, "12_3" as "12%5f3", while
        // the user name stays plain.
        TellLogin(("bundle_name", (string)ValueOf("bundle_name")), ("userID", user), ("login_platform_id", Platform), ("token", token),
            ("channel_id", channel), ("sdk", channel), ("user_name", name));
    }

    /// <summary>
    /// LoginResult has already cleared both login marks when it calls this.
    /// </summary>
    protected override void OnLoggedOut() => GoToLogin();

    /// <summary>One store edition knows a single server.</summary>
    private static string ZoneOf(MainActorController player) =>
        ResourceManager.clientConfig.GetString("c_package") is { Length: > 0 } package && package == ResourceManager.serverConfig.GetString("one_zone_package") ? "1" : player.nation_id;

    /// <summary>
    /// Whole seconds since 1970 in UTC; the cast cuts the fraction off, so 1.9 becomes "1".
    /// </summary>
    private static string ServerTime() => ((long)(TimeMgr.instance!.serverUTCTime - DateTime.UnixEpoch).TotalSeconds).ToString();

    /// <summary>
    /// Without a living main actor the login isn't marked and nothing is sent. "-1" stands in the
    /// place of the level-up time, which the "levelup" report fills with the server's time.
    /// </summary>
    private void ReportRole(string occasion)
    {
        if (Player is not { } player) return;
        SetLogin();
        Native("setRoleData", player.id, player.actor_name, $"{player.level}", ZoneOf(player), player.nation_name);
        Report(occasion, "-1");
    }

    private static void Report(string occasion, string levelTime)
    {
        if (Player is not { } player) return;
        Native("setData", occasion, JsonTree.Create(
            "roleId", player.id, "roleName", player.actor_name, "roleLevel", $"{player.level}", "zoneId", ZoneOf(player), "zoneName", player.nation_name,
            "balance", player.diamond, "vip", $"{player.vip_level}", "partyName", "无帮派", "roleCTime", player.create_time, "roleLevelMTime", levelTime).ToString());
    }
}
