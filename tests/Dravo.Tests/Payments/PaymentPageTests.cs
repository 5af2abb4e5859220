using System.Net;
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.Payments;

public sealed class PaymentPageTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Neighbours = 0 })
{
    private readonly HttpClient _http = new();
    private int _orders;

    private async Task<string> Buy(ServerClient client, string product, string? origin = null)
    {
        string order = $"{client.Uid}_c-1-{++_orders}";
        string info = PaymentPages.InfoOf(client.Uid, order, Trees.Of(("id", product)));
        using HttpRequestMessage request = new HttpRequestMessage(HttpMethod.Post, $"{_server.Url}/pay/till?info={info}")
        {
            Content = new FormUrlEncodedContent([KeyValuePair.Create("answer", "pay")]),
            Headers = { { "Origin", origin ?? _server.Url } },
        };
        using HttpResponseMessage answer = await _http.SendAsync(request);
        return answer.IsSuccessStatusCode ? await answer.Content.ReadAsStringAsync() : answer.StatusCode.ToString();
    }

    /// <summary>Whoever has a month card may buy the second one; each pays out once a day.</summary>
    [Fact]
    public async Task What_is_bought_is_there_and_what_is_sold_once_is_sold_once()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        Assert.Contains("Thank you", await Buy(client, "card"));
        Assert.Contains("Thank you", await Buy(client, "fund"));
        Assert.Contains("Sold out", await Buy(client, "fund"));
        List<JsonTree> told = (await client.Do("pay/queryOrderResult")).GetSubJsonTreeList("rewards");
        Assert.Equal(["card", "fund"], told.Select(static one => one.GetString("recharge_id")));
        Assert.Equal("s_pay_nothing_yet", await client.Try("pay/queryOrderResult"));

        int diamonds = client.Record.GetInt("diamond");
        await client.Do("task/takeReward", ("task_type", "1800"));
        Assert.Equal("s_error_input", await client.Try("task/takeReward", ("task_type", "1800")));
        Assert.Equal((diamonds + 60, 29), (client.Record.GetInt("diamond"), client.Record.GetInt("tasks.1800.avail_times")));

        // 300 points are the second rank.
        Assert.Equal(2, client.Record.GetInt("vip_level"));
        await client.Do("vip/buyVipPackage", ("vip_level", 2));
        Assert.Equal("s_bought", await client.Try("vip/buyVipPackage", ("vip_level", 2)));
        Assert.Equal("s_vip_package_is_for_later", await client.Try("vip/buyVipPackage", ("vip_level", 3)));
    }

    /// <summary>The till of a game that plays for itself is closed wherever somebody takes money.</summary>
    [Theory]
    [InlineData("channel_key")]
    [InlineData("google_public_key")]
    public async Task Nothing_is_free_where_a_payment_service_is_configured(string key)
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 0, Configuration = Trees.Of((key, "a key")) });
        using ServerClient client = await ServerClient.InWorld(server);
        string info = PaymentPages.InfoOf(client.Uid, $"{client.Uid}_c-1-1", Trees.Of(("id", "diamonds_60")));
        foreach (string page in (string[])[$"till?info={info}", $"wap?welmoa={info}"])
        {
            using FormUrlEncodedContent pay = new FormUrlEncodedContent([KeyValuePair.Create("answer", "pay")]);
            using HttpResponseMessage answer = await _http.PostAsync($"{server.Url}/pay/{page}", pay);
            Assert.Contains("Nothing is sold here", await answer.Content.ReadAsStringAsync());
        }
        Assert.Equal("s_pay_nothing_yet", await client.Try("pay/queryOrderResult"));
    }

    [Fact]
    public async Task Other_sites_press_no_button_and_nonsense_is_an_unknown_order()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        Assert.Equal(nameof(HttpStatusCode.Forbidden), await Buy(client, "diamonds_60", "https://elsewhere.example"));
        foreach (string info in (string[])["", "%%%", "bm90IGpzb24=", Uri.EscapeDataString(PaymentPages.InfoOf("nobody", "nobody_c-1-1", Trees.Of(("id", "diamonds_60"))))])
            Assert.Contains("This order is unknown", await _http.GetStringAsync($"{_server.Url}/pay/till?info={info}"));
        Assert.Equal("s_pay_refused", await _http.GetStringAsync($"{_server.Url}/pay/callback?&orderId=1&price=x&callbackInfo=&sign="));
        Assert.Equal(0, client.Record.GetInt("recharge_diamond"));
    }
}
