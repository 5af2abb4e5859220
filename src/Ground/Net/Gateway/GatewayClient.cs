using System.Text;
using Dravo.Engine.Net;

namespace Dravo.Client;

/// <summary>Who gets the messages and the fate of a gateway connection.</summary>
public interface IGatewaySink
{
    void onMessage(byte[] body);

    void onConnOpen();

    void onConnClose();
}

/// <summary>The socket over which the server pushes messages. Whether a lost connection is opened again is its owner's business.</summary>
public sealed class GatewayClient
{
    public enum STATE { IDLE = 0, OPENING = 1, OPEN = 2 }

    private readonly MemoryStream m_ms = new();
    private IGatewaySink? m_handler;
    private WebSocketClient? m_ws;
    private string m_url = "";
    private string m_client_id = "";

    public STATE m_state { get; private set; }

    public void Init(string url)
    {
        m_state = STATE.IDLE;
        m_url = url;
    }

    public void Startup(string client_id, IGatewaySink handler)
    {
        m_handler = handler;
        m_client_id = client_id;
        Close();
        m_state = STATE.OPENING;
        Log.Info($"opening {m_url}");
        m_ws = new WebSocketClient(m_url);
        m_ws.SetHeader("Client-Id", client_id);
        // The client id is known to other players; only the session proves who we are.
        m_ws.SetHeader("Session-Id", GlobalManager.instance.globalProperties.GetString("session_id"));
        m_ws.Opened += OnOpen;
        m_ws.Received += body => m_handler?.onMessage(body);
        m_ws.Closed += (code, reason) => OnLost($"------WebSocket closed! Code: {code} Message: {reason}\n");
        m_ws.Failed += e => OnLost($"------WebSocket on_error! Code: Message: {e?.Message ?? "timeout"},state:{m_state}\n");
        m_ws.Open();
    }

    /// <summary>One frame: a line with the service's name, then the message.</summary>
    public void SendMsg(string service, byte[] body)
    {
        m_ms.SetLength(0);
        m_ms.Write(Encoding.UTF8.GetBytes($"PUB {service}\n"));
        m_ms.Write(body);
        m_ws?.Send(m_ms.GetBuffer().AsSpan(0, (int)m_ms.Length));
    }

    /// <summary>The owner hears nothing of it.</summary>
    public void Close()
    {
        m_ws?.Close();
        m_ws = null;
        m_state = STATE.IDLE;
    }

    private void OnOpen()
    {
        m_handler?.onConnOpen();
        m_state = STATE.OPEN;
        Log.Info($"ws open {m_client_id}");
        GlobalManager.main_actor?.GetEventController()?.FireEvent("GATEWAY_OPEN", JsonTree.Empty);
    }

    private void OnLost(string text)
    {
        Log.Info(text);
        Close();
        m_handler?.onConnClose();
    }
}
