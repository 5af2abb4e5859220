using Dravo.Engine.Drawing;
using Dravo.Engine.Style;

namespace Dravo.Engine.Ui;

/// <summary>Shows a sprite by its name: an icon, a portrait or a piece of the style kit. Without a name it shows nothing.</summary>
public class SpriteWidget : Widget
{
    private string _sprite = "";

    [Layout]
    public string Sprite
    {
        get => _sprite;
        set => Change(ref _sprite, value ?? "");
    }

    /// <summary>How much of it is shown, 0 to 1.</summary>
    [Layout]
    public float FillAmount
    {
        get;
        set => Change(ref field, Math.Clamp(value, 0, 1));
    } = 1;

    [Layout]
    public FillFrom FillFrom
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Gives the widget the size at which the sprite was drawn.</summary>
    public virtual void ResizeToSprite()
    {
        Vector2 size = SpritePainter.SizeOf(_sprite);
        Width = (int)size.X;
        Height = (int)size.Y;
    }

    protected internal override void Draw(StyleKit kit, Box box)
    {
        base.Draw(kit, box);
        if (_sprite.Length == 0) return;
        Box inside = Skin is { } skin
            ? new Box(box.X + skin.Padding.Left, box.Y + skin.Padding.Top, box.Width - skin.Padding.Width, box.Height - skin.Padding.Height)
            : box;
        SpritePainter.Draw(kit, _sprite, inside, new SpriteFill(FillFrom, FillAmount));
    }

    protected override float MeasureWidth() => MathF.Max(base.MeasureWidth(), 32);

    protected override float MeasureHeight(float width) => MathF.Max(base.MeasureHeight(width), 32);
}
