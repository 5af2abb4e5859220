using Dravo.Engine.Style;

namespace Dravo.Engine.Shots;

/// <summary>A picture of any size on plain velvet, for pieces and pictures side by side.</summary>
/// <param name="Width">Design pixels, like <paramref name="Height"/>.</param>
public sealed record Sheet(int Width, int Height, Action<StyleKit> Draw)
{
    public void DrawOnVelvet(StyleKit kit)
    {
        Box whole = new Box(0, 0, Width, Height);
        kit.Canvas.Fill(whole, new Drawing.Tint(Colours.Hex(0x1A2144), Colours.Hex(0x0D1126)));
        kit.Canvas.Repeat(kit.Canvas.Find("weave"), whole);
        Draw(kit);
    }
}
