using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>The hand that holds something. The main hand is on the left of the picture.</summary>
public enum Side
{
    Main,
    Second,
}

/// <summary>Paints the parts of one person on the grid that <see cref="PartLayer"/> describes.</summary>
public sealed class PartPainter(Pen pen, PersonDescription person, BodyPlan plan)
{
    private const float Middle = 50;
    private const float OutlineWidth = 2.2f;

    /// <summary>Held things lean away from the face.</summary>
    private const float GearTilt = -11;

    private static readonly SKPoint s_mainHand = new(20, 114);

    private static readonly SKColor s_outline = Colours.Hex(0x1A1024);

    private readonly PersonPalette _palette = new(person.Palette);

    /// <summary>Everything but the hands. The eyes lie between the head and what covers it.</summary>
    public void PaintPerson(PartLayer[] layers)
    {
        PaintLevels(layers, Level.Back, Level.Head);
        if (EyeStyle.Of(person.Head ?? person.Body) is { } eyes)
        {
            pen.Within(plan.Head, () => new EyePainter(pen, _palette, eyes, person.Mood).Paint());
        }
        PaintLevels(layers, Level.Face, Level.Front);
    }

    public void PaintLevels(PartLayer[] layers, Level first, Level last)
    {
        foreach (PartLayer layer in layers)
        {
            if (layer.On >= first && layer.On <= last)
            {
                bool isAtHead = layer.On is Level.Behind or (>= Level.Head and <= Level.Front);
                pen.Within(isAtHead ? plan.Head : plan.Body, () => PaintLayer(layer, Middle));
            }
        }
    }

    public void PaintGear(PartLayer[] gear, Side side)
    {
        float direction = side == Side.Main ? 1 : -1;
        SKPoint hand = plan.Body.MapPoint(Middle + (s_mainHand.X - Middle) * direction, s_mainHand.Y);
        SKMatrix place = SKMatrix.CreateScaleTranslation(plan.Reach * direction, plan.Reach, hand.X, hand.Y)
            .PreConcat(SKMatrix.CreateRotationDegrees(GearTilt));
        foreach (PartLayer layer in gear)
        {
            pen.Within(place, () => PaintLayer(layer, 0));
        }
    }

    /// <param name="mirrorX">The line on which the other side is mirrored.</param>
    private void PaintLayer(PartLayer layer, float mirrorX)
    {
        SKPath path = pen.Svg(layer.Path);
        PaintShape(layer, path);
        if (layer.Mirror)
        {
            pen.Within(SKMatrix.CreateScale(-1, 1, mirrorX, 0), () => PaintShape(layer, path));
        }
    }

    private void PaintShape(PartLayer layer, SKPath path)
    {
        if (!layer.Flat)
        {
            pen.Stroke(path, s_outline, OutlineWidth + layer.Width);
        }
        pen.Paint(path, _palette[layer.Paint], layer.Width);
    }
}
