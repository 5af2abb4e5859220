namespace Dravo.Client;

/// <summary>The way back into the city, for whoever wants to go there.</summary>
public sealed class CityMgr : XSmartBehaviour
{
    private static CityMgr s_instance = null!;

    public static CityMgr instance => s_instance;

    protected override void OnCreated() => s_instance = this;

    /// <summary>Goes on even when the caller's screen closes meanwhile.</summary>
    public void EnterCity() => StartRoutine(EnterCityAsync(new JsonTree()));

    /// <summary>Ends when the city is ready, with the last screen open again.</summary>
    public IEnumerator EnterCityAsync(JsonTree cfg) => GlobalManager.instance.GotoStateAsync(GlobalManager.SN_CITY, cfg);
}
