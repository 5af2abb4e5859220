/*
 * Turns a quoted text into its characters. TryText hands out a slice of the input when there is no
 * escape; otherwise TryEscapedText writes the text into the buffer of _memory, with TryEscape and
 * TryUnicode taking one escape at a time. A slice of that buffer holds only until the next escaped
 * text is read, so callers must use it at once.
 */
using System.Globalization;

namespace Dravo.Rules;

/// <summary>Texts with their escapes.</summary>
internal ref partial struct JsonReader
{
    private bool TryText(out ReadOnlySpan<char> chars, out bool escaped)
    {
        ReadOnlySpan<char> rest = _text[(_at + 1)..];
        int end = rest.IndexOfAny('"', '\\');
        escaped = end >= 0 && rest[end] == '\\';
        if (escaped) return TryEscapedText(rest, end, out chars);
        chars = end < 0 ? default : rest[..end];
        _at += end + 2;
        return end >= 0;
    }

    private bool TryEscapedText(ReadOnlySpan<char> rest, int plain, out ReadOnlySpan<char> chars)
    {
        // An escape never yields more characters than it takes, so the length of the raw text is
        // room enough.
        if (_memory.Unescaped.Length < rest.Length) GrowUnescaped(rest);
        Span<char> into = _memory.Unescaped;
        int length = 0, at = 0;
        chars = default;
        while (plain >= 0)
        {
            rest.Slice(at, plain).CopyTo(into[length..]);
            length += plain;
            at += plain;
            if (rest[at] == '"')
            {
                // Here at counts from behind the opening mark, so one is added for that and one
                // for the closing mark.
                _at += at + 2;
                chars = into[..length];
                return true;
            }
            if (!TryEscape(rest, ref at, into, ref length)) return false;
            plain = rest[at..].IndexOfAny('"', '\\');
        }
        return false;
    }

    /// <summary>Room for the text up to its closing quotation mark, however many escapes it has.</summary>
    private readonly void GrowUnescaped(ReadOnlySpan<char> rest)
    {
        int end = 0;
        while (end < rest.Length && rest[end] != '"') end += rest[end] == '\\' ? 2 : 1;
        if (end > _memory.Unescaped.Length) _memory.Unescaped = new char[end];
    }

    private static bool TryEscape(ReadOnlySpan<char> rest, ref int at, Span<char> into, ref int length)
    {
        if (at + 1 >= rest.Length) return false;
        char c = rest[at + 1];
        at += 2;
        if (c == 'u') return TryUnicode(rest, ref at, into, ref length);
        // An unknown escape such as \q leaves nothing behind and isn't an error.
        c = c switch { '"' or '\\' or '/' => c, 'b' => '\b', 'f' => '\f', 'n' => '\n', 'r' => '\r', 't' => '\t', _ => '\0' };
        if (c != '\0') into[length++] = c;
        return true;
    }

    private static bool TryUnicode(ReadOnlySpan<char> rest, ref int at, Span<char> into, ref int length)
    {
        if (!TryHex(rest, at, out char c) || char.IsLowSurrogate(c)) return false;
        at += 4;
        into[length++] = c;
        if (!char.IsHighSurrogate(c)) return true;
        if (!rest[at..].StartsWith("\\u") || !TryHex(rest, at + 2, out char low) || !char.IsLowSurrogate(low)) return false;
        at += 6;
        into[length++] = low;
        return true;
    }

    private static bool TryHex(ReadOnlySpan<char> rest, int at, out char c)
    {
        // The slice is cut to what is left, so it never reaches past the end. Fewer than four
        // digits would parse too; the length check below refuses them.
        bool good = ushort.TryParse(rest.Slice(Math.Min(at, rest.Length), Math.Min(4, Math.Max(0, rest.Length - at))), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out ushort code);
        c = (char)code;
        return good && at + 4 <= rest.Length;
    }
}
