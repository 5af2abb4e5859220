/*
 * Buys a package through vip_shop/buy as an extension that uses nothing of its CastleController.
 */
namespace Dravo.Client;

/// <summary>The packages for loyal guests.</summary>
public static class Packages
{
    public static void VipStore(this CastleController _, string package_id, Action<JsonTree> cb) =>
        Server.Ask("vip_shop/buy", JsonTree.Create("package_id", package_id), reply => cb(reply));
}
