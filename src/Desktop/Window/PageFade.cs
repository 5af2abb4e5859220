using Dravo.Desktop.World3D;
using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>When a whole page gives way to another, the last picture of the old one fades away over the new one.</summary>
public sealed class PageFade : IDisposable
{
    private const float Length = 0.16f;

    private Canvas? _last;
    private float _left;

    public void Begin()
    {
        if (_left <= 0) _left = Length;
    }

    /// <summary>Call when all is drawn and nothing is shown yet.</summary>
    public void Draw(float seconds)
    {
        (int width, int height) = GameWindow.PixelSize;
        if (_last is null || _last.Width != width || _last.Height != height)
        {
            _last?.Dispose();
            _last = new Canvas(width, height);
            _left = 0;
        }
        if (_left > 0)
        {
            _last.CopyTo(width, height, _left / Length);
            _left -= MathF.Min(seconds, Length / 4); // building the new page took its time
        }
        else
        {
            Keep(_last);
        }
    }

    public void Dispose() => _last?.Dispose();

    private static void Keep(Canvas picture)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.ColorMask(false, false, false, true);
        Raylib.ClearBackground(Color.Black); // nothing of the window is transparent
        Rlgl.ColorMask(true, true, true, true);
        Framebuffers.Copy(0, picture.Framebuffer, picture.Width, picture.Height, Framebuffers.Colour);
        Rlgl.DisableFramebuffer();
    }
}
