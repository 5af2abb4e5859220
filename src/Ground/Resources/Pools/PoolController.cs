namespace Dravo.Client;

/// <summary>What a pooled object knows of its pool.</summary>
public sealed class PoolController : Component
{
    public enum STATE { FREE = 0, IN_USE = 1, TO_DESTROY = 2 }

    private STATE m_state;
    private string m_type = "";
    private IFreeList? m_free_list;
    private DelayedCall? m_delayedFree;

    public STATE state => m_state;

    public string type => m_type;

    public IFreeList? Pool => m_free_list;

    public void Init(string type, IFreeList list)
    {
        m_type = type;
        m_free_list = list;
        m_state = STATE.IN_USE;
    }

    public void Reuse()
    {
        CancelDelayedFree();
        m_state = STATE.IN_USE;
    }

    /// <summary>Parks the object; one that is parked already stays where it is.</summary>
    public void Free()
    {
        CancelDelayedFree();
        if (m_state == STATE.FREE) return;
        m_state = STATE.FREE;
        m_free_list?.Free(Object);
    }

    /// <summary>Parks it after some game time; until then it stays in use.</summary>
    public void DelayFree(float delay)
    {
        CancelDelayedFree();
        m_delayedFree = CallLater(delay, Free);
    }

    private void CancelDelayedFree()
    {
        m_delayedFree?.Cancel();
        m_delayedFree = null;
    }
}
