/*
 * Sends the shelf's requests: the public methods give AskShelf an action name, which it joins to
 * "res_exchange/", and the server's reply goes to the caller's callback.
 */
namespace Dravo.Client;

/// <summary>The offers of the Spare Shelf.</summary>
public sealed partial class CastleController
{
    public void MaterialShopBusinessman(string id, Action<JsonTree> cb) => AskShelf("exchange", id, cb);

    public void MaterialShopLock(string id, Action<JsonTree> cb) => AskShelf("lockPackage", id, cb);

    public void MaterialShopCancelLock(string id, Action<JsonTree> cb) => AskShelf("unlockPackage", id, cb);

    private static void AskShelf(string what, string id, Action<JsonTree> cb) =>
        Server.Ask("res_exchange/" + what, JsonTree.Create("id", id), reply => cb(reply));
}
