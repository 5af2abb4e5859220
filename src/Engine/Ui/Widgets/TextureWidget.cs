using Dravo.Engine.Drawing;
using Dravo.Engine.Style;

namespace Dravo.Engine.Ui;

/// <summary>Shows a texture from outside of the atlas: a view of the 3D world, or pixels made at run time.</summary>
public class TextureWidget : Widget
{
    private static readonly Box s_whole = new(0, 0, 1, 1);

    [Layout]
    public Texture? Texture
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Which part of the texture is shown, 0 to 1 from its upper left corner. Past its edges it begins anew.</summary>
    [Layout]
    public Box Part
    {
        get;
        set => Change(ref field, value);
    } = s_whole;

    /// <summary>Cut to a circle, for portraits in round frames.</summary>
    [Layout]
    public bool IsRound
    {
        get;
        set => Change(ref field, value);
    }

    protected internal override void Draw(StyleKit kit, Box box)
    {
        base.Draw(kit, box);
        if (Texture is null) return;
        if (IsRound) kit.Canvas.DrawRound(Texture, box, Part);
        else if (Part == s_whole) kit.Canvas.Draw(Texture, box);
        else kit.Canvas.Repeat(Texture, box, Part);
    }
}
