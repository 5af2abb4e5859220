using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Dravo.Server.Http;

/// <summary>The sockets over which roles in the world are told things. A role has one; a newer one takes its place.</summary>
internal sealed class Gateway : IDisposable
{
    private const int LargestMessage = 64 * 1024;
    private const int MessagesWaiting = 256;

    private readonly ConcurrentDictionary<string, Connection> _connections = new();
    private volatile bool _isEnded;

    /// <summary>All roles that hear what is pushed.</summary>
    public ICollection<string> Connected => _connections.Keys;

    public bool IsConnected(string uid) => _connections.ContainsKey(uid);

    /// <summary>Sends a notification with parameters as JSON text; a role without a socket misses it and asks again when it is back.</summary>
    public void Push(string role, string method, string parameters)
    {
        if (_connections.TryGetValue(role, out Connection? connection))
            connection.Send($"{{\"method\":\"{method}\",\"params\":{parameters}}}");
    }

    /// <summary>Ends the socket of a role, because its session was taken over or is gone.</summary>
    public void Close(string role)
    {
        if (_connections.TryRemove(role, out Connection? connection)) connection.Close();
    }

    /// <summary>Accepts a socket and serves it until either side closes it.</summary>
    public async Task Serve(string role, Func<Task<WebSocket>> accept, CancellationToken ending)
    {
        using Connection connection = new Connection(ending);
        Close(role);
        // Known before the client hears that the socket is open: what it asks for then already finds its way.
        _connections[role] = connection;
        if (_isEnded) connection.Close();
        try
        {
            using WebSocket socket = await accept();
            connection.Socket = socket;
            Task received = connection.Receive();
            await Task.WhenAny(connection.SendWaiting(), received);
            // A socket torn down before the other side has said goodbye loses the last messages on their way.
            await Task.WhenAny(received, Task.Delay(TimeSpan.FromSeconds(1), ending));
        }
        finally
        {
            _connections.TryRemove(KeyValuePair.Create(role, connection));
        }
    }

    /// <summary>Says goodbye to everybody, also to whoever comes back now.</summary>
    public void Dispose()
    {
        _isEnded = true;
        foreach (string role in _connections.Keys) Close(role);
    }

    private sealed class Connection(CancellationToken ending) : IDisposable
    {
        private readonly CancellationTokenSource _closing = CancellationTokenSource.CreateLinkedTokenSource(ending);

        // A client that no longer reads must not fill the memory: the oldest message gives way.
        private readonly Channel<string> _waiting = Channel.CreateBounded<string>(
            new BoundedChannelOptions(MessagesWaiting) { FullMode = BoundedChannelFullMode.DropOldest });

        public WebSocket Socket { get; set; } = null!;

        public void Send(string text) => _waiting.Writer.TryWrite(text);

        public void Close() => _waiting.Writer.TryComplete();

        public async Task SendWaiting()
        {
            try
            {
                await foreach (string text in _waiting.Reader.ReadAllAsync(_closing.Token))
                    await Socket.SendAsync(Encoding.UTF8.GetBytes(text).AsMemory(), WebSocketMessageType.Binary, true, _closing.Token);
                await Socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, "", _closing.Token);
            }
            catch (Exception gone) when (gone is OperationCanceledException or WebSocketException)
            {
            }
        }

        public async Task Receive()
        {
            byte[] buffer = new byte[LargestMessage];
            try
            {
                while (await ReceiveMessage(buffer) is { } length) Answer(buffer.AsSpan(0, length));
            }
            catch (Exception gone) when (gone is OperationCanceledException or WebSocketException)
            {
            }
        }

        public void Dispose()
        {
            _closing.Cancel();
            _closing.Dispose();
        }

        private async Task<int?> ReceiveMessage(byte[] buffer)
        {
            int length = 0;
            while (length < buffer.Length)
            {
                ValueWebSocketReceiveResult part = await Socket.ReceiveAsync(buffer.AsMemory(length), _closing.Token);
                if (part.MessageType == WebSocketMessageType.Close) return null;
                length += part.Count;
                if (part.EndOfMessage) return length;
            }
            return null;
        }

        // "PUB service", a line feed and the call as JSON. No service takes calls yet, and the caller is told so.
        private void Answer(ReadOnlySpan<byte> message)
        {
            JsonTree? call = JsonTree.Parse(Encoding.UTF8.GetString(message[(message.IndexOf((byte)'\n') + 1)..]));
            if (call is null || call.GetString("id").Length == 0) return;
            Send(Trees.Of(("id", call.GetString("id")), ("error", Trees.Of(("code", -32601), ("message", "unknown method")))).ToString());
        }
    }
}
