namespace Dravo.Client;

/// <summary>Messages that take their time. There are none, since all questions go one road.</summary>
public sealed class AsyncMsgController : XActorBehaviour
{
    public List<JsonTree> m_asyncMsgs { get; } = [];

    public DateTime m_updateTime { get; private set; } = DateTime.MinValue;
}
