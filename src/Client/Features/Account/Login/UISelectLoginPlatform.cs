namespace Dravo.Client;

/// <summary>The choice of a login platform where the server offers several. It stays open until the login begins.</summary>
[Screen("SelectLoginPlatformUI")]
public sealed class UISelectLoginPlatform : XUI
{
    private CsCallbackFunc? m_cb;

    public static void Show(CsCallbackFunc cb) => UIMgr.instance.ShowUI("SelectLoginPlatformUI", JsonTree.Create("cb", cb));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_cb = e.ps.GetObject("cb") as CsCallbackFunc;
        List<JsonTree> platforms = ResourceManager.serverConfig.GetSubJsonTreeList("login_platform_list");
        xWidget<XList>("list")!.Fill(platforms, (row, platform) =>
        {
            row.Object.GetComponentInChildren<Label>()!.SetTextKey(platform.GetString("name"));
            row.Object.SetListener(() => m_cb?.Invoke(XEvent.Create("select_login_mode", "login_platform", platform.GetString("type"))));
        });
    }
}
