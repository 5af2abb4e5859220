using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Dravo.Tests.Support;

/// <summary>
/// A proxy with a certificate, as it stands before a server for everybody: speaks https to the player and http to the server, and tells that
/// one for whom. <see cref="Trust"/> it, or nobody believes it.
/// </summary>
internal sealed class EncryptedLine : IDisposable
{
    private const string EndOfHead = "\r\n\r\n";

    private readonly TcpListener _listener = new(IPAddress.Loopback, Loopback.FreePort());
    private readonly X509Certificate2 _certificate = MakeCertificate();
    private readonly Uri _server;

    public EncryptedLine(string server)
    {
        _server = new Uri(server);
        _listener.Start();
        _ = Listen();
    }

    public string Url => $"https://localhost:{((IPEndPoint)_listener.LocalEndpoint).Port}";

    /// <summary>Until the end of this line whoever runs the tests trusts the certificate, whose key is only in this process.</summary>
    public void Trust()
    {
        using X509Certificate2 withoutKey = X509CertificateLoader.LoadCertificate(_certificate.RawData);
        using X509Store store = Trusted();
        store.Add(withoutKey);
    }

    public void Dispose()
    {
        _listener.Dispose();
        using (X509Store store = Trusted()) store.Remove(_certificate);
        _certificate.Dispose();
    }

    private static X509Store Trusted() => new(StoreName.Root, StoreLocation.CurrentUser, OpenFlags.ReadWrite);

    private static X509Certificate2 MakeCertificate()
    {
        using ECDsa key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        CertificateRequest request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256);
        SubjectAlternativeNameBuilder names = new SubjectAlternativeNameBuilder();
        names.AddDnsName("localhost");
        request.CertificateExtensions.Add(names.Build());
        return request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
    }

    private async Task Listen()
    {
        try
        {
            while (true) _ = Serve(await _listener.AcceptTcpClientAsync());
        }
        catch (Exception ended) when (ended is SocketException or ObjectDisposedException)
        {
        }
    }

    private async Task Serve(TcpClient player)
    {
        try
        {
            using (player)
            using (TcpClient server = new TcpClient(_server.Host, _server.Port))
            await using (SslStream from = new SslStream(player.GetStream()))
            {
                await from.AuthenticateAsServerAsync(_certificate);
                NetworkStream to = server.GetStream();
                await to.WriteAsync(Encoding.Latin1.GetBytes(Announce(await ReadHead(from))));
                await Task.WhenAny(from.CopyToAsync(to), to.CopyToAsync(from));
            }
        }
        catch (Exception gone) when (gone is IOException or SocketException or System.Security.Authentication.AuthenticationException)
        {
        }
    }

    private static async Task<string> ReadHead(Stream from)
    {
        StringBuilder head = new StringBuilder();
        var letter = new byte[1];
        while (!head.ToString().EndsWith(EndOfHead, StringComparison.Ordinal) && await from.ReadAsync(letter) == 1) head.Append((char)letter[0]);
        return $"{head}";
    }

    /// <summary>Only the first request of a connection is looked at, so a plain one is the last as well.</summary>
    private static string Announce(string head)
    {
        var more = "\r\nX-Forwarded-For: 203.0.113.7\r\nX-Forwarded-Proto: https";
        if (!head.Contains("Upgrade", StringComparison.OrdinalIgnoreCase)) more += "\r\nConnection: close";
        return head[..^EndOfHead.Length] + more + EndOfHead;
    }
}
