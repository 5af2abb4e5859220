/*
 * Sends a package id to vip_shop/buy and hands the server's reply to the callback.
 */
namespace Dravo.Client;

/// <summary>The packages for loyal guests.</summary>
public sealed partial class CastleController
{
    public void VipStore(string package_id, Action<JsonTree> cb) => Server.Ask("vip_shop/buy", JsonTree.Create("package_id", package_id), reply => cb(reply));
}
