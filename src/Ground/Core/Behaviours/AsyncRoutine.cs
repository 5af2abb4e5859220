namespace Dravo.Client;

/// <summary>
/// Runs a routine for its result: the first value of type T that it yields ends it.
/// Start it, wait for <see cref="routineHandle"/> unless it is over at once, then read <see cref="Value"/>.
/// </summary>
public sealed class AsyncRoutine<T> where T : class
{
    public T? returnVal;
    public Exception? e;
    public Routine? routineHandle;
    private bool m_isOver;
    private object? m_cur;

    public T? Value => e is null ? returnVal : null;

    public string? Error => e?.Message;

    public bool isOver => m_isOver || routineHandle is { IsDone: true };

    /// <summary>Forgets the result; the routine itself goes on.</summary>
    public void Dispose()
    {
        routineHandle = null;
        returnVal = null;
    }

    public IEnumerator InternalRoutine(IEnumerator steps)
    {
        try
        {
            while (Advance(steps) && m_cur is not T) yield return m_cur;
            returnVal = m_cur as T;
        }
        finally
        {
            m_isOver = true;
            (steps as IDisposable)?.Dispose();
        }
    }

    private bool Advance(IEnumerator steps)
    {
        try
        {
            if (!steps.MoveNext()) return false;
            m_cur = steps.Current;
            return true;
        }
        catch (Exception error)
        {
            e = error;
            Log.Exception(error);
            return false;
        }
    }
}
