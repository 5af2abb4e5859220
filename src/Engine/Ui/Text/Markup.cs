/*
 * Splits text with bracket tags into the plain text and the spans that say how to draw it. Read is
 * the way in: text without "[" becomes one span at once, other text goes through Parse. Parse
 * walks it once, copying visible characters and closing a span whenever a tag may change the
 * manner. Span positions count in Plain, not in the marked-up text.
 */
using System.Globalization;
using SkiaSharp;

namespace Dravo.Engine.Ui;

/// <summary>A part of a marked-up text that is written in one manner.</summary>
/// <param name="Colour">None: the label's own.</param>
/// <param name="Link">What a click on it leads to.</param>
public readonly record struct TextSpan(int Start, int Length, SKColor? Colour, bool IsUnderlined, string? Link)
{
    public int End => Start + Length;
}

/// <summary>
/// Reads "[RRGGBB]…[-]", "[RRGGBBAA]", "[u]…[/u]" and "[url=X]…[/url]". Other text in brackets stays visible.
/// </summary>
public sealed class Markup
{
    private readonly List<TextSpan> _spans = [];

    private Markup(string plain) => Plain = plain;

    /// <summary>What is shown.</summary>
    public string Plain { get; private set; }

    /// <summary>In order and without gaps; a text without markup is one span.</summary>
    public IReadOnlyList<TextSpan> Spans => _spans;

    /// <summary>
    /// True also for text whose tags left no trace, such as "[-]a".
    /// </summary>
    public bool IsPlain => _spans.Count == 1 && _spans[0] is { Colour: null, IsUnderlined: false, Link: null };

    public static Markup Read(string text)
    {
        var markup = new Markup(text);
        if (text.Contains('[')) markup.Parse(text);
        else markup._spans.Add(new TextSpan(0, text.Length, null, false, null));
        return markup;
    }

    /// <summary>
    /// "a[u]b[/u]" gives the plain text "ab" with the spans (0, 1) and (1, 1), the second
    /// underlined.
    /// </summary>
    private void Parse(string text)
    {
        var plain = new System.Text.StringBuilder(text.Length);
        var colours = new Stack<SKColor>();
        bool isUnderlined = false;
        string? link = null;
        int start = 0;
        for (int i = 0; i < text.Length; i++)
        {
            int close = text[i] == '[' ? text.IndexOf(']', i) : -1;
            // Just the bracket is copied when it opens no tag, and the search goes on right behind
            // it. In "[[u]" the first "[" stays visible and "[u]" still counts.
            if (close < 0 || !IsTag(text[(i + 1)..close], out SKColor? colour))
            {
                plain.Append(text[i]);
                continue;
            }
            // The text so far must get its span before the tag changes the state, or it would take
            // on the new manner.
            Close();
            string tag = text[(i + 1)..close];
            // Colours nest: "[-]" returns to the one before, and one too many does nothing.
            // Underline and link don't nest; a second url replaces the first.
            if (colour is { } opened) colours.Push(opened);
            else if (tag == "-") colours.TryPop(out _);
            else if (tag is "u" or "/u") isUnderlined = tag == "u";
            else link = tag == "/url" ? null : tag["url=".Length..];
            i = close;
        }
        Close();
        // Text made of tags alone, such as "[u][/u]", has no span yet; the empty one keeps Spans
        // from being empty.
        if (_spans.Count == 0) _spans.Add(default);
        Plain = plain.ToString();

        void Close()
        {
            // Tags that follow each other directly have no text between them and make no empty
            // span.
            if (plain.Length == start) return;
            SKColor? colour = colours.TryPeek(out SKColor top) ? top : null;
            _spans.Add(new TextSpan(start, plain.Length - start, colour, isUnderlined, link));
            start = plain.Length;
        }
    }

    private static bool IsTag(string tag, out SKColor? colour)
    {
        colour = null;
        if (tag is "-" or "u" or "/u" or "/url" || tag.StartsWith("url=", StringComparison.Ordinal)) return true;
        // Six or eight hex digits are a colour, so a word like "[facade]" is one too.
        if (tag.Length is not (6 or 8) || !uint.TryParse(tag, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint value))
            return false;
        // "FF8000" gives red 255, green 128 and blue 0, opaque. With eight digits each channel
        // sits 8 bits higher and the last two are the alpha.
        colour = tag.Length == 6
            ? new SKColor((byte)(value >> 16), (byte)(value >> 8), (byte)value)
            : new SKColor((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
        return true;
    }
}
