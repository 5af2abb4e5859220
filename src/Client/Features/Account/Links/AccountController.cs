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

    /// <summary>Only for whoever can still come in: he types the password once more, and the server hears whether the guest who began is here.</summary>
    public void UnLink(string link_uid, string link_platform, Action<JsonTree> cb)
    {
        string castle = Object.GetPropController()!.GetString("account_uid");
        if (castle == link_uid || castle == $"{link_platform}:{link_uid}") UIMgr.instance.ShowMessage("s_account_is_first");
        else AccountMgr.instance.RequestThirdPlatformAuth(link_platform, proof => QarvoLoginMgr.AskForGuest((guest, token) =>
        {
            JsonTree user = GlobalManager.instance.userInfo;
            if (guest != castle) token = castle.StartsWith("device:", StringComparison.Ordinal) ? DeviceProof.Token : user.GetString("token");
            Send("/account/unlink", JsonTree.Create("link_uid", link_uid, "link_platform", link_platform, "owner_token", proof.GetString("token"), "castle_token", token), res =>
            {
                // The account by which he came in may be the one that leads here no more.
                if (guest == castle)
                {
                    QarvoCredentials.Remember(QarvoCredentials.guest_username, QarvoCredentials.guest_password, "guest");
                    (string Key, string Value)[] own = [(UserKey, guest), ("token", token), (PlatformKey, "qarvo")];
                    foreach ((string key, string value) in own) user.SetString(key, value);
                }
                cb(res);
            });
        }), "s_prove_unlink");
    }

    /// <summary>Back to the login, which then belongs to the other account.</summary>
    public void Switch(string link_platform, Action<JsonTree> cb) => AccountMgr.instance.RequestThirdPlatformAuth(link_platform, proof =>
    {
        Store.SetText(UserKey, proof.GetString(UserKey));
        Store.SetText(PlatformKey, proof.GetString(PlatformKey));
        if (link_platform == "qarvo") QarvoLoginMgr.instance.GoOnAsProved();
        else QarvoCredentials.login_mode = link_platform;
        GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
    }, "s_prove_switch");

    private static void Send(string path, JsonTree body, Action<JsonTree> cb) =>
        Server.Ask(path, body, reply => cb(reply));
}
