/*
 * Matches answers from the gateway to the calls that asked, and passes messages without an id to
 * the handler as notifications. Startup picks an address and opens the GatewayClient, which
 * reports back through IGatewaySink; Call works only between onConnOpen and the next loss or
 * Close. Incoming bytes go from onMessage into a queue, are parsed on a worker thread and handled
 * on the main thread. SmartUpdate sweeps out calls past their deadline.
 */
using System.Collections.Concurrent;
using System.Diagnostics;

namespace Dravo.Client;

public interface IJsonRpcHandler
{
    void OnNotify(string method, JsonTree? ps);
}

/// <summary>Calls and notifications over the gateway. It opens a lost connection again after some seconds.</summary>
public sealed class JsonRpcMgr : XSmartBehaviour, IGatewaySink
{
    private enum STATE { NOT_READY = 0, READY = 1 }

    private readonly record struct MessageTracker(string id, string service, DateTime deadline, XUIEventCallback cb);

    private static readonly TimeSpan s_answerTime = TimeSpan.FromSeconds(30);

    private readonly GatewayClient m_client = new();
    private readonly Dictionary<string, MessageTracker> m_pending = [];
    private readonly ConcurrentQueue<byte[]> m_incoming = new();
    private STATE m_state;
    private string m_client_id = "";
    private IJsonRpcHandler? m_handler;
    /// <summary>
    /// True from a loss until the delayed reopening starts, so that further losses meanwhile don't
    /// plan a second one.
    /// </summary>
    private bool m_waiting_conn;

    /// <summary>There is a gateway to connect to.</summary>
    public bool hasGateway { get; private set; } = true;

    public bool IsConnOpen() => m_state == STATE.READY;

    public override void OnStart()
    {
        m_waitInterval = 1;
        StartSmartUpdate();
    }

    public void Startup(string client_id, IJsonRpcHandler handler)
    {
        m_handler = handler;
        m_client_id = client_id;
        m_state = STATE.NOT_READY;
        List<string> urls = ResourceManager.serverConfig.GetStringList("gateway.urls");
        hasGateway = urls.Count > 0;
        if (!hasGateway)
        {
            Log.Info("the server configuration names no gateway: no pushed messages");
            // The state stays NOT_READY, so each Call returns false; GatewayController reads
            // hasGateway and counts as started all the same.
            return;
        }
        // Chosen once for each Startup: reopening a lost connection goes through m_client alone
        // and keeps this address.
        m_client.Init(urls[GlobalManager.GetRandomRangeInt(0, urls.Count - 1)]);
        m_client.Startup(client_id, this);
    }

    /// <returns>False while there is no connection.</returns>
    public bool Call(string service, string method, JsonTree ps, XUIEventCallback cb)
    {
        if (m_state != STATE.READY) return false;
        string id = LocalUIDGenerator.NextUID();
        JsonTree message = new JsonTree();
        message.SetString("id", id);
        message.SetSubJsonTree("params", ps);
        message.SetString("method", method);
        // Entered before sending, so the answer finds its call by id. A call without an answer is
        // dropped after 30 seconds, and its cb never runs.
        m_pending[id] = new MessageTracker(id, service, World.Current.Clock.UtcNow + s_answerTime, cb);
        m_client.SendMsg(service, message.ToUtf8());
        return true;
    }

    public void Close()
    {
        m_state = STATE.NOT_READY;
        m_pending.Clear();
        m_client.Close();
    }

    public void onConnOpen() => m_state = STATE.READY;

    /// <summary>
    /// Calls already sent stay in m_pending until their deadline; only Close clears them at once.
    /// </summary>
    public void onConnClose()
    {
        if (m_waiting_conn)
        {
            Log.Info("waiting to connect,skip");
            return;
        }
        m_waiting_conn = true;
        m_state = STATE.NOT_READY;
        DelayCall(GlobalManager.GetRandomRange(5, 10), _ =>
        {
            // Must be reset before the attempt: if that fails too, onConnClose has to plan the
            // next one rather than skip it.
            m_waiting_conn = false;
            m_client.Startup(m_client_id, this);
        });
    }

    public void onMessage(byte[] body)
    {
        m_incoming.Enqueue(body);
        // One job for each body. A job takes whichever is foremost in the queue, not necessarily
        // the one it was started for.
        ThreadManager.RunAsync(__parse_json_on_worker_thread, m_incoming);
    }

    /// <summary>Calls that were never answered are forgotten.</summary>
    public override void SmartUpdate()
    {
        if (m_pending.Count == 0) return;
        DateTime now = World.Current.Clock.UtcNow;
        // Removing entries inside the loop is allowed: Dictionary.Remove doesn't invalidate a
        // running enumeration in current .NET.
        foreach ((string id, MessageTracker call) in m_pending)
            if (call.deadline < now) m_pending.Remove(id);
    }

    /// <summary>One message at a time, from its bytes to the main thread's queue: so a short one never overtakes a long one.</summary>
    private void __parse_json_on_worker_thread(object? data)
    {
        ConcurrentQueue<byte[]> incoming = (ConcurrentQueue<byte[]>)data!;
        lock (incoming)
            if (incoming.TryDequeue(out byte[]? body)) Parse(body);
    }

    private void Parse(byte[] body)
    {
        const int slow = 2;
        long start = Stopwatch.GetTimestamp();
        JsonTree? message = JsonTree.Parse(body);
        double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        if (milliseconds > slow) Log.Info($" parseJsonTree use time {milliseconds} ms ");
        // m_pending has no lock, so the answer is matched on the main thread and not here. What
        // parses to null is dropped.
        if (message is not null) ThreadManager.RunOnMainThread(__handle_msg_on_main_thread, message);
    }

    private void __handle_msg_on_main_thread(object? data)
    {
        if (!this.IsAlive()) return; // it was meant for a player who has left
        JsonTree message = (JsonTree)data!;
        string id = message.GetString("id");
        // Removing the entry lets a cb run once at most; an answer whose id is unknown or expired
        // is ignored. Without a "result" the cb gets an empty tree.
        if (id.Length == 0) __on_notify(message);
        else if (m_pending.Remove(id, out MessageTracker call)) call.cb.Callback(message.GetSubJsonTree("result") ?? new JsonTree());
    }

    private void __on_notify(JsonTree msg)
    {
        (string method, JsonTree? ps) = (msg.GetString("method"), msg.GetSubJsonTree("params"));
        Log.Info(method); // what friends write to each other is no business of a log
        if (GlobalManager.main_actor.IsAlive()) m_handler?.OnNotify(method, ps);
    }
}
