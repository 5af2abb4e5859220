using System.Buffers;

namespace Dravo.Engine;

/// <summary>A copy of a list for a walk during which the list may change, on borrowed memory.</summary>
internal readonly ref struct Snapshot<T>
{
    private readonly T[] _items;
    private readonly int _count;

    private Snapshot(List<T> list)
    {
        _count = list.Count;
        _items = ArrayPool<T>.Shared.Rent(_count);
        list.CopyTo(_items);
    }

    public ReadOnlySpan<T> Items => _items.AsSpan(0, _count);

    public static Snapshot<T> Of(List<T> list) => new(list);

    public void Dispose() => ArrayPool<T>.Shared.Return(_items, clearArray: true);
}
