using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Ui;

/// <summary>Paints one widget after the other: skips what can't be seen, and applies pose, alpha and tint around its own drawing.</summary>
internal readonly struct WidgetBrush(DrawingBoard board, UiRoot root, Box clip)
{
    /// <summary>Shadows and glows stand out of their boxes.</summary>
    private const float Overhang = 50;

    public void Paint(Widget widget, float alpha)
    {
        Canvas canvas = board.Canvas;
        Matrix4x4 pose = widget.Object.ToWorld;
        Vector2 pivot = root.ToCanvas(pose.Translation);
        Vector2 size = widget.ActualSize;
        Vector2 low = widget.LocalBottomLeft;
        Box box = new Box(pivot.X + low.X, pivot.Y - low.Y - size.Y, size.X, size.Y);
        // The face of a pressed button goes down, and what stands on it with it.
        if (widget.ButtonAbove is { Drop: > 0 } pressed && pressed.Object != widget.Object) box = box.Move(0, pressed.Drop);
        bool isPlain = IsPlain(pose);
        if (isPlain && !Meets(box.Inset(-Overhang))) return;

        SKColor colour = widget.Colour;
        bool hasLook = alpha < 0.999f || colour != SKColors.White || widget.IsGrey;
        if (!isPlain) canvas.PushFrame(AroundPivot(pose, pivot));
        if (hasLook) canvas.PushLook(colour.WithAlpha((byte)(colour.Alpha * Math.Min(alpha, 1))), widget.IsGrey ? 1 : 0);
        try
        {
            widget.Draw(board.Kit, box);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"drawing {widget}");
        }
        if (hasLook) canvas.PopLook();
        if (!isPlain) canvas.PopFrame();
    }

    private bool Meets(Box box) => box.Right > clip.X && box.X < clip.Right && box.Bottom > clip.Y && box.Y < clip.Bottom;

    private static bool IsPlain(in Matrix4x4 pose) =>
        MathF.Abs(pose.M11 - 1) < 0.001f && MathF.Abs(pose.M22 - 1) < 0.001f && MathF.Abs(pose.M12) < 0.001f;

    /// <summary>The canvas' y runs down, so the mixed terms change their sign.</summary>
    private static Matrix3x2 AroundPivot(in Matrix4x4 pose, Vector2 pivot) =>
        Matrix3x2.CreateTranslation(-pivot)
        * new Matrix3x2(pose.M11, -pose.M12, -pose.M21, pose.M22, 0, 0)
        * Matrix3x2.CreateTranslation(pivot);
}
