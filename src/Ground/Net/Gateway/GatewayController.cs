namespace Dravo.Client;

/// <summary>The player's line to the gateway: what the server pushes becomes an event on the player's bus.</summary>
[ActorComponent(4)]
public sealed class GatewayController : XActorBehaviour, IJsonRpcHandler
{
    private JsonRpcMgr? m_rpcMgr;

    /// <summary>Entering the world waits for this, so it must not wait for a gateway that there isn't.</summary>
    public override bool isStarted => base.isStarted && m_rpcMgr is not null && (m_rpcMgr.IsConnOpen() || !m_rpcMgr.hasGateway);

    public override void OnStart()
    {
        base.OnStart();
        m_rpcMgr = Object.CheckAddComponent<JsonRpcMgr>();
        m_rpcMgr.Startup(Object.GetPropController()!.GetString("uid"), this);
    }

    public bool Call(string service, string method, JsonTree ps, XUIEventCallback cb)
    {
        if (m_rpcMgr is not null && m_rpcMgr.Call(service, method, ps, cb)) return true;
        UIMgr.instance.ShowMessage("s_network_exception_try_again");
        return false;
    }

    public void OnNotify(string method, JsonTree? ps) =>
        Object.GetEventController()?.FireEvent(method, ps ?? JsonTree.Empty);

    public void SetNotityListener(string method, XUIEventCallback cb) =>
        Object.GetEventController()?.SetEventListener(method, cb.Owner, e => cb.Callback(e.ps), once: false);

    protected override void OnDestroyed() => m_rpcMgr?.Close();
}

public static partial class GroundComponentEx
{
    public static GatewayController? GetGatewayController(this SceneObject o) => o.GetComponent<GatewayController>();
}
