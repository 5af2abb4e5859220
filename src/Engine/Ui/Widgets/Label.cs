using Dravo.Engine.Style;
using Dravo.Engine.Text;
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
public sealed partial class Label : Widget
{
    private string _text = "";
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
            ChangeText();
        }
    }

    [Layout]
    public Overflow Overflow
    {
        get;
        set => ChangeContent(ref field, value);
    }

    /// <summary>Where the text stands in its box.</summary>
    [Layout]
    public Pivot Align
    {
        get;
        set => ChangeContent(ref field, value);
    } = Pivot.Left;

    /// <summary>0 for the style's own.</summary>
    [Layout]
    public float FontSize
    {
        get;
        set => ChangeContent(ref field, value);
    }

    /// <summary>An amount of what is pictured beside it: "X 30" reads 30 there, as all prices do.</summary>
    [Layout]
    public bool IsAmount
    {
        get;
        set => ChangeContent(ref field, value);
    }

    /// <summary>Breaks long texts into lines; none: as the style does.</summary>
    [Layout]
    public bool? Wrap
    {
        get;
        set => ChangeContent(ref field, value);
    }

    /// <summary>0 for as many as are needed.</summary>
    [Layout]
    public int MostLines
    {
        get;
        set => ChangeContent(ref field, value);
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

    /// <summary>How many letters are shown, for texts that seem to be typed.</summary>
    public int ShownLetters
    {
        get;
        set => Change(ref field, value);
    } = int.MaxValue;

    /// <summary>What is shown, without markup.</summary>
    public string PlainText => MarkedText.Parse(_text).Plain;

    /// <summary>Width and height of the written text, up to date right after a change.</summary>
    public Vector2 PrintedSize
    {
        get
        {
            UpdateLayout();
            TextBlock block = Block(ActualSize);
            return _text.Length == 0 ? Vector2.Zero : new Vector2(MathF.Ceiling(block.Width), MathF.Ceiling(block.Height));
        }
    }

    /// <summary>What a [url=…] text at a point of the UI's world leads to.</summary>
    public string? LinkAt(Vector3 worldPoint)
    {
        Vector3 local = Object.InverseTransformPoint(worldPoint);
        Vector2 size = ActualSize;
        TextBlock block = Block(size);
        Vector2 at = new Vector2(local.X, size.Y - local.Y) - LocalBottomLeft * new Vector2(1, -1) - CornerOf(block, size);
        return block.LinkAt(at.X, at.Y);
    }

    /// <summary>A design text as the player reads it. A key without entry shows its own name: "s_Shop" reads "Shop".</summary>
    public static string LocalizeDesign(string text)
    {
        string found = Localize(text);
        return found == text && text.Length > 2 && text.StartsWith("s_", StringComparison.Ordinal) ? text[2..] : found;
    }

    protected internal override void OnStarted() => Text = LocalizeDesign(_text);

    protected internal override void Draw(StyleKit kit, Box box)
    {
        if (_text.Length == 0) return;
        Vector2 size = new(box.Width, box.Height);
        TextBlock block = Styled(Block(size));
        Vector2 corner = CornerOf(block, size);
        kit.Canvas.Write(block, box.X + corner.X, box.Y + corner.Y, ShownLetters);
    }

    protected override void OnStyleChanged()
    {
        _skin = TextSkins.Find(Style);
        _block = null;
    }
}
