/*
 * Pushes sixty notifications of very uneven length straight into the gateway's channel and checks
 * that the listener hears their numbers in the order of sending.
 */
namespace Dravo.Tests.Net;

[Collection("client")]
public sealed class GatewayTests
{
    /// <summary>A long message takes longer to read than the short ones behind it, which must still wait.</summary>
    [Fact]
    public void Messages_arrive_in_the_order_in_which_they_were_sent()
    {
        using PlayingClient player = new PlayingClient();
        GatewayController gateway = GlobalManager.main_actor!.GetGatewayController()!;
        JsonRpcMgr channel = gateway.Object.GetComponent<JsonRpcMgr>()!;
        // Every sixth message from number 0 on carries these 300,000 characters, ten in all, so
        // each long one has five short ones right behind it that could overtake it.
        string burden = new string('x', 300_000);
        List<int> heard = [];
        gateway.SetNotityListener("notify_test", new XUIEventCallback(gateway, ps => heard.Add(ps.GetInt("no"))));
        for (int i = 0; i < 60; i++)
            channel.onMessage(JsonTree.Create("method", "notify_test", "params", JsonTree.Create("no", i, "burden", i % 6 == 0 ? burden : "")).ToUtf8());
        player.Game.Until(() => heard.Count == 60, what: "all messages");
        Assert.Equal(Enumerable.Range(0, 60), heard);
    }
}
