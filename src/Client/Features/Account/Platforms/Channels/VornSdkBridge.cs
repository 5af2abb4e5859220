namespace Dravo.Client;

/// <summary>One channel's own edition on the same library: told less, and asked with the back key.</summary>
public sealed class VornSdkBridge : AggregatorBridge
{
    private const double OnePress = 0.3;

    private bool m_wasTyping;
    private double m_lastAsked = double.NegativeInfinity;

    public override string GetLoginPlatformName() => "vorn";

    protected override void OnFrame()
    {
        // A field that is being typed into takes the key for itself, also when it gives up the focus for it.
        bool isTyping = UiInput.Current?.Selected?.GetComponent<InputField>() is { IsFocused: true };
        if (!isTyping && !m_wasTyping && (World.Current.Input.WentDown(Key.Escape) || World.Current.Input.WentDown(Key.Backspace))) exit();
        m_wasTyping = isTyping;
    }

    /// <summary>Where nothing is open the game itself leads out by the same key: one press is one question.</summary>
    protected override void exit()
    {
        double now = World.Current.Clock.UnscaledTime;
        if (now - m_lastAsked < OnePress) return;
        m_lastAsked = now;
        base.exit();
    }

    protected override void Listen()
    {
        On("main_player_create", () =>
        {
            if (Player is not { } player) return;
            SetLogin();
            Native("setRoleData", player.uid, player.actor_name, $"{player.level}", player.nation_id, player.nation_name);
        });
        On("on_exit", exit);
    }

    protected override void Logout()
    {
        if (!State.isLogin) return;
        Log.Info("logout");
        if (bLogined) Native("logout", "");
    }

    protected override string NameOf(JsonTree order) => "钻石包";

    protected override string Wrap(string record) => XUtil.Base64Encode(record);

    protected override void OnLogin(string channel, string user, string name, string token) =>
        TellLogin(("userID", user), ("login_platform_id", channel), ("token", token), ("channel_id", channel), ("sdk", channel), ("user_name", name));

    protected override void OnLoggedOut()
    {
    }

    [Message]
    private void onLogout(string text)
    {
        Log.Info("onLogout" + text);
        State.isLogin = false;
        GoToLogin();
    }
}
