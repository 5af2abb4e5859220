/*
 * Turns a channel name into the adapter that signs in or takes payments for it. Login and Pay look
 * the name up in one table, run the factory found there and cast its product, so an unknown name
 * and an object without the wanted interface both give null. Bridges stay on the shared sdk node,
 * so both calls reach the same bridge and its state.
 */
namespace Dravo.Client;

/// <summary>The channels by the names that the server's settings use for them.</summary>
public static class ChannelTable
{
    /// <summary>
    /// Holds functions, so that nothing is created before its name is asked for. "marsef" and
    /// "mobile" build a new adapter at every lookup.
    /// </summary>
    private static readonly Dictionary<string, Func<object>> s_bridges = new()
    {
        ["ulmek"] = On<UlmekSdkBridge>,
        ["vorn"] = On<VornSdkBridge>,
        ["dasko"] = On<DaskoSdkBridge>,
        ["quillo"] = On<QuilloSDKBridge>,
        ["prenko"] = On<PrenkoSdkBridge>,
        ["pelko"] = On<PelkoSdkBridge>,
        ["dravi"] = On<DraviSdkBridge>,
        ["tarsk"] = On<TarskSDKBridge>,
        ["fenro"] = On<FenroSdkBridge>,
        ["bolvi"] = On<BolviSdkBridge>,
        ["gultra"] = On<GultraSdkBridge>,
        ["kespa"] = On<KespaSdkBridge>,
        ["zemblo"] = On<ZembloSdkBridge>,
        ["hostra"] = On<HostraSdkBridge>,
        ["welmo"] = static () => WelmoSdkBridge.instance,
        ["marsef"] = static () => new MarsefPlatformAdapter(),
        ["mobile"] = static () => new MobilePlatformAdapter(),
        ["facebook"] = static () => FBAdapter.instance,
        ["google"] = static () => GoogleAuthAdapter.instance,
        ["google-play"] = static () => GooglePlayGameAdapter.instance,
        ["play_game"] = static () => GooglePlayGameAdapter.instance,
        ["google-play-marsef"] = static () => GooglePlayGameAdapter.instance,
    };

    /// <summary>Players only sign in through them.</summary>
    private static readonly string[] s_withoutShop = ["dravi", "fenro", "tarsk"];

    public static IEnumerable<string> Names => s_bridges.Keys;

    public static ILoginAdapter? Login(string name) => s_bridges.GetValueOrDefault(name)?.Invoke() as ILoginAdapter;

    /// <summary>
    /// The shop check comes first: "dravi" gives null here without its bridge being created, while
    /// Login("dravi") does create it.
    /// </summary>
    public static IPayAdapter? Pay(string name) => s_withoutShop.Contains(name) ? null : s_bridges.GetValueOrDefault(name)?.Invoke() as IPayAdapter;

    /// <summary>Bridges lie where the phone looks for them, from their first use on.</summary>
    private static T On<T>() where T : Component, new() => GlobalManager.sdk_node.CheckAddComponent<T>();
}
