/*
 * Pays one order at a separate server process, restarts that process straight after the thanks and
 * goes on with the same client and the same page. The paid order must still be known, and its
 * reward must be handed out and counted once.
 */
using Dravo.Server;

namespace Dravo.Tests.Payments;

/// <summary>The server dies at the moment at which it has said "Thank you".</summary>
[TakesLong]
public sealed class KilledTillTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-till-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task What_was_paid_stays_paid_and_is_delivered_once()
    {
        using ServerProcess process = ServerProcess.Start(_folder);
        using ServerClient client = await process.Connect();
        string page = await client.Order(process.Url, "diamonds_320");
        Assert.Contains("Thank you", await Till.Pay(page));
        process.Restart();
        // This is the page from before the restart, so a forgotten payment would show as a second
        // "Thank you".
        Assert.Contains("This order is paid", await Till.Pay(page));
        Assert.Single((await client.Do("pay/queryOrderResult")).GetSubJsonTreeList("rewards"));
        Assert.Equal((320, 1), (client.Record.GetInt("recharge_diamond"), client.Record.GetInt("pay.history.times")));
    }
}
