/*
 * Turns a value into JSON by recursion: Write handles what lies in the bits, WriteReference
 * chooses by runtime type, and trees, tables and lists call Write again for each element.
 * Everything goes into one rented buffer, of which the first _length characters are valid. Writers
 * reserve room, fill it and only then raise _length. Written must be used before Dispose, which
 * gives the buffer back.
 */
using System.Buffers;
using System.Collections;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Dravo.Rules;

/// <summary>Writes values as compact JSON text into a buffer that goes back to the pool.</summary>
internal sealed class JsonWriter : IDisposable
{
    private const string NotSupported = "not supported";

    /// <summary>
    /// Control characters, the quote and the backslash are what JSON forbids unescaped inside a
    /// string.
    /// </summary>
    private static readonly SearchValues<char> s_escaped = SearchValues.Create([.. Enumerable.Range(0, 32).Select(c => (char)c), '"', '\\']);

    /// <summary>
    /// The pool may give a longer array than asked for, so room is always judged by the array's own
    /// length.
    /// </summary>
    private char[] _buffer = ArrayPool<char>.Shared.Rent(2000);
    private int _length;
    /// <summary>
    /// Trees, tables and lists open at the moment, not the number written so far.
    /// </summary>
    private int _depth;

    /// <summary>
    /// A view into the buffer, not a copy: more writing may move the text to another array.
    /// </summary>
    public ReadOnlySpan<char> Written => _buffer.AsSpan(0, _length);

    public static bool NeedsEscape(string text) => text.AsSpan().ContainsAny(s_escaped);

    public void Dispose() => ArrayPool<char>.Shared.Return(_buffer);

    /// <summary>
    /// Reference is null for plain values as well as for null, so IsNull has to tell the two apart.
    /// Only times reach the last branch.
    /// </summary>
    public void Write(in JsonValue value)
    {
        if (value.Reference is { } reference) WriteReference(reference);
        else if (value.IsNull) Append("null");
        else if (value.IsWhole) WriteWhole(value.Whole);
        else if (value.IsDouble) WriteDouble(value.Double);
        else if (value.IsSingle) WriteSingle(value.Single);
        else if (value.IsBool) Append(value.Bool ? "true" : "false");
        else WriteText(NotSupported);
    }

    private void WriteReference(object value)
    {
        // Order matters: texts, trees and tables can be enumerated as well and would end up as
        // lists if that case came first. A tree is also a table, but WriteTree reads its values
        // without boxing them.
        switch (value)
        {
            case string text: WriteText(text); break;
            case JsonTree tree: WriteTree(tree); break;
            case IDictionary<string, object?> table: WriteTable(table); break;
            case IDictionary<string, string> table: WriteTable(table); break;
            case List<int> list: WriteList(list, static v => JsonValue.Of(v)); break;
            case List<float> list: WriteList(list, static v => JsonValue.Of(v)); break;
            case List<string> list: WriteList(list, JsonValue.OfReference); break;
            case List<object?> list: WriteList(list, JsonValue.Of); break;
            case IEnumerable list: WriteList([.. list.Cast<object?>()], JsonValue.Of); break;
            case decimal number: Append(number.ToString(CultureInfo.InvariantCulture)); break;
            // Reached by types that JsonValue.Of leaves boxed, such as byte, short and ulong.
            case var number when ObjectEx.IsNumber(number): Append(Convert.ToString(number, CultureInfo.InvariantCulture)); break;
            default: WriteText(NotSupported); break;
        }
    }

    private void WriteTree(JsonTree tree)
    {
        Enter();
        Append('{');
        // Only own members are written; what a prototype would serve stays out.
        KeyTable keys = tree.KeyTable;
        ReadOnlySpan<JsonValue> values = tree.OwnValues;
        // Asked once for the whole table, which spares a scan of each key when none needs an
        // escape.
        bool plain = keys.IsPlain;
        for (int i = 0; i < values.Length; i++)
        {
            if (plain) WritePlainKey(keys[i], isFirst: i == 0);
            else WriteKey(keys[i], isFirst: i == 0);
            Write(values[i]);
        }
        Append('}');
        _depth--;
    }

    private void WriteTable<T>(IDictionary<string, T> table)
    {
        Enter();
        Append('{');
        foreach ((string key, T value) in table)
        {
            // The buffer ends in an opening brace only before the first entry, since no written
            // value ends in one.
            WriteKey(key, isFirst: _buffer[_length - 1] == '{');
            Write(JsonValue.Of(value));
        }
        Append('}');
        _depth--;
    }

    private void WriteList<T>(List<T> list, Func<T, JsonValue> toValue)
    {
        Enter();
        Append('[');
        // The span looks straight into the list's storage, so the list must not grow or shrink
        // while it is written.
        ReadOnlySpan<T> elements = CollectionsMarshal.AsSpan(list);
        for (int i = 0; i < elements.Length; i++)
        {
            if (i > 0) Append(',');
            Write(toValue(elements[i]));
        }
        Append(']');
        _depth--;
    }

    /// <summary>A tree that holds itself would never end.</summary>
    private void Enter()
    {
        // Each container lowers the count again when it closes, so neighbours don't add up: a list
        // of a thousand flat trees reaches depth two.
        if (++_depth > JsonText.MaxDepth) throw new InvalidOperationException("A document is nested too deeply to be written, or holds itself.");
    }

    private void WriteKey(string key, bool isFirst)
    {
        if (!isFirst) Append(',');
        WriteText(key);
        Append(':');
    }

