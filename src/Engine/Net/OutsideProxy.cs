using System.Net;

namespace Dravo.Engine.Net;

/// <summary>The system's proxy, but never for this machine: it can't reach the server within the game.</summary>
public sealed class OutsideProxy(IWebProxy system) : IWebProxy
{
    public ICredentials? Credentials
    {
        get => system.Credentials;
        set => system.Credentials = value;
    }

    /// <summary>From now on whatever this program asks by HTTP goes this way. Call it before the first request.</summary>
    public static void Begin() => HttpClient.DefaultProxy = new OutsideProxy(HttpClient.DefaultProxy);

    public Uri? GetProxy(Uri destination) => system.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || system.IsBypassed(host);
}
