namespace Dravo.Client;

/// <summary>Signs in without anything of the phone's.</summary>
public abstract class PlainLoginAdapter : ILoginAdapter
{
    public IEnumerator StartInitLogin(JsonTree ps)
    {
        yield return null;
    }

    public IEnumerator StartLogin(JsonTree req)
    {
        Login();
        yield return JsonTree.Create("error", "event_mode");
    }

    public virtual IEnumerator StartLogout()
    {
        yield return null;
    }

    public IEnumerator StartExitGame()
    {
        GlobalManager.instance.AskQuit(null);
        yield return null;
    }

    public abstract string GetLoginPlatformName();

    public void OnLoginReturn(string error, string userID, string token)
    {
        if (error == "ok") Keep(userID);
        LoginReturn.Tell(GetLoginPlatformName(), error, userID, token);
    }

    protected abstract void Login();

    protected virtual void Keep(string userID)
    {
    }
}

/// <summary>A publisher's own accounts.</summary>
public sealed class MarsefPlatformAdapter : PlainLoginAdapter
{
    public override string GetLoginPlatformName() => "marsef";

    protected override void Login() => UIMarsefLogin.Show(result => OnLoginReturn(result.GetString("error"), result.GetString("fid"), result.GetString("token")));

    protected override void Keep(string userID) => World.Current.Device.Store.SetText("marsefuid", userID);
}

/// <summary>The publisher's own screen; this edition has none.</summary>
public static class UIMarsefLogin
{
    /// <param name="cb">Would get "error", "fid" and "token".</param>
    public static void Show(Action<JsonTree> cb) => Log.Info("this edition has no login screen of the publisher");
}

/// <summary>The device itself is the account, until the player changes to one of another platform; when he leaves that, it is again.</summary>
public sealed class MobilePlatformAdapter : PlainLoginAdapter
{
    private const string UserKey = "userID";
    private const string PlatformKey = "login_platform_id";

    private const string Own = "mobile";

    private static KeyValueStore Store => World.Current.Device.Store;

    public override IEnumerator StartLogout()
    {
        Store.SetText(UserKey, "");
        Store.SetText(PlatformKey, "");
        yield return null;
    }

    public override string GetLoginPlatformName() => Store.GetText(PlatformKey) is { Length: > 0 } platform ? platform : Own;

    protected override void Login()
    {
        if (Store.GetText(UserKey).Length == 0 || Store.GetText(PlatformKey).Length == 0)
        {
            Store.SetText(UserKey, World.Current.Device.Id);
            Store.SetText(PlatformKey, Own);
        }
        // Its name alone would open no door: that platform proves who he is.
        if (AccountMgr.Knows(GetLoginPlatformName()))
        {
            AccountMgr.instance.StartRoutine(AccountMgr.instance.GetAccountLoginIDAsync(GetLoginPlatformName()));
            return;
        }
        string id = Store.GetText(UserKey);
        Log.Info($"login id:{DeviceProof.Short(id)} login type:{GetLoginPlatformName()}");
        OnLoginReturn("ok", id, DeviceProof.Token);
    }
}
