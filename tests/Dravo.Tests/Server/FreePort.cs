using System.Net;
using System.Net.Sockets;

namespace Dravo.Tests.Server;

/// <summary>A port of the loopback address that nobody listens on, for servers that come back at the same address.</summary>
internal static class FreePort
{
    public static int Take()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }
}
