/*
 * Offers the shelf's requests as extension methods; the controller only lets them be called on it,
 * while Ask builds the "res_exchange/" path, sends the offer's id and passes the reply on.
 */
namespace Dravo.Client;

/// <summary>The offers of the Spare Shelf.</summary>
public static class SpareShelf
{
    public static void MaterialShopBusinessman(this CastleController _, string id, Action<JsonTree> cb) => Ask("exchange", id, cb);

    public static void MaterialShopLock(this CastleController _, string id, Action<JsonTree> cb) => Ask("lockPackage", id, cb);

    public static void MaterialShopCancelLock(this CastleController _, string id, Action<JsonTree> cb) => Ask("unlockPackage", id, cb);

    private static void Ask(string what, string id, Action<JsonTree> cb) =>
        Server.Ask("res_exchange/" + what, JsonTree.Create("id", id), reply => cb(reply));
}
