using System.Net;
using System.Web;

namespace Dravo.Tests.Support;

/// <summary>A game server that answers as the test says, one request after the other, and remembers what it heard.</summary>
public sealed class ScriptedServer : IDisposable
{
    private static readonly WireKey s_key = new("0123456789abcdef0123456789abcdef", "0123456789abcdef");

    private readonly HttpListener _listener;

    public ScriptedServer()
    {
        (_listener, string url) = Loopback.Listen();
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", url, "cipher_key", s_key.Key, "cipher_iv", s_key.IV));
        _ = Serve();
    }

    /// <summary>Paths and bodies in the order in which they came.</summary>
    public List<(string Path, JsonTree Body)> Heard { get; } = [];

    /// <summary>Gets path and body; none breaks the connection.</summary>
    public Func<string, JsonTree, JsonTree?> Answer { get; set; } = static (_, _) => new JsonTree();

    public void Dispose() => _listener.Close();

    private async Task Serve()
    {
        try
        {
            while (true) await Serve(await _listener.GetContextAsync());
        }
        catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
        {
        }
    }

    private async Task Serve(HttpListenerContext context)
    {
        string path = context.Request.Url!.AbsolutePath.Trim('/');
        using StreamReader reader = new StreamReader(context.Request.InputStream);
        JsonTree body = WireFormat.DecodeRequest(HttpUtility.ParseQueryString(await reader.ReadToEndAsync())["data"]!, s_key, static _ => true)!;
        lock (Heard) Heard.Add((path, body));
        if (Answer(path, body) is not { } reply)
        {
            context.Response.Abort();
            return;
        }
        using StreamWriter writer = new StreamWriter(context.Response.OutputStream);
        await writer.WriteAsync(WireFormat.EncodeReply(reply, s_key));
    }
}
