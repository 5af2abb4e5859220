using System.Globalization;
using System.Text;
using Dravo.Engine.Style;
using Buffer = HarfBuzzSharp.Buffer;
using Direction = HarfBuzzSharp.Direction;
using Language = HarfBuzzSharp.Language;

namespace Dravo.Engine.Text;

/// <summary>A letter form and its place on the base line, in parts of the type size.</summary>
/// <param name="Letter">Number of the (first) letter in the text that it stands for.</param>
public readonly record struct PlacedGlyph(FontFace Face, ushort Id, float X, float Y, int Letter);

/// <param name="Width">In parts of the type size.</param>
public sealed record ShapedText(PlacedGlyph[] Glyphs, float Width);

/// <summary>Turns texts into placed glyphs: kerning, joined letters, direction and missing letters. Results are kept.</summary>
public sealed class TextShaper(FontBook fonts)
{
    /// <summary>Numbers that count up would fill the memory.</summary>
    private const int MostKnown = 10_000;

    /// <summary>Between a word and its value that are written without a space.</summary>
    private const float ValueGap = 0.22f;

    /// <summary>Behind a sign that could also be a letter, such as ❤ or a digit.</summary>
    private const char InColour = '\uFE0F';

    private readonly Dictionary<(FontWeight, string, bool), ShapedText> _known = [];

    /// <param name="isWritten">A player's own words, see <see cref="TextDirection"/>.</param>
    public ShapedText Shape(string text, FontWeight weight, bool isWritten = false)
    {
        if (!_known.TryGetValue((weight, text, isWritten), out ShapedText? shaped))
        {
            shaped = ShapeLine(text, weight, isWritten);
            if (_known.Count == MostKnown)
            {
                _known.Clear();
            }
            _known.Add((weight, text, isWritten), shaped);
        }
        return shaped;
    }

    public void Clear() => _known.Clear();

    private ShapedText ShapeLine(string text, FontWeight weight, bool isWritten)
    {
        List<PlacedGlyph> glyphs = new List<PlacedGlyph>(text.Length);
        float x = 0;
        foreach (TextRun run in TextDirection.Split(text, isWritten))
        {
            List<(FontFace Face, int Start, int Length)> parts = SplitByFont(text, run, weight);
            if (run.RightToLeft)
            {
                parts.Reverse();
            }
            foreach ((FontFace face, int start, int length) in parts)
            {
                x += ShapePart(text.AsSpan(start, length), start, face, run.RightToLeft, x, glyphs);
            }
        }
        return new ShapedText([.. glyphs], x);
    }

    private List<(FontFace Face, int Start, int Length)> SplitByFont(string text, TextRun run, FontWeight weight)
    {
        List<(FontFace Face, int Start, int Length)> parts = new List<(FontFace Face, int Start, int Length)>();
        int end = run.Start + run.Length;
        for (int i = run.Start, length; i < end; i += length)
        {
            // Whoever shortens a text may have cut a sign in two.
            if (!Rune.TryGetRuneAt(text, i, out Rune sign)) sign = Rune.ReplacementChar;
            (int character, length) = (sign.Value, sign.Utf16SequenceLength);
            bool isPicture = i + length < end && text[i + length] == InColour;
            // Spaces and signs stay with the letters before them, so that words do not fall apart.
            bool stays = parts.Count > 0 && (character == LineBreaker.WordEnd
                || (!isPicture && !char.IsLetterOrDigit(text, i) && !parts[^1].Face.HasColours && parts[^1].Face.Covers(character)));
            FontFace face = stays ? parts[^1].Face : (isPicture ? fonts.FindPicture(character) : null) ?? fonts.FindFor(character, weight);
            if (face.HasColours) length = StringInfo.GetNextTextElementLength(text.AsSpan(i, end - i)); // a flag or a family is one picture of several signs
            if (parts.Count > 0 && parts[^1].Face == face)
            {
                parts[^1] = (face, parts[^1].Start, parts[^1].Length + length);
            }
            else
            {
                parts.Add((face, i, length));
            }
        }
        return parts;
    }

    private float ShapePart(
        ReadOnlySpan<char> text, int firstLetter, FontFace face, bool rightToLeft, float x, List<PlacedGlyph> glyphs)
    {
        using Language language = new Language(fonts.Language); // in Turkish a small capital i keeps its dot
        using Buffer buffer = new Buffer();
        buffer.AddUtf16(text);
        buffer.GuessSegmentProperties();
        buffer.Language = language;
        buffer.Direction = rightToLeft ? Direction.RightToLeft : Direction.LeftToRight;
        face.Shaper.Shape(buffer);

        float unit = 1 / face.UnitsPerEm;
        float advance = 0;
        ReadOnlySpan<HarfBuzzSharp.GlyphInfo> infos = buffer.GetGlyphInfoSpan();
        ReadOnlySpan<HarfBuzzSharp.GlyphPosition> positions = buffer.GetGlyphPositionSpan();
        for (int i = 0; i < infos.Length; i++)
        {
            int place = (int)infos[i].Cluster;
            bool isNew = i == 0 || infos[i - 1].Cluster != infos[i].Cluster;
            advance += isNew && !rightToLeft && IsValue(text, place) ? face.UnitsPerEm * ValueGap : 0;
            float glyphX = x + (advance + positions[i].XOffset) * unit;
            int letter = firstLetter + place;
            glyphs.Add(new PlacedGlyph(face, (ushort)infos[i].Codepoint, glyphX, -positions[i].YOffset * unit, letter));
            advance += positions[i].XAdvance;
        }
        return advance * unit;
    }

    /// <summary>Begins the value of a word before it, as in "Wins:3" or "Battle(10)".</summary>
    private static bool IsValue(ReadOnlySpan<char> text, int at) =>
        text[at] == '(' ? at > 0 && at + 1 < text.Length && char.IsLetter(text[at - 1]) && char.IsDigit(text[at + 1])
            : at > 1 && text[at - 1] == ':' && char.IsLetter(text[at - 2]) && char.IsLetterOrDigit(text[at]);
}
