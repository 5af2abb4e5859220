/*
 * Picks the login and the payment adapter by the names in the server's settings and passes login,
 * logout and exit steps on to the login adapter. Init chooses and starts the login adapter once
 * and then skips that work until ForceInit clears the flag. The payment adapter is chosen apart
 * from it, by SelectPayPlatformAdapter. The names are read from the settings at each access, but a
 * changed name reaches an adapter only when its Select method runs again. The ISignIn members open
 * the windows in which the player picks a region or a platform.
 */
namespace Dravo.Client;

/// <summary>Which platform the player signs in through and which one takes payments: the server's settings decide.</summary>
public sealed partial class UserPlatformMgr : ISignIn
{
    private ILoginAdapter? m_loginAdapter;
    private IPayAdapter? m_payAdapter;
    /// <summary>
    /// Set at the end of Init, after the adapter's own routine has been waited for. It is also set
    /// when no adapter was found, so the choice isn't repeated.
    /// </summary>
    private bool m_inited;

    public static UserPlatformMgr instance { get; } = new();

    public ILoginAdapter? currentLoginAdapter { get => m_loginAdapter; set => m_loginAdapter = value; }

    public IPayAdapter? currentPayAdapter { get => m_payAdapter; set => m_payAdapter = value; }

    public string curLoginPlatformName => ResourceManager.serverConfig.GetString("login_platform");

    public string publisherName => ResourceManager.serverConfig.GetString("publisher_name");

    public string curPayChannelID => ResourceManager.serverConfig.GetString("pay_platform");

    /// <summary>
    /// An empty shop ID falls back to the payment channel: with pay_platform "alipay" and no shop
    /// ID the result is "alipay".
    /// </summary>
    public string curRechargeShopID =>
        ResourceManager.serverConfig.GetString("recharge_shop_id") is { Length: > 0 } id ? id : curPayChannelID;

    /// <summary>The next <see cref="Init"/> chooses the platform anew.</summary>
    public void ForceInit() => m_inited = false;

    /// <summary>Always yields "ok": a platform that can't be used tells the player at the login.</summary>
    public IEnumerator Init()
    {
        if (!m_inited)
        {
            SelectLoginPlatformAdapter();
            if (m_loginAdapter is not null)
            {
                Log.Info("init login adapter");
                yield return GlobalManager.instance.StartRoutine(m_loginAdapter.StartInitLogin(new JsonTree()));
            }
            m_inited = true;
        }
        yield return "ok";
    }

    public void SelectLoginPlatformAdapter()
    {
        string platform = curLoginPlatformName;
        Log.Info("current login_platform " + platform);
        // None rather than the platform of the server before: the player would sign in at the wrong door.
        m_loginAdapter = platform is "qarvo" or "stovix" ? QarvoPlatformAdapter.instance : ChannelTable.Login(platform);
        if (m_loginAdapter is null) Log.Error("bad login adapter config! " + platform);
        else Log.Info("login platform " + platform);
    }

    public void SelectPayPlatformAdapter()
    {
        string platform = curPayChannelID;
        Log.Info("init pay adapter " + platform);
        // Names match exactly, case included. Whatever isn't listed goes to ChannelTable; null
        // from there leaves no payment adapter and logs only a warning.
        m_payAdapter = platform switch
        {
            "qarvo" => QarvoPlatformAdapter.instance,
            "alipay" => AliPayAdapter.instance,
            "alipay2" => AliPay2Adapter.instance,
            "paypal" => PaypalAdapter.instance,
            "wx_qrcode" => WxQrcodePayAdapter.instance,
            "google-play" => GooglePlayPayAdapter.instance,
            "amazon" => AmazonPayAdapter.instance,
            "onestore" => OneStorePayAdapte.instance,
            "select" => PayModeSelectBridge.instance,
            _ => ChannelTable.Pay(platform),
        };
        if (m_payAdapter is null) Log.Warning("no pay adapter config!");
    }

    public IEnumerator StartLogout() => Run(m_loginAdapter?.StartLogout());

    public IEnumerator StartExitGame() => Run(m_loginAdapter?.StartExitGame());

    /// <param name="user_id">Empty for the player who is logged in.</param>
    public bool IsTestAccount(string user_id)
    {
        JsonTree user = GlobalManager.instance.userInfo;
        List<string> testers = ResourceManager.serverConfig.GetStringList("test_uids");
        return testers.Contains(user_id.Length > 0 ? user_id : user.GetString("userID")) || testers.Contains(user.GetString("user_name"));
    }

    /// <summary>
    /// The window's callback carries no region, so it is read from the static selection; the window
    /// calls back only when that isn't null.
    /// </summary>
    void ISignIn.ChooseRegion(List<JsonTree> regions, Action<JsonTree> chosen) =>
        UIRegionSelect.Show(regions, () => chosen(UIRegionSelect.selected!));

    IEnumerator ISignIn.ChoosePlatform() => UIMgr.instance.ShowLoginPlatformAsync();

    private static IEnumerator Run(IEnumerator? steps)
    {
        // Without a login adapter there are no steps, and the caller still gets a routine that
        // ends after one yield.
        if (steps is not null) yield return GlobalManager.instance.StartRoutine(steps);
        yield return null;
    }
}
