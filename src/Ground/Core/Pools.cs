namespace Dravo.Client;

/// <summary>Clears itself to be used again.</summary>
public interface IResetable
{
    void Reset();
}

/// <summary>Keeps short-lived records for reuse, last in, first out. Whoever returns one must not touch it again.</summary>
public sealed class SimplePool<T>(Action<T>? initAction = null) where T : IResetable, new()
{
    private readonly Stack<T> m_cache = new();

    public T Allocate()
    {
        if (!m_cache.TryPop(out T? obj)) obj = new T();
        initAction?.Invoke(obj);
        return obj;
    }

    public void Free(T obj)
    {
        obj.Reset();
        m_cache.Push(obj);
    }
}

/// <summary>A pool of things that don't know how to reset themselves: the action runs on handing out and on return.</summary>
public sealed class SimplePool2<T>(Action<T>? resetAction = null) where T : new()
{
    private readonly Stack<T> m_cache = new();

    public T Allocate()
    {
        if (!m_cache.TryPop(out T? obj)) obj = new T();
        resetAction?.Invoke(obj);
        return obj;
    }

    public void Free(T obj)
    {
        resetAction?.Invoke(obj);
        m_cache.Push(obj);
    }
}
