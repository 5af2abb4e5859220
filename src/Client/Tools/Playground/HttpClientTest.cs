using Dravo.Engine.Net;

namespace Dravo.Client;

/// <summary>Fetches a page ten times at once, to see how this device gets on with it.</summary>
public sealed class HttpClientTest : XSmartBehaviour
{
    private const int Fetches = 10;

    /// <summary>Any page will do; the game's own server has one.</summary>
    public string url { get; set; } = ResourceManager.serverConfig.GetString("server_url");

    public int finished { get; private set; }

    public override void OnStart()
    {
        for (int i = 0; i < Fetches; i++) StartRoutine(__test());
    }

    private IEnumerator __test()
    {
        HttpOperation page = Http.Get(url);
        yield return page;
        if (page.End != HttpEnd.Finished) Log.Error($"{url}: {page.Exception?.Message}");
        else Log.Info($"{++finished}{page.Text}");
    }
}
