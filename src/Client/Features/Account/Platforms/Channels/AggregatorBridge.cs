namespace Dravo.Client;

/// <summary>
/// Reaches many channels through one library. It is told where its answers go: to this object, under the names of the messages
/// below. Of a login it tells the channel and the user's name there.
/// </summary>
public abstract class AggregatorBridge : ChannelBridge
{
    private const string Library = "aggregator";
    private const string Sdk = "/Root/Sdk";
    private const int Cents = 100;

    protected JsonTree m_order { get; private set; } = new();

    /// <summary>A role of this login has been in the world.</summary>
    protected bool bLogined { get; set; }

    protected sealed override ChannelState State { get; } = new();

    /// <summary>What travels with a payment, in this order.</summary>
    protected virtual IEnumerable<string> SoldFields => ["recharge_id", "currency_type", "price", "diamond", "actor_id", "actor_uid", "actor_name"];

    public sealed override IEnumerator StartLogin(JsonTree req)
    {
        if (State.isReady && bLogined) yield return null;
        IEnumerator login = base.StartLogin(req);
        while (login.MoveNext()) yield return login.Current;
    }

    protected override void OnCreated()
    {
        if (PhoneHost.Current is not null) Native("setLoginListener", Sdk, nameof(LoginResult));
    }

    protected override void Login() => Native("login", "Login");

    protected override void exit() => Native("exit", Sdk, nameof(ExitResult));

    /// <summary>Nobody pays before he is in the world.</summary>
    protected override void Pay(JsonTree order)
    {
        m_payReq = order;
        if (!State.isLogin) return;
        m_order = new JsonTree();
        foreach (string field in SoldFields) m_order.SetString(field, order.GetString(field));
        Native("pay", Sdk, (int)MathF.Round(order.GetFloat("price") * Cents), UTF8Code.UTF8String(NameOf(order)), 1, Wrap(m_order.ToString()), order.GetString("pay_cb_url"), nameof(PayResult));
    }

    protected static void Native(string method, params ReadOnlySpan<object?> arguments) => PhoneHost.Call(Library, method, [PhoneHost.Activity, .. arguments]);

    protected abstract string NameOf(JsonTree order);

    /// <summary>How the record of a payment travels.</summary>
    protected abstract string Wrap(string record);

    protected abstract void OnLogin(string channel, string user, string name, string token);

    protected abstract void OnLoggedOut();

    protected void SetLogin() => bLogined = State.isLogin = true;

    [Message]
    private void LoginResult(string text)
    {
        if (JsonTree.Parse(text) is not { } told) return;
        Log.Info("------------loginResult=" + UserPlatformLoginState.WithoutSecrets(told));
        switch (Text(told, "result"))
        {
            case "0":
                bLogined = State.isLogin = false;
                OnLoggedOut();
                break;
            case "1":
                if (!long.TryParse(Text(told, "userinfo.id"), out _)) throw new InvalidDataException("the user's id is no number");
                OnLogin(Text(told, "userinfo.channelid"), Text(told, "userinfo.channeluserid"), Text(told, "userinfo.username"), Text(told, "userinfo.token"));
                break;
            case "2":
                UINetworkLoading.Hide();
                State.loginResult.SetString("error", "");
                break;
        }
    }

    [Message]
    private void PayResult(string text)
    {
        if (JsonTree.Parse(text) is not { } told) return;
        Log.Info("------------PayResult=" + text);
        switch (Text(told, "result"))
        {
            case "0":
                foreach (string key in (ReadOnlySpan<string>)["currency_type", "price", "recharge_id", "diamond"])
                    if (m_order.GetString(key) is { Length: > 0 } value) m_payReq.SetString(key, value);
                TellPaid();
                break;
            case "1":
                Fire("pay_on_fail", JsonTree.Create("type", "1", "data", told.GetString("data")));
                break;
        }
    }

    [Message]
    private void ExitResult(string text)
    {
        if (JsonTree.Parse(text) is not { } told) return;
        Log.Info("------------ExitResult=" + text);
        switch (Text(told, "result"))
        {
            // The channel has asked the player itself.
            case "0" when told.GetString("data") == "true": World.Current.Quit(); break;
            case "1": AskQuit(); break;
        }
    }

    /// <summary>The library writes everything as text; whatever isn't, is none of its messages.</summary>
    private static string Text(JsonTree record, string key) =>
        record.GetObject(key) as string ?? throw new InvalidDataException($"'{key}' is no text");
}
