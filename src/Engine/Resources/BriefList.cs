namespace Dravo.Engine;

/// <summary>A list that grows in <see cref="BriefMemory"/>, for what is large only while something is built.</summary>
public sealed class BriefList<T> : IDisposable where T : unmanaged
{
    private BriefMemory _memory = BriefMemory.For<T>(16);

    public int Count { get; private set; }

    public ReadOnlySpan<T> Items => _memory.As<T>()[..Count];

    public void Add(in T item)
    {
        Span<T> room = _memory.As<T>();
        if (Count == room.Length)
        {
            using BriefMemory full = _memory;
            _memory = BriefMemory.For<T>(2 * Count);
            room.CopyTo(_memory.As<T>());
            room = _memory.As<T>();
        }
        room[Count++] = item;
    }

    public void RemoveLast() => Count--;

    public void Dispose() => _memory.Dispose();
}
