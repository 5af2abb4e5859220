/*
 * Sends web requests over one shared client and gives the caller an HttpOperation at once, before
 * any answer. Send makes the operation, starts its Run without waiting for it, and from then on
 * the operation alone reports how the request went. An address that can't be used takes the same
 * road: the operation comes back already failed, so callers have one place to look for errors.
 * Connect opens the sockets for the client under a limit of its own, apart from the limit of the
 * request.
 */
using System.Net;
using System.Net.Sockets;
using Dravo.Rules;

namespace Dravo.Engine.Net;

/// <summary>
/// HTTP for the game: GET and form POST, many at once, none of which holds the frame. The time-outs hold for the whole
/// process; a request keeps the values with which it was made.
/// </summary>
public static class Http
{
    /// <summary>
    /// The client's own time-out is off because each operation carries a token that cancels after
    /// its own time. The five minutes make the pool open new connections now and then, so a changed
    /// DNS entry is noticed.
    /// </summary>
    private static readonly HttpClient s_client = new(new SocketsHttpHandler
    {
        ConnectCallback = Connect,
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        AutomaticDecompression = DecompressionMethods.All,
    })
    { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>
    /// Read when a socket is opened; a request that reuses a pooled connection doesn't come past
    /// it.
    /// </summary>
    public static TimeSpan ConnectTimeout { get; set; } = TimeSpan.FromSeconds(15);

    public static TimeSpan RequestTimeout { get; set; } = Patience.Usual;

    public static HttpOperation Get(string url) => Send(HttpMethod.Get, url, null);

    /// <summary>
    /// The factor stretches the time for slow answers: with a RequestTimeout of 20 seconds, 3 gives
    /// 60.
    /// </summary>
    public static HttpOperation PostForm(string url, IEnumerable<KeyValuePair<string, string>> fields, int timesPatience = 1) =>
        Send(HttpMethod.Post, url, new FormUrlEncodedContent(fields), timesPatience);

    private static HttpOperation Send(HttpMethod method, string url, HttpContent? content, int timesPatience = 1)
    {
        HttpOperation operation = new HttpOperation(RequestTimeout * timesPatience);
        // The task is dropped on purpose, since Run turns exceptions into the operation's end
        // state.
        if (Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && address.Scheme is "http" or "https")
            _ = operation.Run(s_client, new HttpRequestMessage(method, address) { Content = content });
        else
            operation.Fail(new UriFormatException($"not a web address: {url}"));
        return operation;
    }

    /// <summary>
    /// Runs for each new connection of the pool. The linked source ends the attempt when the client
    /// gives up or when ConnectTimeout is over, whichever comes first.
    /// </summary>
    private static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken stop)
    {
        using CancellationTokenSource limit = CancellationTokenSource.CreateLinkedTokenSource(stop);
        limit.CancelAfter(ConnectTimeout);
        Socket socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(context.DnsEndPoint, limit.Token);
            // The stream owns the socket from here on, so closing the stream closes it; on the
            // failing paths it has to be disposed by hand.
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch (OperationCanceledException) when (!stop.IsCancellationRequested)
        {
            socket.Dispose();
            // With stop not cancelled, the limit must have run out. The type of its own lets
            // HttpOperation tell this from other failures.
            throw new ConnectTimeoutException();
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}

public sealed class ConnectTimeoutException() : IOException("connection timed out");