    /// <summary>The same in one go, for a key without characters to escape.</summary>
    private void WritePlainKey(string key, bool isFirst)
    {
        // The four extra characters are the comma, two quotes and the colon; a first key leaves
        // the comma's place unused.
        Span<char> into = Reserve(key.Length + 4);
        int at = 0;
        if (!isFirst) into[at++] = ',';
        into[at++] = '"';
        key.CopyTo(into[at..]);
        at += key.Length;
        into[at++] = '"';
        into[at++] = ':';
        _length += at;
    }

    private void WriteText(ReadOnlySpan<char> text)
    {
        // Text without escapes is copied in one piece. Otherwise plain runs and escapes alternate:
        // for a"b the loop writes a and the escaped quote, and b follows after it.
        int plain = text.IndexOfAny(s_escaped);
        if (plain < 0)
        {
            Span<char> into = Reserve(text.Length + 2);
            into[0] = '"';
            text.CopyTo(into[1..]);
            into[text.Length + 1] = '"';
            _length += text.Length + 2;
            return;
        }
        Append('"');
        for (; plain >= 0; plain = text.IndexOfAny(s_escaped))
        {
            Append(text[..plain]);
            WriteEscape(text[plain]);
            text = text[(plain + 1)..];
        }
        Append(text);
        Append('"');
    }

    private void WriteEscape(char c)
    {
        char letter = c switch { '"' or '\\' => c, '\b' => 'b', '\f' => 'f', '\n' => 'n', '\r' => 'r', '\t' => 't', _ => '\0' };
        if (letter == '\0') Append($"\\u{(int)c:X4}");
        else Append(['\\', letter]);
    }

    private void WriteWhole(long number)
    {
        // As unsigned, negative numbers become huge, so one comparison picks out 0 to 9.
        if ((ulong)number < 10)
        {
            Append((char)('0' + number));
            return;
        }
        // The longest case, long.MinValue, takes exactly 20 characters with its sign.
        number.TryFormat(Reserve(20), out int written, default, CultureInfo.InvariantCulture);
        _length += written;
    }

    private void WriteDouble(double number)
    {
        // JSON has no form for NaN or the infinities.
        if (!double.IsFinite(number))
        {
            Append("null");
            return;
        }
        if (TryWriteShort(number)) return;
        number.TryFormat(Reserve(32), out int written, default, CultureInfo.InvariantCulture);
        _length += written;
    }

    /// <summary>
    /// Most fractions have few places. When so few give the same number back they are also its shortest text, and whole
    /// digits are written much faster.
    /// </summary>
    private bool TryWriteShort(double number)
    {
        // Works in thousandths: 12.5 becomes 12500, then 12 and 500, and is written as 12.5. A
        // third becomes 333, and 0.333 is not the same number, so the general format takes over.
        double thousands = Math.Round(number * 1000);
        // Below 1e15 a double holds whole numbers exactly, so the cast to long loses nothing. Zero
        // is left to the general format because negative zero would lose its sign here.
        if (!(Math.Abs(thousands) < 1e15) || thousands / 1000 != number || thousands == 0) return false;
        (long whole, long places) = Math.DivRem((long)Math.Abs(thousands), 1000);
        // The sign is written apart because the whole part of -0.5 is 0 and can't carry it.
        if (number < 0) Append('-');
        WriteWhole(whole);
        if (places == 0) return true;
        Span<char> into = Reserve(4);
        into[0] = '.';
        int length = 1;
        // Stops once nothing remains, which drops trailing zeros but keeps leading ones: 50
        // thousandths give .05.
        for (long unit = 100; places > 0; unit /= 10)
        {
            (long digit, places) = Math.DivRem(places, unit);
            into[length++] = (char)('0' + digit);
        }
        _length += length;
        return true;
    }

    /// <summary>Seven digits, or as many as it takes to read the same number back.</summary>
    private void WriteSingle(float number)
    {
        if (!float.IsFinite(number))
        {
            Append("null");
            return;
        }
        Span<char> into = Reserve(32);
        number.TryFormat(into, out int written, "G7", CultureInfo.InvariantCulture);
        // Seven digits turn 16777216 into 1.677722E+07, which reads back as 16777220; the exact
        // form then overwrites the first attempt.
        if (float.Parse(into[..written], CultureInfo.InvariantCulture) != number) number.TryFormat(into, out written, "R", CultureInfo.InvariantCulture);
        _length += written;
    }

    private void Append(char c)
    {
        Reserve(1)[0] = c;
        _length++;
    }

    private void Append(ReadOnlySpan<char> text)
    {
        text.CopyTo(Reserve(text.Length));
        _length += text.Length;
    }

    /// <summary>
    /// Gives at least the room asked for but doesn't move _length; the caller adds what it really
    /// wrote. A span from an earlier call must not be used after this one, as the buffer may have
    /// been replaced.
    /// </summary>
    private Span<char> Reserve(int room)
    {
        if (_length + room > _buffer.Length) Grow(room);
        return _buffer.AsSpan(_length);
    }

    private void Grow(int room)
    {
        // Doubling keeps repeated growth cheap, and the sum covers a single long text: 2000
        // characters written and 5000 wanted need 7000, more than twice a buffer of 2048.
        char[] larger = ArrayPool<char>.Shared.Rent(Math.Max(_buffer.Length * 2, _length + room));
        Written.CopyTo(larger);
        // The old array goes back only after its text has been copied, as the pool may hand it to
        // someone else at once.
        ArrayPool<char>.Shared.Return(_buffer);
        _buffer = larger;
    }
}
