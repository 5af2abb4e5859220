using System.Numerics;
using Dravo.Desktop.Graphics;

namespace Dravo.Desktop.Window;

/// <summary>When a whole page gives way to another, the last picture of the old one fades away over the new one, as soon as its place is there.</summary>
public sealed class PageFade : IDisposable
{
    private const float Length = 0.16f;

    private readonly PicturePass _pass = new();
    private Canvas? _last;
    private float _left;

    public void Begin()
    {
        if (_left <= 0) _left = Length;
    }

    /// <summary>Call when all is drawn and nothing is shown yet.</summary>
    public void Draw(float seconds)
    {
        Canvas window = Canvas.Window;
        if (_last is null || (_last.Width, _last.Height) != (window.Width, window.Height))
        {
            _last?.Dispose();
            _last = new Canvas(window.Width, window.Height, CanvasParts.Colour);
            _left = 0;
        }
        if (_left > 0)
        {
            _pass.Draw(window, _last.Texture, new Vector4(0, 0, 1, 1), _left / Length);
            if (!Engine.Drawing.PageBackdrop.IsReading) _left -= MathF.Min(seconds, Length / 4); // building the new page took its time
        }
        // Also when a fade has just ended: the next page may come before the next picture.
        if (_left <= 0) window.CopyTo(_last);
    }

    public void Dispose()
    {
        _last?.Dispose();
        _pass.Dispose();
    }
}
