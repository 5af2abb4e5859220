/*
 * Holds the state of one request, from its start to one of several ends, while Run does the work
 * in the background. Run fills in the status, the size and the bytes as they come and sets _end
 * last, which is what IsDone looks at. Whoever waits for IsDone therefore finds the other values
 * complete. Time-out and Abort both work through the one token source, and a flag tells them
 * apart.
 */
using System.Text;

namespace Dravo.Engine.Net;

public enum HttpEnd { Running, Finished, Error, Aborted, ConnectTimedOut, TimedOut }

/// <summary>A request on its way. Yield it from a routine to wait for its end, then read what came.</summary>
public sealed class HttpOperation(TimeSpan timeout) : IAsyncOperation
{
    /// <summary>
    /// The time starts to run when the operation is made and covers connecting, headers and body
    /// together.
    /// </summary>
    private readonly CancellationTokenSource _stop = new(timeout);
    /// <summary>
    /// Volatile, and written after the results, so that a thread that sees the end also sees what
    /// was stored before it.
    /// </summary>
    private volatile HttpEnd _end;
    private bool _isAborted;

    public bool IsDone => _end != HttpEnd.Running;

    public bool IsOutside => true;

    public HttpEnd End => _end;

    /// <summary>An answer came and its status is a success.</summary>
    public bool IsSuccess => _end == HttpEnd.Finished && StatusCode is >= 200 and < 300;

    /// <summary>
    /// Is 0 until the headers arrive. A 404 also ends as Finished, with IsSuccess false.
    /// </summary>
    public int StatusCode { get; private set; }

    public string StatusMessage { get; private set; } = "";

    /// <summary>
    /// Set once the whole body is there; after a break halfway it is still empty, though StatusCode
    /// and Received may be filled.
    /// </summary>
    public byte[] Bytes { get; private set; } = [];

    public string Text => Encoding.UTF8.GetString(Bytes);

    public Exception? Exception { get; private set; }

    public long Received { get; private set; }

    /// <summary>-1 while unknown.</summary>
    public long Total { get; private set; } = -1;

    public void Abort()
    {
        // Must come before Cancel, as Run reads the flag when the cancellation reaches it.
        _isAborted = true;
        _stop.Cancel();
    }

    internal void Fail(Exception e)
    {
        Exception = e;
        _end = HttpEnd.Error;
    }

    internal async Task Run(HttpClient client, HttpRequestMessage request)
    {
        try
        {
            using HttpResponseMessage answer = await client
                .SendAsync(request, HttpCompletionOption.ResponseHeadersRead, _stop.Token).ConfigureAwait(false);
            StatusCode = (int)answer.StatusCode;
            // An empty reason falls back to the name of the code, so a bare 404 gives "NotFound".
            StatusMessage = answer.ReasonPhrase is { Length: > 0 } reason ? reason : answer.StatusCode.ToString();
            Total = answer.Content.Headers.ContentLength ?? -1;
            Bytes = await Read(answer).ConfigureAwait(false);
            _end = HttpEnd.Finished;
        }
        catch (OperationCanceledException e)
        {
            Exception = _isAborted ? e : new TimeoutException("request timed out");
            _end = _isAborted ? HttpEnd.Aborted : HttpEnd.TimedOut;
        }
        catch (Exception e)
        {
            // HttpClient wraps what Connect throws in an exception of its own, so the inner one is
            // taken to find the connect time-out and to show the real cause.
            Exception = e.InnerException ?? e;
            _end = Exception is ConnectTimeoutException ? HttpEnd.ConnectTimedOut : HttpEnd.Error;
        }
        finally
        {
            request.Dispose();
            _stop.Dispose();
        }
    }

    /// <summary>
    /// Reads in pieces so that Received grows while the download runs. A known length sizes the
    /// buffer beforehand; otherwise it starts empty and grows.
    /// </summary>
    private async Task<byte[]> Read(HttpResponseMessage answer)
    {
        using Stream source = await answer.Content.ReadAsStreamAsync(_stop.Token).ConfigureAwait(false);
        using MemoryStream all = new MemoryStream(Total is > 0 and < int.MaxValue ? (int)Total : 0);
        var part = new byte[16 * 1024];
        for (int count; (count = await source.ReadAsync(part, _stop.Token).ConfigureAwait(false)) > 0;)
        {
            all.Write(part, 0, count);
            Received = all.Length;
        }
        return all.ToArray();
    }
}
