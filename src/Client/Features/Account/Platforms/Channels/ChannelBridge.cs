namespace Dravo.Client;

/// <summary>How far the login through a channel has come.</summary>
public sealed class ChannelState
{
    /// <summary>The bridge has been set up: before, nobody can sign in or pay.</summary>
    public bool isReady { get; set; }

    /// <summary>Only then the channel takes payments.</summary>
    public bool isLogin { get; set; }

    public string playerUID { get; set; } = "";

    /// <summary>Filled anew by each login.</summary>
    public JsonTree loginResult { get; } = new();
}

/// <summary>
/// Signs in and pays through the channel that has brought the game to the player. The channel answers in its own time: a login
/// then fires "third_party_login_on_success", a payment "pay_on_success" with the order that was handed over.
/// </summary>
public abstract class ChannelBridge : SdkBridge, ILoginAdapter, IPayAdapter
{
    private string m_paycbUrl = "";

    /// <summary>Where payments are confirmed.</summary>
    public string paycb_url => m_paycbUrl.Length > 0 ? m_paycbUrl : m_paycbUrl = ResourceManager.serverConfig.GetString("pay_cb_url");

    protected abstract ChannelState State { get; }

    /// <summary>The order that was handed to the channel last.</summary>
    protected JsonTree m_payReq { get; set; } = JsonTree.Empty;

    /// <summary>What is written into an order before it leaves.</summary>
    protected virtual IEnumerable<string> OrderFields => ["pay_cb_url", "actor_id", "actor_uid", "actor_level", "actor_name"];

    protected static MainActorController? Player => GlobalManager.main_actor.IsAlive() ? GlobalManager.main_actor.GetMainActorController() : null;

    public abstract string GetLoginPlatformName();

    public IEnumerator StartInitLogin(JsonTree ps)
    {
        Init();
        yield return null;
    }

    public virtual IEnumerator StartLogin(JsonTree req)
    {
        Log.Info("start login...");
        if (State.isReady) Login();
        yield return Result(State.isReady ? "event_mode" : "state_error");
    }

    public IEnumerator StartLogout()
    {
        Logout();
        yield break;
    }

    public IEnumerator StartExitGame()
    {
        exit();
        yield return null;
    }

    public IEnumerator StartPay(JsonTree order)
    {
        if (State.isReady)
        {
            foreach (string field in OrderFields) order[field] = ValueOf(field);
            Pay(order);
        }
        yield return Result(State.isReady ? "event_mode" : "state_error");
    }

    /// <summary>What the channel wants to hear of.</summary>
    protected abstract void Listen();

    protected abstract void Login();

    protected abstract void Logout();

    protected abstract void exit();

    /// <summary>Hands an order to the channel and keeps it.</summary>
    protected abstract void Pay(JsonTree order);

    protected virtual void Init()
    {
        if (State.isReady) return;
        State.isReady = true;
        Listen();
        Log.Info("pay_cb_url " + paycb_url);
    }

    protected void On(string name, Action work) => GlobalManager.instance.eventService.SetEventListener(name, this, _ => work(), once: false);

    protected void TellLogin(params ReadOnlySpan<(string Key, string Value)> user)
    {
        foreach ((string key, string value) in user) State.loginResult.SetString(key, value);
        State.loginResult.SetString("error", "ok");
        Fire("third_party_login_on_success", State.loginResult);
    }

    protected void TellPaid() => Fire("pay_on_success", m_payReq);

    protected static void Fire(string name, JsonTree ps) => GlobalManager.instance.eventService.FireEvent(name, ps);

    protected static void GoToLogin() => GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);

    protected static void AskQuit() => GlobalManager.instance.AskQuit(null);

    protected virtual object ValueOf(string field)
    {
        MainActorController player = Player!;
        return field switch
        {
            "pay_cb_url" => paycb_url,
            "diamond" => player.diamond,
            "actor_uid" => player.uid,
            "actor_id" => player.id,
            "actor_name" => player.actor_name,
            "actor_level" => player.level,
            "nation_id" => player.nation_id,
            "nation_name" => player.nation_name,
            "channel" => ResourceManager.clientConfig.GetString("channel"),
            "bundle_name" => PhoneHost.Call(PhoneHost.Activity, "getPackageName") as string ?? "",
            "player_uid" => State.playerUID,
            _ => throw new ArgumentOutOfRangeException(nameof(field), field, null),
        };
    }

    private static JsonTree Result(string error) => JsonTree.Create("error", error);
}
