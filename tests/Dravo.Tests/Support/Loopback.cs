using System.Net;
using System.Net.Sockets;

namespace Dravo.Tests.Support;

/// <summary>Ports of the loopback address that nobody listens on.</summary>
internal static class Loopback
{
    /// <summary>For servers that come back at the same address.</summary>
    public static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    /// <summary>A listener at work and its address, without a slash at the end.</summary>
    public static (HttpListener, string Url) Listen()
    {
        while (true)
        {
            string url = $"http://127.0.0.1:{FreePort()}";
            var listener = new HttpListener { Prefixes = { url + "/" } };
            try
            {
                listener.Start();
                return (listener, url);
            }
            catch (HttpListenerException)
            {
                // Somebody else took the port between finding and using it.
            }
        }
    }
}
