namespace Dravo.Client;

/// <summary>The accounts through which the player can come back to this castle.</summary>
[ActorComponent(65)]
public sealed class AccountController : XActorBehaviour
{
    private const string UserKey = "userID";
    private const string PlatformKey = "login_platform_id";

    private JsonTree m_links = new();

    /// <summary>For each linked platform its "link_uid".</summary>
    public JsonTree Links => m_links;

    private static KeyValueStore Store => World.Current.Device.Store;

    public void GetLinkInfo(Action<JsonTree>? cb) => Send("/account/getLinkStatus", new JsonTree(), res =>
    {
        m_links = res.GetSubJsonTree("links") ?? new JsonTree();
        (string platform, string user) = (Store.GetText(PlatformKey), Store.GetText(UserKey));
        if (!m_links.ContainsKey(platform))
        {
            Log.Info($"remove local link {platform},{user}");
            Store.SetText(PlatformKey, "");
            Store.SetText(UserKey, "");
        }
        cb?.Invoke(res);
    });

    public void Link(string link_platform, Action<JsonTree> cb) => AccountMgr.instance.RequestThirdPlatformAuth(link_platform,
        proof => req_link(proof.GetString(UserKey), link_platform, proof.GetString("token"), cb), AccountMgr.ForLink);

    /// <param name="token">Proves that the account is the player's; its id alone is known to others.</param>
    public void req_link(string link_uid, string link_platform, string token, Action<JsonTree> cb)
    {
        JsonTree context = new JsonTree();
        UserPlatformMgr.FillClientContext(context);
        Send("/account/link", JsonTree.Create("link_uid", link_uid, "link_platform", link_platform, "cxt", context, "token", token,
            "owner_token", GlobalManager.instance.userInfo.GetString("token")), cb);
    }

    /// <summary>Only for whoever can still come in: he types the password once more.</summary>
    public void UnLink(string link_uid, string link_platform, Action<JsonTree> cb)
    {
        if (link_uid == Object.GetPropController()!.GetString("account_uid")) UIMgr.instance.ShowMessage("s_account_is_first");
        else
            AccountMgr.instance.RequestThirdPlatformAuth(link_platform, proof => Send("/account/unlink",
                JsonTree.Create("link_uid", link_uid, "link_platform", link_platform, "owner_token", proof.GetString("token")), cb), "s_prove_unlink");
    }

    /// <summary>Back to the login, which then belongs to the other account.</summary>
    public void Switch(string link_platform, Action<JsonTree> cb) => AccountMgr.instance.RequestThirdPlatformAuth(link_platform, proof =>
    {
        Store.SetText(UserKey, proof.GetString(UserKey));
        Store.SetText(PlatformKey, proof.GetString(PlatformKey));
        GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
    }, "s_prove_switch");

    private static void Send(string path, JsonTree body, Action<JsonTree> cb) =>
        Server.Ask(path, body, reply => cb(reply));
}
