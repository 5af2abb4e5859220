namespace Dravo.Rules;

/// <summary>
/// What one thread's reader keeps from text to text: room for values, texts it has seen, and the order in which keys
/// followed each other. Most objects repeat the keys of an earlier one, which then costs one comparison a key.
/// </summary>
internal sealed class ReaderMemory
{
    private const int MostShapes = 20_000;
    private const int LongestKeptText = 32;

    [ThreadStatic] private static ReaderMemory? s_own;

    private readonly string?[] _texts = new string?[4096];
    private int _shapes;

    public JsonValue[] Stack = new JsonValue[256];
    public char[] Unescaped = new char[2000];

    public Shape Root { get; private set; } = new("", null);

    public static ReaderMemory Own => s_own ??= new ReaderMemory();

    /// <summary>Called when a text has been read: lets go of its values, and of shapes that have become too many.</summary>
    public void Release(int used)
    {
        if (used > 4096) Stack = new JsonValue[256];
        else Array.Clear(Stack, 0, used);
        if (Unescaped.Length > 100_000) Unescaped = new char[2000];
        if (_shapes < MostShapes) return;
        _shapes = 0;
        Root = new Shape("", null);
    }

    public Shape? Extend(Shape shape, string key)
    {
        Shape? next = shape.Add(key);
        if (next is not null) _shapes++;
        return next;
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
    private const int MostChildren = 8;
    private const int Longest = 64;

    private readonly int _length = parent is null ? 0 : parent._length + 1;
    private Shape[] _next = [];
    private KeyTable? _keys;

    public string Key { get; } = key;

    /// <summary>The child taken last time, most likely the next one too.</summary>
    public Shape? Likely { get; private set; }

    public int Length => _length;

    public KeyTable Keys => _keys ??= new KeyTable(Names(), _length, shared: true);

    public Shape? Find(ReadOnlySpan<char> key)
    {
        foreach (Shape next in _next)
        {
            if (key.SequenceEqual(next.Key)) return Likely = next;
        }
        return null;
    }

    /// <summary>None when objects differ too much here for a shared shape to pay.</summary>
    public Shape? Add(string key)
    {
        if (_next.Length == MostChildren || _length == Longest) return null;
        Array.Resize(ref _next, _next.Length + 1);
        return Likely = _next[^1] = new Shape(key, this);
    }

    public int IndexOf(ReadOnlySpan<char> key)
    {
        for (Shape shape = this; shape._length > 0; shape = shape.Parent!)
        {
            if (key.SequenceEqual(shape.Key)) return shape._length - 1;
        }
        return -1;
    }

    private Shape? Parent => parent;

    private string[] Names()
    {
        var names = new string[_length];
        for (Shape shape = this; shape._length > 0; shape = shape.Parent!) names[shape._length - 1] = shape.Key;
        return names;
    }
}
