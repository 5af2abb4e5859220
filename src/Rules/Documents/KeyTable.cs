namespace Dravo.Rules;

/// <summary>
/// The names of a tree's members, in order. Trees that were read from one text and have the same names share one table;
/// a shared table never changes, so threads may read it side by side.
/// </summary>
internal sealed class KeyTable
{
    /// <summary>Up to here comparing name by name is faster than a hash.</summary>
    private const int LinearUpTo = 8;

    public static readonly KeyTable None = new([], 0, shared: true);

    private string[] _names;
    private int[]? _slots;
    private int _plain;
    private int _dotted;

    public KeyTable(string[] names, int count, bool shared)
    {
        _names = names;
        Count = count;
        IsShared = shared;
    }

    public int Count { get; private set; }
    public bool IsShared { get; }
    public string this[int i] => _names[i];
    public ReadOnlySpan<string> Names => _names.AsSpan(0, Count);

    /// <summary>No name needs an escape in text.</summary>
    public bool IsPlain
    {
        get
        {
            if (_plain == 0) _plain = Array.TrueForAll(_names, n => n is null || !JsonWriter.NeedsEscape(n)) ? 1 : 2;
            return _plain == 1;
        }
    }

    /// <summary>Some name holds a dot, as in change sets; it may have been taken away since.</summary>
    public bool HasDots
    {
        get
        {
            if (_dotted == 0) _dotted = Array.Exists(_names, static n => n is not null && n.Contains('.')) ? 1 : 2;
            return _dotted == 1;
        }
    }

    public int IndexOf(string key)
    {
        if (Count > LinearUpTo) return Lookup(key);
        string[] names = _names;
        for (int i = 0; i < Count; i++)
        {
            if (string.Equals(names[i], key)) return i;
        }
        return -1;
    }

    public int IndexOf(ReadOnlySpan<char> key)
    {
        if (Count > LinearUpTo) return Lookup(key);
        string[] names = _names;
        for (int i = 0; i < Count; i++)
        {
            if (key.SequenceEqual(names[i])) return i;
        }
        return -1;
    }

    public KeyTable Copy()
    {
        var names = new string[Math.Max(4, Count + Count / 2)];
        Names.CopyTo(names);
        return new KeyTable(names, Count, shared: false) { _dotted = _dotted };
    }

    /// <summary>The name must be new, and the table not shared.</summary>
    public void Add(string key)
    {
        if (Count == _names.Length) Array.Resize(ref _names, Math.Max(4, Count * 2));
        _names[Count++] = key;
        _plain = 0;
        if (_dotted == 2 && key.Contains('.')) _dotted = 1;
        if (_slots is null) return;
        if (Count * 2 > _slots.Length) _slots = null;
        else Enter(_slots, Count - 1);
    }

    public void RemoveAt(int i)
    {
        // Whoever takes away the oldest names one after the other needs no slots in between.
        if (i == 0) _slots = null;
        else if (_slots is not null) Leave(_slots, i);
        Count--;
        Array.Copy(_names, i + 1, _names, i, Count - i);
        _names[Count] = null!;
    }

    /// <summary>Keeps its room for the next names. The table must not be shared.</summary>
    public void Clear()
    {
        Array.Clear(_names, 0, Count);
        if (_slots is not null) Array.Clear(_slots);
        (Count, _plain, _dotted) = (0, 0, 0);
    }

    private int Lookup(ReadOnlySpan<char> key)
    {
        if (_slots is null && key.SequenceEqual(_names[0])) return 0;
        int[] slots = _slots ?? BuildSlots();
        for (int at = string.GetHashCode(key) & (slots.Length - 1); slots[at] != 0; at = (at + 1) & (slots.Length - 1))
        {
            if (key.SequenceEqual(_names[slots[at] - 1])) return slots[at] - 1;
        }
        return -1;
    }

    /// <summary>The slots are put in place only when whole, for readers on other threads.</summary>
    private int[] BuildSlots()
    {
        var slots = new int[System.Numerics.BitOperations.RoundUpToPowerOf2((uint)Count * 3)];
        for (int i = 0; i < Count; i++) Enter(slots, i);
        return _slots = slots;
    }

    private void Leave(int[] slots, int i)
    {
        int at = Array.IndexOf(slots, i + 1);
        slots[at] = 0;
        // Names that had found their own place taken may now stand nearer to it.
        for (at = (at + 1) & (slots.Length - 1); slots[at] != 0; at = (at + 1) & (slots.Length - 1))
        {
            int moved = slots[at];
            slots[at] = 0;
            Enter(slots, moved - 1);
        }
        foreach (ref int slot in slots.AsSpan())
        {
            if (slot > i + 1) slot--;
        }
    }

    private void Enter(int[] slots, int i)
    {
        int at = string.GetHashCode(_names[i].AsSpan()) & (slots.Length - 1);
        while (slots[at] != 0) at = (at + 1) & (slots.Length - 1);
        slots[at] = i + 1;
    }
}
