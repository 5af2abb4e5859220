using System.Numerics;
using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Ui;

/// <summary>What happens to a text that does not fit its box.</summary>
public enum Overflow
{
    /// <summary>The letters get smaller.</summary>
    ShrinkContent,

    /// <summary>What does not fit is left out.</summary>
    ClampContent,

    /// <summary>The box follows the text.</summary>
    ResizeFreely,

    /// <summary>The box gets as high as the lines need.</summary>
    ResizeHeight,
}

public enum TextEffect { AsStyled, None, Shadow, Outline }

/// <summary>A text. Its <see cref="Widget.Style"/> is a name from <see cref="TextSkins"/>.</summary>
public sealed class Label : Widget
{
    /// <summary>Below this size letters can't be read.</summary>
    private const float SmallestSize = 7;

    private string _text = "";
    private Markup? _markup;
    private TextBlock? _block;
    private Vector2 _blockSize;
    private TextSkin _skin = TextSkins.Find("");

    /// <summary>Finds the text for a key; the game sets it. Without an entry it gives the key back.</summary>
    public static Func<string, string> Localize { get; set; } = static key => key;

    /// <summary>With markup. What it holds when the label starts is localised once.</summary>
    [Layout]
    public string Text
    {
        get => _text;
        set
        {
            value ??= "";
            if (_text == value) return;
            _text = value;
            _markup = null;
            ChangeText();
        }
    }

    /// <summary>What is shown, without markup.</summary>
    public string PlainText => Content.Plain;

    [Layout]
    public Overflow Overflow
    {
        get;
        set { if (field != value) { field = value; ChangeText(); } }
    }

    /// <summary>Where the text stands in its box.</summary>
    [Layout]
    public Pivot Align
    {
        get;
        set => Change(ref field, value);
    } = Pivot.Left;

    /// <summary>0 for the style's own.</summary>
    [Layout]
    public float FontSize
    {
        get;
        set { if (field != value) { field = value; ChangeText(); } }
    }

    /// <summary>Breaks long texts into lines; none: as the style does.</summary>
    [Layout]
    public bool? Wrap
    {
        get;
        set { if (field != value) { field = value; ChangeText(); } }
    }

    /// <summary>0 for as many as are needed.</summary>
    [Layout]
    public int MostLines
    {
        get;
        set { if (field != value) { field = value; ChangeText(); } }
    }

    /// <summary>The text's own colour instead of the style's; <see cref="Widget.Colour"/> tints on top.</summary>
    [Layout]
    public SKColor? TextColour
    {
        get;
        set => Change(ref field, value);
    }

    [Layout]
    public TextEffect Effect
    {
        get;
        set => Change(ref field, value);
    }

    [Layout]
    public SKColor EffectColour
    {
        get;
        set => Change(ref field, value);
    } = Palette.Ink;

    /// <summary>Width and height of the written text, up to date right after a change.</summary>
    public Vector2 PrintedSize
    {
        get
        {
            UpdateLayout();
            TextBlock block = Block(ActualSize);
            return new Vector2(MathF.Ceiling(block.Width), block.Height);
        }
    }

    public int LineCount => Block(ActualSize).LineWidths.Count;

    private Markup Content => _markup ??= Markup.Read(_text);

    private bool Wraps => Wrap ?? (_skin.Wraps || Overflow == Overflow.ResizeHeight);

    private TextStyle TextStyle => FontSize > 0 ? _skin.Style with { Size = FontSize } : _skin.Style;

    internal override bool ShrinksAcross => FixedWidth is null;

    private (float X, float Y) Alignment => (Align.Offset().X, 1 - Align.Offset().Y);

    /// <summary>What a [url=…] text at a point of the UI's world leads to.</summary>
    public string? LinkAt(Vector3 worldPoint)
    {
        Vector3 local = Object.InverseTransformPoint(worldPoint);
        Vector2 low = LocalBottomLeft;
        Vector2 size = ActualSize;
        return Block(size).LinkAt(local.X - low.X, low.Y + size.Y - local.Y, new Box(0, 0, size.X, size.Y), Alignment);
    }

    protected internal override void OnStarted()
    {
        string found = Localize(_text);
        // A key without entry shows its own name: "s_Shop" reads "Shop".
        if (found == _text && _text.Length > 2 && _text.StartsWith("s_", StringComparison.Ordinal)) found = _text[2..];
        Text = found;
    }

    protected internal override void Draw(StyleKit kit, Box box)
    {
        if (_text.Length == 0) return;
        TextBlock block = Block(new Vector2(box.Width, box.Height));
        TextStyle style = block.Style;
        if (TextColour is { } colour) style = style with { Colour = colour, LowColour = null };
        if (ButtonAbove is { } button) style = button.Suit(style);
        if (Effect != TextEffect.AsStyled)
            style = style with
            {
                Outline = Effect == TextEffect.Outline ? MathF.Max(1.4f, style.Size * 0.1f) : 0,
                OutlineColour = EffectColour,
                Shadow = Effect == TextEffect.Shadow,
            };
        block.Write(kit.Canvas, box, Alignment, style);
    }

    protected override void OnStyleChanged()
    {
        _skin = TextSkins.Find(Style);
        _block = null;
    }

    protected override float MeasureWidth() => MathF.Ceiling(Unbroken().Width) + 1;

    protected override float MeasureHeight(float width) =>
        Wraps ? new TextBlock(Content, TextStyle, width, LineLimit).Height : Unbroken().Height;

    private int LineLimit => MostLines > 0 ? MostLines : int.MaxValue;

    private TextBlock Unbroken() => new(Content, TextStyle, float.MaxValue);

    private void ChangeText()
    {
        _block = null;
        if (Overflow == Overflow.ResizeFreely && FixedWidth is null)
        {
            TextBlock block = Unbroken();
            SetSizeFromLayout(MathF.Ceiling(block.Width) + 1, block.Height);
        }
        else if (Overflow == Overflow.ResizeHeight && FixedHeight is null)
        {
            SetSizeFromLayout(ActualSize.X, MeasureHeight(ActualSize.X));
        }
        InvalidateLayout();
        Redraw();
    }

    /// <summary>The text as it fits a box; kept until one of the two changes.</summary>
    private TextBlock Block(Vector2 size)
    {
        if (_block is not null && _blockSize == size) return _block;
        _blockSize = size;
        return _block = Fit(size);
    }

    private TextBlock Fit(Vector2 size)
    {
        TextStyle style = TextStyle;
        // Rounding may have made the box a little narrower than the text.
        float width = Wraps ? size.X + 1 : float.MaxValue;
        var block = new TextBlock(Content, style, width, LineLimit);
        if (Overflow == Overflow.ClampContent)
        {
            int lines = Math.Max(1, (int)((size.Y + 2) / (block.Height / Math.Max(1, block.LineWidths.Count))));
            return block.LineWidths.Count <= lines && block.Width <= size.X + 1
                ? block
                : new TextBlock(Content, style, size.X + 1, Math.Min(lines, LineLimit));
        }
        if (Overflow != Overflow.ShrinkContent) return block;
        while ((block.Width > size.X + 2 || block.Height > size.Y + 4) && style.Size > SmallestSize)
        {
            float share = Wraps ? 0.94f : Math.Clamp(MathF.Min(size.X / block.Width, (size.Y + 4) / block.Height), 0.5f, 0.99f);
            style = style with { Size = MathF.Max(SmallestSize, style.Size * share), Outline = style.Outline * share };
            block = new TextBlock(Content, style, width, LineLimit);
        }
        return block;
    }
}
