/*
 * Receives what the kit reports and turns it into calls of the abstract methods that a concrete
 * bridge fills in. OnCreated gives the kit the path of the node to answer to, Kits sends requests
 * out, and DaskoCallback takes the answers and picks the method by the name inside the message.
 */
namespace Dravo.Client;

/// <summary>
/// The second aggregator's kit, as far as the game uses it: calls by name, and one message for all that it has to tell, which
/// names the callback and holds its record.
/// </summary>
public abstract class DaskoListener : ChannelBridge
{
    private const string Kit = "dasko";

    protected override void OnCreated()
    {
        if (PhoneHost.Current is not null) Kits("setListener", "/Root/Sdk");
    }

    /// <summary>
    /// Passes the arguments on as they are; unlike the aggregator's Native it puts no activity in
    /// front.
    /// </summary>
    protected static void Kits(string method, params ReadOnlySpan<object?> arguments) => PhoneHost.Call(Kit, method, arguments);

    protected abstract void onLoginSuccess(string uid, string userName, string token);

    protected abstract void onSwitchAccountSuccess();

    protected abstract void onLoginFailed(string errMsg);

    protected abstract void onLogoutSuccess();

    protected abstract void onPaySuccess();

    protected abstract void onPayFailed();

    protected abstract void onExitSuccess();

    /// <summary>
    /// The names compared are those of the C# methods themselves, so renaming one of them changes
    /// which message reaches it. Text that doesn't parse and names not listed are dropped without
    /// an event. A message without a record is handled with an empty one, so that callbacks which
    /// need no data still run.
    /// </summary>
    [Message]
    private void DaskoCallback(string text)
    {
        if (JsonTree.Parse(text) is not { } told) return;
        string name = told.GetString("name");
        JsonTree record = told.GetSubJsonTree("record") ?? JsonTree.Empty;
        Log.Info($"title: {name}, message: {UserPlatformLoginState.WithoutSecrets(record)}");
        switch (name)
        {
            case nameof(onLoginSuccess): onLoginSuccess(record.GetString("uid"), record.GetString("userName"), record.GetString("token")); break;
            case nameof(onSwitchAccountSuccess): onSwitchAccountSuccess(); break;
            case nameof(onLoginFailed): onLoginFailed(record.GetString("errMsg")); break;
            case nameof(onLogoutSuccess): onLogoutSuccess(); break;
            case nameof(onPaySuccess): onPaySuccess(); break;
            case nameof(onPayFailed): onPayFailed(); break;
            case nameof(onExitSuccess): onExitSuccess(); break;
        }
    }
}
