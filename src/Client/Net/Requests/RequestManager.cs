namespace Dravo.Client;

/// <summary>The queue of requests to the server.</summary>
public sealed class RequestManager : XSmartBehaviour
{
    public void RetryRequest(JsonTree record) => Log.Warning($"no request queue yet for {record.GetString("url")}");
}
