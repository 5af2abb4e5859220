namespace Dravo.Client;

/// <summary>Records that travel inside the address of a payment.</summary>
public static class PayInfo
{
    public static string Encode(JsonTree record) => Encode(record.ToString());

    public static string Encode(string text) => XUtil.UrlEncode(XUtil.Base64Encode(text));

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
}
