/*
 * Reads JSON, and some looser texts, by recursive descent. TryValue looks at the next character
 * and hands over to the method for that kind, which moves _at past what it read; objects and
 * arrays call TryValue again for what they hold. Their values gather on the stack in _memory,
 * above those of the objects around them. Shapes let objects with the same keys in the same order
 * share one key table. When TryValue fails the whole read ends, so _at, _top and _depth needn't be
 * set back.
 */
using System.Buffers;
using System.Runtime.InteropServices;

namespace Dravo.Rules;

/// <summary>
/// Reads one value from a text in one pass. Values of open objects and arrays lie on one stack and are copied out at
/// their exact size when they close.
/// </summary>
/// <param name="mostValues">A text with more of them is refused: they take many times the room of their text.</param>
internal ref partial struct JsonReader(ReadOnlySpan<char> text, int mostValues = int.MaxValue)
{
    private static readonly SearchValues<char> s_numerals = SearchValues.Create("0123456789+-.eE");
    private static readonly double[] s_tens = [1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15, 1e16];

    private readonly ReadOnlySpan<char> _text = text;
    private readonly ReaderMemory _memory = ReaderMemory.Own;
    private int _at;
    /// <summary>
    /// First free place on the stack. Each open object or array keeps its own start in a local
    /// variable.
    /// </summary>
    private int _top;
    private int _highest;
    private int _depth;
    /// <summary>
    /// Each value takes one, objects and arrays too, keys none: with 3 allowed, [1,2] is read and
    /// [1,2,3] refused.
    /// </summary>
    private int _left = mostValues;

    /// <summary>
    /// Stops behind the first value; what follows it in the text isn't looked at.
    /// </summary>
    public bool TryRead(out JsonValue value)
    {
        try
        {
            return TryValue(out value);
        }
        finally
        {
            // A failed read leaves values that no Pop has counted in _highest, so _top has to be
            // asked as well.
            _memory.Release(Math.Max(_highest, _top));
        }
    }

    private bool TryValue(out JsonValue value)
    {
        value = default;
        if (--_left < 0) return false;
        switch (Peek())
        {
            case '"':
                if (!TryText(out ReadOnlySpan<char> chars, out _)) return false;
                value = JsonValue.OfReference(_memory.TextOf(chars));
                return true;
            case '{': return TryObject(out value);
            case '[': return TryArray(out value);
            case '-' or (>= '0' and <= '9'): return TryNumber(out value);
            case 't':
                value = JsonValue.Of(true);
                return TryWord("true");
            case 'f':
                value = JsonValue.Of(false);
                return TryWord("false");
            case 'n': return TryWord("null");
            default: return false;
        }
    }

    /// <summary>The next character after blanks, 0 at the end.</summary>
    private char Peek()
    {
        while (_at < _text.Length)
        {
            char c = _text[_at];
            if (c > ' ' || c is not (' ' or '\n' or '\r' or '\t' or '\b' or '\f')) return c;
            _at++;
        }
        // No value, key or closing bracket matches 0, so an unclosed object or array fails instead
        // of looping.
        return '\0';
    }

    /// <summary>
    /// Commas are skipped wherever a member or element may begin, so they aren't required: [,1,,2,]
    /// and [1 2] both hold 1 and 2.
    /// </summary>
    private char PeekPastCommas()
    {
        char c = Peek();
        while (c == ',')
        {
            _at++;
            c = Peek();
        }
        return c;
    }

    private bool TryWord(string word)
    {
        if (!_text[_at..].StartsWith(word)) return false;
        _at += word.Length;
        return true;
    }

    private void Push(in JsonValue value)
    {
        if (_top == _memory.Stack.Length) Array.Resize(ref _memory.Stack, _top * 2);
        _memory.Stack[_top++] = value;
    }

    /// <summary>
    /// The span lies on the stack itself, so callers must copy it before the next Push overwrites
    /// it.
    /// </summary>
    private ReadOnlySpan<JsonValue> Pop(int from)
    {
        _highest = Math.Max(_highest, _top);
        ReadOnlySpan<JsonValue> values = _memory.Stack.AsSpan(from, _top - from);
        _top = from;
        return values;
    }

    private bool TryObject(out JsonValue value)
    {
        value = default;
        if (++_depth > JsonText.MaxDepth) return false;
        _at++;
        int from = _top;
        Shape shape = Shape.Empty;
        KeyTable? own = null;
        for (char c = PeekPastCommas(); c != '}'; c = PeekPastCommas())
        {
            int slot;
            // Tries first the key that shape.Likely expects, by comparing raw text. Once the
            // object has a key table of its own, shapes no longer tell its slots.
            if (own is null && c == '"' && shape.Likely is { } likely && TryLikelyKey(likely.Key))
            {
                shape = likely;
                slot = shape.Length - 1;
            }
            else if (!StartsToken(c) || !TryKey(ref shape, ref own, out slot)) return false;

            if (Peek() != ':') return false;
            _at++;
            if (!TryValue(out JsonValue member)) return false;
            // A new key gets the slot at the top; a repeated one overwrites its earlier value:
            // {"a":1,"b":2,"a":3} gives a = 3 in slot 0 and b = 2.
            if (from + slot == _top) Push(member);
            else _memory.Stack[from + slot] = member;
        }
        _at++;
        _depth--;
        value = JsonValue.OfReference(new JsonTree(own ?? shape.Keys, Pop(from).ToArray()));
        return true;
    }

    private bool TryLikelyKey(string key)
    {
        ReadOnlySpan<char> rest = _text[(_at + 1)..];
        // The closing mark is checked too, so that name2 isn't taken for name. On a mismatch _at
        // stays, and TryKey reads the same key anew.
        if (rest.Length <= key.Length || rest[key.Length] != '"' || !rest.StartsWith(key)) return false;
        _at += key.Length + 2;
        return true;
    }

    /// <summary>Whether a key may begin here. Any token does as the opening quotation mark; old texts rely on it.</summary>
    private readonly bool StartsToken(char c) =>
        c is '"' or '{' or '[' or ']' or ':' or '-' or (>= '0' and <= '9')
        || (c == 't' && _text[_at..].StartsWith("true"))
        || (c == 'f' && _text[_at..].StartsWith("false"))
        || (c == 'n' && _text[_at..].StartsWith("null"));

    /// <summary>Finds the member a key stands for: a repeated key keeps its first place.</summary>
    private bool TryKey(ref Shape shape, ref KeyTable? own, out int slot)
    {
        slot = 0;
        if (!TryText(out ReadOnlySpan<char> key, out bool escaped)) return false;
        if (own is null)
        {
            if (!escaped && shape.Find(key) is { } known) return TakeSlot(ref shape, known, out slot);
            slot = shape.IndexOf(key);
            if (slot >= 0) return true;
            // A key with escapes can't be compared with raw text later on.
            if (!escaped && _memory.Extend(shape, key) is { } longer) return TakeSlot(ref shape, longer, out slot);
            // Shape tables are shared, so an object that can't go on with one copies it and adds
            // its further keys to the copy.
            own = shape.Keys.Copy();
        }
        slot = own.IndexOf(key);
        if (slot >= 0) return true;
        slot = own.Count;
        own.Add(_memory.TextOf(key));
        return true;
    }

    private static bool TakeSlot(ref Shape shape, Shape next, out int slot)
    {
        shape = next;
        slot = next.Length - 1;
        return true;
    }

    private bool TryNumber(out JsonValue value)
    {
        ReadOnlySpan<char> rest = _text[_at..];
        int at = rest[0] == '-' ? 1 : 0;
        int first = at;
        long digits = ReadDigits(rest, ref at, 0);
        int point = at;
        if (at < rest.Length && rest[at] == '.')
        {
            at++;
            digits = ReadDigits(rest, ref at, digits);
        }
        // 15 digits fit a double exactly, and so does the power of ten: one division rounds as it should.
        bool isPlain = point > first && at - first <= 16 && (at == rest.Length || !IsNumeral(rest[at]));
        // Exponents, a missing digit before the point and anything over 16 characters go the slow
        // way, which starts again from rest since _at hasn't moved.
        if (!isPlain) return TryOtherNumber(rest, out value);
        _at += at;
        if (first > 0) digits = -digits;
        // 12.34 gives the digits 1234 and two decimals, hence 1234 / 100. A long has no negative
        // zero, so -0.0 is put in by hand, while -0 becomes the whole number 0.
        value = at == point ? JsonValue.Of(digits) : JsonValue.Of(first > 0 && digits == 0 ? -0.0 : digits / s_tens[at - point - 1]);
        return true;
    }

    private static long ReadDigits(ReadOnlySpan<char> text, ref int at, long digits)
    {
        int i = at;
        for (; i < text.Length; i++)
        {
            uint digit = (uint)(text[i] - '0');
            if (digit > 9) break;
            digits = digits * 10 + digit;
        }
        at = i;
        return digits;
    }

    private bool TryOtherNumber(ReadOnlySpan<char> rest, out JsonValue value)
    {
        int end = rest.IndexOfAnyExcept(s_numerals);
        if (end >= 0) rest = rest[..end];
        _at += rest.Length;
        // Whatever LongParser doesn't take is tried as a double.
        if (rest.IndexOfAny('.', 'e') < 0 && LongParser.TryParse(rest, out long whole))
        {
            value = JsonValue.Of(whole);
            return true;
        }
        bool good = DoubleParser.TryParse(rest, out double number);
        value = JsonValue.Of(number);
        return good;
    }

    /// <summary>
    /// Must name the same characters as s_numerals, or the two ways would end a number at different
    /// places.
    /// </summary>
    private static bool IsNumeral(char c) => c is (>= '0' and <= '9') or '.' or '-' or '+' or 'e' or 'E';

    private bool TryArray(out JsonValue value)
    {
        value = default;
        if (++_depth > JsonText.MaxDepth) return false;
        _at++;
        int from = _top;
        for (char c = PeekPastCommas(); c != ']'; c = PeekPastCommas())
        {
            if (!TryValue(out JsonValue element)) return false;
            Push(element);
        }
        _at++;
        _depth--;
        value = JsonValue.OfReference(ToList(Pop(from)));
        return true;
    }

    /// <summary>Texts and plain numbers become lists of their own type, all else a list of objects.</summary>
    private static object ToList(ReadOnlySpan<JsonValue> values)
    {
        // The first value decides: a text in front makes the whole list texts, through ToText,
        // unless a null is among them.
        if (!values.IsEmpty && values[0].Reference is string && !HasNull(values)) return Convert(values, static v => v.ToText());
        if (!values.IsEmpty && FitNumberList(values, out bool fractions))
        {
            return fractions ? Convert(values, static v => v.ToSingle()) : Convert(values, static v => (int)v.Whole);
        }
        return Convert(values, static v => v.ToObject());
    }

    private static bool HasNull(ReadOnlySpan<JsonValue> values)
    {
        foreach (ref readonly JsonValue value in values)
        {
            if (value.IsNull) return true;
        }
        return false;
    }

    private static bool FitNumberList(ReadOnlySpan<JsonValue> values, out bool fractions)
    {
        fractions = false;
        foreach (ref readonly JsonValue value in values)
        {
            // One fraction makes floats of all, as in [1, 2.5]. A whole number beyond int refuses
            // the list, so [1, 3000000000] becomes a list of objects.
            if (value.IsDouble && float.IsFinite((float)value.Double)) fractions = true;
            else if (!value.IsInt64 || value.Whole != (int)value.Whole) return false;
        }
        return true;
    }

    private static List<T> Convert<T>(ReadOnlySpan<JsonValue> values, Func<JsonValue, T> convert)
    {
        List<T> list = new List<T>(values.Length);
        // Sets the length first, so that the span covers places to write to.
        CollectionsMarshal.SetCount(list, values.Length);
        Span<T> into = CollectionsMarshal.AsSpan(list);
        for (int i = 0; i < values.Length; i++) into[i] = convert(values[i]);
        return list;
    }
}
