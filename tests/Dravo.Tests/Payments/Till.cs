using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.Payments;

/// <summary>Orders in the game and pays on the page that costs nothing.</summary>
internal static class Till
{
    private static readonly HttpClient s_browser = new();
    private static int s_orders;

    /// <summary>Orders something, and returns the address of the page that sells it.</summary>
    public static async Task<string> Order(this ServerClient client, string url, string product, string package = "")
    {
        string order = $"{client.Uid}_c-1-{Interlocked.Increment(ref s_orders)}";
        await client.Do("pay/start_pay", ("sku", Trees.Of(("id", product), ("gift_package_id", package))), ("c_order_id", order));
        return PageOf(url, client.Uid, order, product);
    }

    public static string PageOf(string url, string uid, string order, string product) =>
        $"{url}/pay/till?info={PaymentPages.InfoOf(uid, order, Trees.Of(("id", product)))}";

    public static Task<string> Open(string page) => s_browser.GetStringAsync(page);

    /// <summary>Presses "Pay", and returns the next page.</summary>
    public static async Task<string> Pay(string page, string? origin = null)
    {
        using HttpRequestMessage request = new HttpRequestMessage(HttpMethod.Post, page) { Content = new FormUrlEncodedContent([KeyValuePair.Create("answer", "pay")]) };
        if (origin is not null) request.Headers.Add("Origin", origin);
        using HttpResponseMessage answer = await s_browser.SendAsync(request);
        return answer.IsSuccessStatusCode ? await answer.Content.ReadAsStringAsync() : answer.StatusCode.ToString();
    }
}
