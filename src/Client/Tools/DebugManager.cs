namespace Dravo.Client;

/// <summary>Facts about the machine and the running game.</summary>
public sealed class DebugManager : XSmartBehaviour
{
    public static MsgStat socket_rcv { get; } = new();

    public static MsgStat socket_send { get; } = new();

    public static MsgStat http_rcv { get; } = new();

    public static MsgStat http_send { get; } = new();

    public static string GetHostInfo() => HostInfo.Describe();

    public static void AddMsgStat(bool http, bool send, int len) =>
        (http ? send ? http_send : http_rcv : send ? socket_send : socket_rcv).AddMsg(len);
}
