namespace Dravo.Client;

/// <summary>The way into the city and back.</summary>
public sealed class CityMgr : XSmartBehaviour
{
    public static CityMgr instance { get; private set; } = null!;

    protected override void OnCreated() => instance = this;

    public void EnterCity() => GlobalManager.instance.GotoState(GlobalManager.SN_CITY, null);
}
