namespace Dravo.Client;

/// <summary>Records that travel inside the address of a payment.</summary>
public static class PayInfo
{
    public static string Encode(JsonTree record) => Encode(record.ToString());

    public static string Encode(string text) => XUtil.UrlEncode(XUtil.Base64Encode(text));

    /// <summary>Notes at which server a role orders: a phone's store may take the money only when somebody plays at another one.</summary>
    internal static void NoteServer(string buyer)
    {
        World.Current.Device.Store.SetText(ServerKey(buyer), Address("pay_cb_url"));
        World.Current.Device.Store.Save();
    }

    /// <summary>Then only that server can deliver it. A role that plays here is at home, wherever its server stood when it ordered.</summary>
    internal static bool IsForElsewhere(string buyer) => buyer != GlobalManager.main_actor!.GetMainActorController()!.uid
        && World.Current.Device.Store.GetText(ServerKey(buyer)) is { Length: > 0 } server && server != Address("pay_cb_url");

    /// <summary>The same report to the server on which somebody plays now.</summary>
    internal static string AtHome(string report) => Address("pay_cb_url") + report[report.IndexOf('?')..];

    /// <summary>The player learns where his order waits: the browser may have opened behind the game, or not at all.</summary>
    public static void OpenPage(string address)
    {
        if (WebPages.Open(address))
        {
            UIMgr.instance.ShowMessage("s_pay_in_browser");
            return;
        }
        World.Current.Device.Clipboard.Text = address;
        UIMgr.instance.ShowOKMessageBox("s_no_browser", null);
    }

    /// <summary>The address of a page or gateway from the server's settings; empty when it names none.</summary>
    public static string Address(string setting) => ResourceManager.serverConfig.GetString(setting);

    private static string ServerKey(string buyer) => "ordered_at_" + buyer;
}
