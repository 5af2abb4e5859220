using System.Globalization;
using SkiaSharp;

namespace Dravo.Engine.Text;

/// <summary>Neighbouring letters that markup treats alike. <paramref name="End"/> is the first letter behind them.</summary>
/// <param name="Colour">Null keeps the colour of the text.</param>
public readonly record struct TextSpan(int Start, int End, SKColor? Colour, bool IsUnderlined, string? Link)
{
    public bool IsPlain => Colour == null && !IsUnderlined && Link == null;
}

/// <summary>
/// A text without its markup, and what the markup asked for: "[RRGGBB]" or "[RRGGBBAA]" opens a colour, "[-]" goes back
/// to the one before, "[u]…[/u]" underlines, "[url=X]…[/url]" makes a link. Anything else in brackets is text.
/// </summary>
public sealed record MarkedText(string Plain, IReadOnlyList<TextSpan> Spans)
{
    /// <summary>Behind a bracket that begins no markup. It is never shown.</summary>
    private const char Guard = '\u2060';

    /// <summary>Before words that a player has written alone. It is never shown.</summary>
    private const char Written = '\u2068';

    private const char FirstRightToLeft = '\u0590';

    /// <summary>A player has written all of it, so its letters tell from which side it is read.</summary>
    public bool IsWritten { get; init; }

    public static MarkedText Parse(string text)
    {
        if (text.StartsWith(Written)) return Parse(text[1..]) with { IsWritten = true };
        return text.Contains('[') ? new Parser(text).Run() : new MarkedText(text, []);
    }

    /// <summary>A text that players typed, as it stands: what looks like markup in it is shown and does nothing.</summary>
    public static string Escape(string typed) => typed.Replace("[", $"[{Guard}", StringComparison.Ordinal);

    /// <summary>Words that stand alone, in no sentence of the game; they may hold markup. What begins like the key of a text is none.</summary>
    public static string Alone(string markup) =>
        markup.AsSpan().ContainsAnyInRange(FirstRightToLeft, '\u08FF') || markup.StartsWith("s_", StringComparison.Ordinal) ? Written + markup : markup;

    /// <summary>What markup says about a letter.</summary>
    public TextSpan SpanAt(int letter)
    {
        foreach (TextSpan span in Spans)
        {
            if (letter < span.End)
            {
                return letter >= span.Start ? span : default;
            }
        }
        return default;
    }

    private sealed class Parser(string text)
    {
        private readonly System.Text.StringBuilder _plain = new(text.Length);
        private readonly List<TextSpan> _spans = [];
        private readonly Stack<SKColor> _colours = [];
        private TextSpan _open;

        public MarkedText Run()
        {
            for (int i = 0; i < text.Length;)
            {
                if (text[i] == '[' && i + 1 < text.Length && text[i + 1] == Guard)
                {
                    _plain.Append('[');
                    i += 2;
                    continue;
                }
                int end = text[i] == '[' ? text.IndexOf(']', i) : -1;
                if (end > 0 && ReadTag(text.AsSpan(i + 1, end - i - 1)))
                {
                    i = end + 1;
                }
                else
                {
                    _plain.Append(text[i++]);
                }
            }
            Change(default);
            return new MarkedText(_plain.ToString(), _spans);
        }

        private bool ReadTag(ReadOnlySpan<char> tag)
        {
            if (tag is "-")
            {
                _colours.TryPop(out _);
                Change(_open with { Colour = _colours.TryPeek(out SKColor before) ? before : null });
            }
            else if (tag is "u" or "/u")
            {
                Change(_open with { IsUnderlined = tag is "u" });
            }
            else if (tag is "/url")
            {
                Change(_open with { Link = null });
            }
            else if (tag.StartsWith("url="))
            {
                Change(_open with { Link = tag[4..].ToString() });
            }
            else if (TryReadColour(tag, out SKColor colour))
            {
                _colours.Push(colour);
                Change(_open with { Colour = colour });
            }
            else
            {
                return false;
            }
            return true;
        }

        private void Change(TextSpan next)
        {
            if (_plain.Length > _open.Start && !_open.IsPlain)
            {
                _spans.Add(_open with { End = _plain.Length });
            }
            _open = next with { Start = _plain.Length };
        }

        private static bool TryReadColour(ReadOnlySpan<char> tag, out SKColor colour)
        {
            colour = default;
            if (tag.Length is not (6 or 8) || !uint.TryParse(tag, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint value))
            {
                return false;
            }
            uint full = tag.Length == 6 ? value << 8 | 255 : value;
            colour = new SKColor((byte)(full >> 24), (byte)(full >> 16), (byte)(full >> 8), (byte)full);
            return true;
        }
    }
}
