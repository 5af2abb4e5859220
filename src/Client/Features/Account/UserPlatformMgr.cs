namespace Dravo.Client;

/// <summary>The chosen login platform, and what the client tells servers about itself.</summary>
public sealed class UserPlatformMgr
{
    public static UserPlatformMgr instance { get; } = new();

    public string curRechargeShopID { get; set; } = "";

    public void ReportDeviceStart() { }

    public void ForceInit() { }

    /// <summary>Yields "ok" when the platform is ready for a login.</summary>
    public IEnumerator Init()
    {
        yield return "ok";
    }

    public void FillClientContext(JsonTree context) => context.SetString("version", VersionNo.core_version_string);

    /// <summary>Asks whether to leave the game.</summary>
    public IEnumerator StartExitGame()
    {
        GlobalManager.instance.AskQuit(null);
        yield break;
    }
}
