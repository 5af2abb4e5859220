using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Ui;

/// <summary>A text broken into lines of one size, ready to be written again and again.</summary>
internal sealed class TextBlock
{
    /// <summary>From the middle of a line down to its base line, in type sizes.</summary>
    private const float MiddleToBase = 0.36f;

    private readonly List<Piece> _pieces = [];

    /// <param name="X">From the start of the line.</param>
    private readonly record struct Piece(string Text, int Line, float X, float Width, SKColor? Colour, bool IsUnderlined, string? Link);

    public TextBlock(Markup markup, TextStyle style, float width, int mostLines = int.MaxValue)
    {
        Style = style;
        int start = 0;
        foreach (string paragraph in markup.Plain.Split('\n'))
        {
            int at = start;
            foreach (string line in TextMeasure.Break(paragraph, style, width))
            {
                if (LineWidths.Count == mostLines) return;
                // The breaker drops spaces between lines only.
                at = Math.Max(at, markup.Plain.IndexOf(line, at, StringComparison.Ordinal));
                AddLine(markup, at, line.Length);
                at += line.Length;
            }
            start += paragraph.Length + 1;
        }
    }

    public TextStyle Style { get; }

    public List<float> LineWidths { get; } = [];

    public float Width { get; private set; }

    public float Height => LineWidths.Count * LineHeight;

    private float LineHeight => MathF.Ceiling(Style.Size * Canvas.LineHeight);

    /// <param name="align">0 to 1 from the left and from the top.</param>
    public void Write(Canvas canvas, Box box, (float X, float Y) align, TextStyle style)
    {
        float top = box.Y + (box.Height - Height) * align.Y;
        foreach (Piece piece in _pieces)
        {
            float x = box.X + (box.Width - LineWidths[piece.Line]) * align.X + piece.X;
            float y = top + (piece.Line + 0.5f) * LineHeight + style.Size * MiddleToBase;
            TextStyle own = piece.Colour is { } colour ? style with { Colour = colour, LowColour = null } : style;
            canvas.Write(piece.Text, x, y, own);
            if (piece.IsUnderlined) canvas.Fill(new Box(x, y + 2, piece.Width, 1), own.Colour);
        }
    }

    /// <summary>The link under a point, given from the upper left corner of the box.</summary>
    public string? LinkAt(float x, float y, Box box, (float X, float Y) align)
    {
        float top = (box.Height - Height) * align.Y;
        foreach (Piece piece in _pieces)
        {
            float left = (box.Width - LineWidths[piece.Line]) * align.X + piece.X;
            float lineTop = top + piece.Line * LineHeight;
            if (x >= left && x <= left + piece.Width && y >= lineTop && y <= lineTop + LineHeight) return piece.Link;
        }
        return null;
    }

    private void AddLine(Markup markup, int start, int length)
    {
        int line = LineWidths.Count;
        float x = 0;
        foreach (TextSpan span in markup.Spans)
        {
            int from = Math.Max(start, span.Start);
            int to = Math.Min(start + length, span.End);
            if (from >= to) continue;
            string text = from == 0 && to == markup.Plain.Length ? markup.Plain : markup.Plain[from..to];
            float width = TextMeasure.Width(text, Style);
            _pieces.Add(new Piece(text, line, x, width, span.Colour, span.IsUnderlined, span.Link));
            x += width;
        }
        LineWidths.Add(x);
        Width = MathF.Max(Width, x);
    }
}
