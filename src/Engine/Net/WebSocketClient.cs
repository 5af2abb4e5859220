/*
 * Carries a connection on a background task and hands what happens to the main thread. Run
 * connects, then SendAll empties the outgoing channel while ReceiveAll puts messages together;
 * both go on until the connection ends. Neither raises an event itself: they queue actions, which
 * Deliver runs when the world raises EventsIn. Set headers and subscribe before Open, and use a
 * new client for another connection, because Run disposes the socket at its end.
 */
using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Threading.Channels;

namespace Dravo.Engine.Net;

/// <summary>
/// One WebSocket connection for binary messages. Its events arrive on the main thread at the beginning of a frame, in
/// order; after <see cref="Close"/> none arrives any more.
/// </summary>
public sealed class WebSocketClient(string url)
{
    private static readonly TimeSpan s_pingInterval = TimeSpan.FromSeconds(30);

    private readonly ClientWebSocket _socket = new();
    private readonly CancellationTokenSource _stop = new();
    private readonly ConcurrentQueue<Action> _events = new();
    /// <summary>
    /// Messages sent before the connection stands wait here and leave once SendAll starts. After
    /// Close the channel is complete and a further message is dropped.
    /// </summary>
    private readonly Channel<byte[]> _outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    /// <summary>
    /// Null before Open and after Close, which is how Deliver and Close know whether there is
    /// anything to do.
    /// </summary>
    private World? _world;

    public event Action? Opened;

    public event Action<byte[]>? Received;

    public event Action<int, string>? Closed;

    /// <summary>The opening failed or the connection broke. None when there was no exception.</summary>
    public event Action<Exception?>? Failed;

    /// <summary>
    /// Has to come before Open, since the socket refuses changes to its options once connecting has
    /// begun.
    /// </summary>
    public void SetHeader(string name, string value) => _socket.Options.SetRequestHeader(name, value);

    public void Open()
    {
        _socket.Options.KeepAliveInterval = s_pingInterval;
        // Kept so that Close unsubscribes from the same world, even if another one is current by
        // then.
        _world = World.Current;
        _world.EventsIn += Deliver;
        _ = Task.Run(Run);
    }

    /// <summary>Takes a copy, so the caller may use its buffer again. Messages leave in the order of their sending.</summary>
    public void Send(ReadOnlySpan<byte> message) => _outgoing.Writer.TryWrite(message.ToArray());

    public void Close()
    {
        if (_world is null) return;
        _world.EventsIn -= Deliver;
        _world = null;
        _outgoing.Writer.TryComplete();
        _stop.Cancel();
    }

    /// <summary>
    /// Looks at _world before each event, so a handler that calls Close also stops those still
    /// queued behind it.
    /// </summary>
    private void Deliver()
    {
        while (_world is not null && _events.TryDequeue(out Action? next)) Guard.Run(next, static e => e());
    }

    private async Task Run()
    {
        try
        {
            await _socket.ConnectAsync(new Uri(url), _stop.Token);
            _events.Enqueue(() => Opened?.Invoke());
            // Started without waiting, so that sending and receiving run side by side.
            Task sending = SendAll();
            await ReceiveAll();
            // The server has closed: completing the channel lets SendAll finish what is queued and
            // end, or the wait below would not return.
            _outgoing.Writer.TryComplete();
            await sending;
        }
        catch (Exception e)
        {
            // The cancellation from Close lands here too, but Deliver is unsubscribed by then and
            // nobody hears of it.
            _events.Enqueue(() => Failed?.Invoke(e));
        }
        finally
        {
            _socket.Dispose();
        }
    }

    private async Task SendAll()
    {
        await foreach (byte[] message in _outgoing.Reader.ReadAllAsync(_stop.Token))
            await _socket.SendAsync(message, WebSocketMessageType.Binary, endOfMessage: true, _stop.Token);
    }

    private async Task ReceiveAll()
    {
        // A message may come in several parts: one of 40,000 bytes needs at least three reads of
        // up to 16,384 bytes, gathered until EndOfMessage.
        var buffer = new byte[16 * 1024];
        MemoryStream message = new MemoryStream();
        while (true)
        {
            ValueWebSocketReceiveResult part = await _socket.ReceiveAsync(buffer.AsMemory(), _stop.Token);
            if (part.MessageType == WebSocketMessageType.Close)
            {
                (int code, string reason) = ((int)(_socket.CloseStatus ?? 0), _socket.CloseStatusDescription ?? "");
                // Code and reason are read beforehand, because the action runs later, when the
                // socket may be disposed. A missing status gives 0.
                _events.Enqueue(() => Closed?.Invoke(code, reason));
                return;
            }
            message.Write(buffer, 0, part.Count);
            if (!part.EndOfMessage) continue;
            // Needs an array of its own, as the stream is emptied for the next message before the
            // event is delivered.
            byte[] whole = message.ToArray();
            message.SetLength(0);
            // Text messages are read to their end like the others, then dropped.
            if (part.MessageType == WebSocketMessageType.Binary) _events.Enqueue(() => Received?.Invoke(whole));
        }
    }
}
