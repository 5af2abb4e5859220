namespace Dravo.Rules;

/// <summary>
/// What one thread's reader keeps from text to text: room for values, texts it has seen, and the order in which keys
/// followed each other. Most objects repeat the keys of an earlier one, which then costs one comparison a key.
/// </summary>
internal sealed class ReaderMemory
{
    private const int MostShapes = 5000;
    private const int LongestKeptText = 32;
    private const int LongestKeptKey = 100;

    [ThreadStatic] private static ReaderMemory? s_own;

    private readonly string?[] _texts = new string?[4096];
    private readonly Shape?[] _firstKeys = new Shape?[256];
    private int _shapes;

    public JsonValue[] Stack = new JsonValue[256];
    public char[] Unescaped = new char[2000];

    public static ReaderMemory Own => s_own ??= new ReaderMemory();

    /// <summary>Called when a text has been read: lets go of its values, and of shapes that have become too many.</summary>
    public void Release(int used)
    {
        if (used > 4096) Stack = new JsonValue[256];
        else Array.Clear(Stack, 0, used);
        if (Unescaped.Length > 100_000) Unescaped = new char[2000];
        if (_shapes < MostShapes) return;
        _shapes = 0;
        Array.Clear(_firstKeys);
    }

    /// <summary>The shape with one more key that it hasn't met yet. None when the object, or the key, grows too long for a shared shape to pay.</summary>
    public Shape? Extend(Shape shape, ReadOnlySpan<char> key)
    {
        if (shape.Length == Shape.Longest || key.Length > LongestKeptKey) return null;
        if (shape.Length > 0)
        {
            _shapes++;
            return shape.Add(TextOf(key));
        }
        ref Shape? first = ref _firstKeys[Hash(key) & 255];
        if (first is not null && key.SequenceEqual(first.Key)) return first;
        _shapes++;
        return first = new Shape(TextOf(key), shape);
    }

    /// <summary>The same text gives the same string as long as no other has taken its place.</summary>
    public string TextOf(ReadOnlySpan<char> chars)
    {
        if (chars.Length > LongestKeptText) return chars.ToString();
        if (chars.IsEmpty) return "";
        ref string? kept = ref _texts[Hash(chars) & 4095];
        if (kept is not null && chars.SequenceEqual(kept)) return kept;
        return kept = chars.ToString();
    }

    private static uint Hash(ReadOnlySpan<char> chars)
    {
        uint hash = (uint)chars.Length;
        foreach (char c in chars) hash = hash * 31 + c;
        return hash ^ (hash >> 12);
    }
}

/// <summary>A sequence of keys as read in objects so far; its children are the keys that came next.</summary>
internal sealed class Shape(string key, Shape? parent)
{
    public const int Longest = 64;

    private const int MostChildren = 8;

    /// <summary>No keys yet; where every object starts.</summary>
    public static readonly Shape Empty = new("", null);

    private Shape[] _next = [];
    private int _oldest;
    private KeyTable? _keys = parent is null ? KeyTable.None : null;

    public string Key { get; } = key;

    public int Length { get; } = parent is null ? 0 : parent.Length + 1;

    /// <summary>The child taken last time, most likely the next one too.</summary>
    public Shape? Likely { get; private set; }

    public KeyTable Keys => _keys ??= new KeyTable(Names(), Length, shared: true);

    private Shape? Parent => parent;

    public Shape? Find(ReadOnlySpan<char> key)
    {
        foreach (Shape next in _next)
        {
            if (key.SequenceEqual(next.Key)) return Likely = next;
        }
        return null;
    }

    /// <summary>Where keys are ever new ones, like ids, the oldest makes room.</summary>
    public Shape Add(string key)
    {
        Shape next = new Shape(key, this);
        if (_next.Length < MostChildren) _next = [.. _next, next];
        else _next[_oldest++ % MostChildren] = next;
        return Likely = next;
    }

    public int IndexOf(ReadOnlySpan<char> key)
    {
        for (Shape shape = this; shape.Length > 0; shape = shape.Parent!)
        {
            if (key.SequenceEqual(shape.Key)) return shape.Length - 1;
        }
        return -1;
    }

    private string[] Names()
    {
        var names = new string[Length];
        for (Shape shape = this; shape.Length > 0; shape = shape.Parent!) names[shape.Length - 1] = shape.Key;
        return names;
    }
}
