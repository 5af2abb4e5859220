using Dravo.Engine.Style;
using Dravo.Engine.Text;

namespace Dravo.Engine.Ui;

/// <summary>Sizes of the text, kept until text, style or box change.</summary>
public sealed partial class Label
{
    private string? _written;
    private TextBlock? _block;
    private TextBlock? _styled;
    private Vector2 _blockSize;
    private TextBlock? _natural;

    /// <summary>In pixels of the screen. Small windows show everything smaller, but no letters that nobody can read.</summary>
    private const float LeastLetters = 11;

    private bool Wraps => Wrap ?? (_skin.Wraps || Overflow == Overflow.ResizeHeight);

    private TextStyle TextStyle
    {
        get
        {
            float size = Legible(FontSize > 0 ? FontSize : _skin.Style.Size);
            return size == _skin.Style.Size ? _skin.Style : _skin.Style with { Size = size };
        }
    }

    private string Written => _written ??= IsAmount ? Writing.AmountOf(_text) : Writing.Unify(_text);

    /// <summary>With what label and button ask for now.</summary>
    public TextStyle WrittenStyle => Styled(Block(ActualSize)).Style;

    /// <summary>Its letters had to shrink a lot, lines were left out, or it stands over its edge.</summary>
    public bool IsCrowded
    {
        get
        {
            const float readable = 0.7f;
            Vector2 size = new Vector2(Width, Height);
            if (_text.Length == 0 || size.X <= 0) return false;
            TextBlock block = Block(size);
            return block.Style.Size < TextStyle.Size * readable
                || (Overflow != Overflow.ResizeFreely && block.Width > size.X + 2)
                || (Overflow == Overflow.ClampContent && block.Lines.Count < TextMeasure.Lay(Written, TextStyle, RoomIn(size) with { Height = 0, MostLines = 0 }).Lines.Count);
        }
    }

    internal override bool ShrinksAcross => FixedWidth is null;

    internal override bool WrapsAcross => Grow > 0 && FixedWidth is null && IsWrapping;

    internal bool IsWrapping => Wraps && MostLines != 1;

    protected override float MeasureWidth() => _text.Length == 0 ? 0 : MathF.Ceiling(Natural.Width) + 1;

    protected override float MeasureHeight(float width) => MathF.Ceiling(
        Wraps && width < Natural.Width
            ? TextMeasure.Lay(Written, TextStyle, new TextRoom(width) { MostLines = MostLines }).Height
            : Natural.Height);

    /// <summary>The text as it would stand without limits.</summary>
    private TextBlock Natural => _natural ??= TextMeasure.Lay(Written, TextStyle, new TextRoom(0, 0, TextOverflow.ResizeFreely));

    /// <summary>The window shows everything in another size.</summary>
    internal void Rescale() => ChangeText();

    private static float Legible(float size) => UiRoot.Current is { Scale: < 1 } root ? MathF.Max(size, LeastLetters / root.Scale) : size;

    private void ChangeContent<T>(ref T member, T value)
    {
        if (EqualityComparer<T>.Default.Equals(member, value)) return;
        member = value;
        ChangeText();
    }

    private void ChangeText()
    {
        _written = null;
        _block = null;
        _natural = null;
        if (Overflow == Overflow.ResizeFreely && FixedWidth is null)
            SetSizeFromLayout(MeasureWidth(), MathF.Ceiling(Natural.Height));
        else if (Overflow == Overflow.ResizeHeight && FixedHeight is null)
            SetSizeFromLayout(ActualSize.X, MeasureHeight(ActualSize.X));
        InvalidateLayout();
        Redraw();
    }

    private TextBlock Block(Vector2 size)
    {
        if (_block is not null && _blockSize == size) return _block;
        _blockSize = size;
        _styled = null;
        return _block = TextMeasure.Lay(Written, TextStyle, RoomIn(size));
    }

    private TextRoom RoomIn(Vector2 size)
    {
        // Boxes are whole pixels and a little higher or lower than their lines; that alone must not shrink a text.
        float width = size.X + 1;
        float height = MathF.Max(size.Y, 1) + 4;
        TextOverflow overflow = Overflow switch
        {
            Overflow.ShrinkContent => TextOverflow.Shrink,
            Overflow.ClampContent => TextOverflow.Clamp,
            _ => TextOverflow.ResizeHeight,
        };
        return new TextRoom(Overflow == Overflow.ResizeFreely ? 0 : width, overflow == TextOverflow.ResizeHeight ? 0 : height, overflow, Align.Offset().X)
        {
            MostLines = Wraps ? MostLines : 1,
        };
    }

    /// <summary>A text that takes the rest of a column is read from the top.</summary>
    private bool IsLetter => Grow > 0 && Align == Pivot.Left && Object.Parent?.GetComponent<FlowLayout>() is { Flow: Flow.Column };

    private Vector2 CornerOf(TextBlock block, Vector2 size)
    {
        Vector2 align = Align.Offset();
        if (IsLetter) align.Y = 1;
        return new Vector2((size.X - block.Width) * align.X, (size.Y - block.Height) * (1 - align.Y));
    }

    /// <summary>The same text with the colours that label and button ask for now.</summary>
    private TextBlock Styled(TextBlock block)
    {
        TextStyle style = block.Style;
        if (TextColour is { } colour) style = style with { Colour = Inks.Of(colour), LowColour = null };
        if (ButtonAbove is { } button) style = button.Suit(style);
        if (Effect != TextEffect.AsStyled)
            style = style with
            {
                Outline = Effect == TextEffect.Outline ? MathF.Max(1.4f, style.Size * 0.1f) : 0,
                OutlineColour = EffectColour,
                Shadow = Effect == TextEffect.Shadow,
            };
        if (style == block.Style) return block;
        if (_styled is null || _styled.Style != style) _styled = block with { Style = style };
        return _styled;
    }
}
