using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Drawing;

public sealed partial class Canvas
{
    /// <summary>Hides what is drawn outside of a box, until <see cref="PopClip"/>. At soft edges everything fades away.</summary>
    public void PushClip(Box box, float softnessX = 0, float softnessY = 0)
    {
        list.PushClip(Scaled(box), softnessX * Scale, softnessY * Scale);
    }

    public void PopClip() => list.PopClip();

    /// <summary>Moves, scales or turns what follows, until <see cref="PopFrame"/>. Letters stay sharp only if it moves by whole pixels.</summary>
    public void PushFrame(Matrix3x2 frame)
    {
        frame.M31 *= Scale;
        frame.M32 *= Scale;
        if (frame is { M11: 1, M22: 1, M12: 0, M21: 0 })
        {
            frame.M31 = MathF.Round(frame.M31);
            frame.M32 = MathF.Round(frame.M32);
        }
        list.PushFrame(frame);
    }

    public void PopFrame() => list.PopFrame();

    /// <summary>Multiplies all that follows with a colour (mostly to fade it) and may take its own colours away.</summary>
    public void PushLook(SKColor colour, float grey = 0) => list.PushLook(new Look(colour, grey));

    /// <param name="opacity">0 to 1.</param>
    public void PushOpacity(float opacity) => PushLook(SKColors.White.Fade((int)(Math.Clamp(opacity, 0, 1) * 255)));

    public bool IsFaded => list.IsFaded;

    public void PopLook() => list.PopLook();
}
