/*
 * Kills a real server process in the middle of six kinds of purchase and checks that each takes
 * effect once. Every round notes what the player owns, sends a request, restarts the server, and
 * repeats the request under the same message id. The two repeats must agree, and after entering
 * again the owned amounts must have moved by exactly the listed changes.
 */
namespace Dravo.Tests.Items;

/// <summary>A server that dies while somebody pays: asked again, it has sold once and taken the price once.</summary>
[TakesLong]
public sealed class KilledPurchaseTests : IDisposable
{
    /// <summary>
    /// The server runs on this folder. The test's using declarations end the process before Dispose
    /// deletes it.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-purchases-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task What_was_being_bought_is_bought_once_and_paid_once()
    {
        using ServerProcess process = ServerProcess.Start(_folder);
        using ServerClient client = await process.Connect();
        foreach (var (gift, count) in ((string, int)[])[("5019", 5000), ("G", 500_000), ("chest_wood", 9), ("5060", 9), ("piece_star", 60)])
            await client.Do("test/execCmd", ("name", "addItem"), ("id", gift), ("count", count));
        await client.Do("shop/openShop", ("mall", "goblin"));
        // Only a good with currency 1 will do, because the first purchase below expects its price
        // to leave "money".
        JsonTree good = client.Record.GetSubJsonTreeList("shop.goblin.items").First(static good => good.GetInt("currency") == 1);
        (string Path, (string, object?)[] Body, (string Thing, int By)[] Changes)[] purchases =
        [
            ("shop/buyItem", [("mall", "goblin"), ("shop_id", "goblin"), ("item_id", good.GetString("id")), ("count", good.GetInt("count"))],
                [("money", -good.GetInt("total_price")), (good.GetString("id"), good.GetInt("count"))]),
            ("shop/restock", [("shop_id", "goblin")], [("diamond", -20)]),
            ("lottery/drop", [("lottery_id", "2"), ("consec_ten", true)], [("diamond", -1080)]),
            ("item/saleItem", [("item_id", "5060"), ("count", 3)], [("5060", -3), ("money", 6000)]),
            ("item_craft/combine", [("item_id", "piece_star"), ("out_count", 2)], [("piece_star", -40)]),
            ("item/openRandomBox", [("item_id", "chest_wood"), ("count", 4)], [("chest_wood", -4)]),
        ];
        foreach (var (round, (path, body, changes)) in purchases.Index())
        {
            // One id serves the question and both repeats; with a new id the server could not tell
            // a repeat from a second purchase.
            var message = ServerClient.NewMessage();
            // Taken before the request goes out: with ten 5060 in the bag a sale of three expects
            // seven.
            List<int> expected = [.. changes.Select(change => Owned(client, change.Thing) + change.By)];
            Task<JsonTree> asking = client.Ask(path, message, body);
            // Some die before they have read the question, some after they have answered it.
            await Task.Delay(3 * round);
            process.Restart();
            // The interrupted request may fail or succeed, and both are fine. It is awaited so
            // that it is over before the repeats begin.
            await Record.ExceptionAsync(() => asking);
            // The first repeat either makes the purchase or finds it made; the second must bring
            // the same body.
            JsonTree first = await client.Ask(path, message, body), again = await client.Ask(path, message, body);
            Assert.Equal(("ok", first.GetJson("body")), (first.GetString("errorCode"), again.GetJson("body")));
            await client.Enter();
            Assert.Equal(expected, changes.Select(change => Owned(client, change.Thing)));
        }
    }

    /// <summary>
    /// Things kept as a field of the record, such as "money", are read from there. Others are
    /// summed over all entries with that id, as one thing may lie in several; none gives 0.
    /// </summary>
    private static int Owned(ServerClient client, string thing) => client.Record.ContainsKey(thing) ? client.Record.GetInt(thing)
        : client.Record.GetSubJsonTree("items")!.Values.OfType<JsonTree>().Where(item => item.GetString("id") == thing).Sum(static item => item.GetInt("count"));
}
