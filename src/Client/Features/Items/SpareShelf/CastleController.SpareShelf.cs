namespace Dravo.Client;

/// <summary>The offers of the Spare Shelf.</summary>
public sealed partial class CastleController
{
    public void MaterialShopBusinessman(string id, UIEventCallback cb) => AskShelf("exchange", id, cb);

    public void MaterialShopLock(string id, UIEventCallback cb) => AskShelf("lockPackage", id, cb);

    public void MaterialShopCancelLock(string id, UIEventCallback cb) => AskShelf("unlockPackage", id, cb);

    private static void AskShelf(string what, string id, UIEventCallback cb) =>
        Server.Ask("res_exchange/" + what, JsonTree.Create("id", id), reply => cb(reply));
}
