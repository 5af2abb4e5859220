namespace Dravo.Client;

/// <summary>Where the phone gets its notifications from.</summary>
public sealed class FirebaseMgr : SdkBridge
{
    private const string Engine = "com.qarvo.mobrika.FirebaseEngine";

    private Action<string>? getTokenCb;

    public static FirebaseMgr instance => GlobalManager.sdk_node.CheckAddComponent<FirebaseMgr>();

    public static void Init()
    {
        Log.Info("start init firebase");
        PhoneHost.Call(Engine, "Init", PhoneHost.Activity);
    }

    /// <param name="url">The server that sends them.</param>
    public static void SaveRefreshUrlToLocal(string url) => PhoneHost.Call(Engine, "savePushTokenServerUrl", url);

    public void GetFirebaseToken(Action<string> cb)
    {
        getTokenCb = cb;
        PhoneHost.Call(Engine, "GetFirebaseToken");
    }

    /// <summary>Yields the token.</summary>
    public IEnumerator GetFirebaseTokenAsync()
    {
        string? token = null;
        GetFirebaseToken(told => token = told);
        while (token is null) yield return null;
        yield return token;
    }

    /// <summary>Whoever knows the token can write to this phone, so only its length is logged.</summary>
    [Message]
    private void onGetFirebaseToken(string token)
    {
        Log.Info($"firebase token: {token.Length} letters");
        getTokenCb?.Invoke(token);
    }
}
