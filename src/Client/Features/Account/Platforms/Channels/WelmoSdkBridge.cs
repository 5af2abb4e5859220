namespace Dravo.Client;

/// <summary>A channel without a kit: the player signs in to the game's own platform and pays on a page of the channel.</summary>
public sealed class WelmoSdkBridge : ILoginAdapter, IPayAdapter, IPlatformListener
{
    private const string Platform = "welmo";

    private JsonTree m_order = JsonTree.Empty;

    public static WelmoSdkBridge instance { get; } = new();

    public string GetLoginPlatformName() => Platform;

    public IEnumerator StartInitLogin(JsonTree ps)
    {
        yield return null;
    }

    public IEnumerator StartLogin(JsonTree req)
    {
        QarvoLoginMgr.instance.StartLogin(this);
        yield return JsonTree.Create("error", "event_mode");
    }

    public IEnumerator StartLogout()
    {
        yield return QarvoLoginMgr.instance.Logout();
        GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
    }

    public IEnumerator StartExitGame()
    {
        GlobalManager.instance.AskQuit(null);
        yield return null;
    }

    public void OnLoginReturn(string error, string userID, string token) => LoginReturn.Tell(Platform, error, userID, token);

    /// <summary>The channel tells the server by itself, so the server is asked from the moment the page is open.</summary>
    public IEnumerator StartPay(JsonTree order)
    {
        m_order = order;
        MainActorController player = GlobalManager.main_actor!.GetMainActorController()!;
        order.SetString("pay_cb_url", PayInfo.Address("pay_cb_url"));
        order.SetInt("diamond", player.diamond);
        order.SetString("actor_id", player.id);
        order.SetInt("actor_level", player.level);
        string data = PayInfo.Encode(JsonTree.Create("actor_uid", order.GetString("actor_uid"), "recharge_id", order.GetString("recharge_id")));
        PayInfo.OpenPage($"{PayInfo.Address("welmo_pay_page")}&username={player.id}&fee={order.GetString("price")}&welmoa={data}");
        OnPayReturn("", "ok");
        yield return JsonTree.Create("error", "event_mode");
    }

    public void OnPayReturn(string userID, string error) => GlobalManager.instance.eventService.FireEvent("pay_on_success", m_order);
}
