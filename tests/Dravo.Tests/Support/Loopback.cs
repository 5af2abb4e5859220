using System.Net;
using System.Net.Sockets;

namespace Dravo.Tests.Support;

/// <summary>Ports of the loopback address that nobody listens on.</summary>
internal static class Loopback
{
    private const int First = 20000;
    private const int InBlock = 200;
    private const int Blocks = 60;

    private static readonly FileStream s_claim = ClaimBlock(out s_last);
    private static int s_last;

    /// <summary>
    /// For servers that come back at the same address. It lies below the ports that the system gives away, so that nobody
    /// takes it while the server is gone.
    /// </summary>
    public static int FreePort()
    {
        while (true)
        {
            int port = Interlocked.Increment(ref s_last);
            using TcpListener probe = new TcpListener(IPAddress.Loopback, port);
            try
            {
                probe.Start();
                return port;
            }
            catch (SocketException)
            {
                // In use; the next one may not be.
            }
        }
    }

    /// <summary>Several processes test at the same time, and a server that is down for a moment must find its port free.</summary>
    private static FileStream ClaimBlock(out int first)
    {
        string folder = Directory.CreateDirectory(Path.Combine(Path.GetTempPath(), "dravo-test-ports")).FullName;
        for (int block = Environment.ProcessId; ; block++)
        {
            first = First + block % Blocks * InBlock;
            try
            {
                return new FileStream(Path.Combine(folder, $"{first}"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
            }
            catch (IOException)
            {
                // Another process has it until it ends.
            }
        }
    }

    /// <summary>A listener at work and its address, without a slash at the end.</summary>
    public static (HttpListener, string Url) Listen()
    {
        while (true)
        {
            string url = $"http://127.0.0.1:{FreePort()}";
            HttpListener listener = new HttpListener { Prefixes = { url + "/" } };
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
