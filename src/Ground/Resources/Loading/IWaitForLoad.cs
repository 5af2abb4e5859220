namespace Dravo.Client;

/// <summary>
/// Base of everything that loads over several frames. The resource manager runs it; whoever made it waits and reads
/// the result.
/// </summary>
public abstract class IWaitForLoad : IAsyncOperation, IEnumerable
{
    public enum STATE { UNLOADED = 0, LOADING = 1, LOADED = 2, ERROR = 3 }

    protected STATE m_state;
    protected string m_error = "ok";

    public STATE state => m_state;

    public string error => m_error;

    public bool isLoadOver => m_state is STATE.LOADED or STATE.ERROR;

    bool IAsyncOperation.IsDone => isLoadOver;

    public virtual float progress => isLoadOver ? 1 : 0;

    public virtual string loading_desc => m_state == STATE.ERROR ? m_error : m_state.ToString();

    /// <summary>Waits for the end; any number of waiters may run it.</summary>
    public virtual IEnumerator GetEnumerator()
    {
        while (!isLoadOver) yield return null;
    }

    /// <summary>The work itself. Its first step sets <see cref="STATE.LOADING"/>.</summary>
    public virtual IEnumerator StartLoad()
    {
        yield return 0;
    }

    public void SetCancelled() => m_state = STATE.ERROR;

    /// <summary>The progress of a job that is mostly a download; 0 when it failed.</summary>
    private protected float ProgressOf(Download? download) => m_state switch
    {
        STATE.LOADING => download?.Progress ?? 0,
        STATE.LOADED => 1,
        _ => 0,
    };

    internal void Fail(string error)
    {
        m_error = error;
        m_state = STATE.ERROR;
    }
}
