using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>
/// Scenery that does not move, as a picture with depth. Figures drawn on top still disappear behind trees.
/// While the camera stands still it is drawn at twice the size, so that its edges are smooth at no cost.
/// </summary>
public sealed class KeptPicture(int width, int height) : IDisposable
{
    private const int Oversampling = 2;

    private readonly Canvas _picture = new(width, height);
    private Canvas? _large;

    /// <summary>Draw the scenery between this and <see cref="Finish"/>.</summary>
    public Canvas Open(bool isFine)
    {
        Canvas canvas = isFine ? _large ??= new Canvas(width * Oversampling, height * Oversampling) : _picture;
        canvas.Open();
        return canvas;
    }

    public void Finish(Canvas canvas)
    {
        Canvas.Close();
        if (canvas == _picture) return;
        canvas.CopyTo(_picture);
        Framebuffers.Shrink(canvas.Framebuffer, _picture.Framebuffer, (canvas.Width, canvas.Height), (width, height), Framebuffers.Depth);
        Rlgl.DisableFramebuffer();
        _large?.Dispose();
        _large = null;
    }

    /// <summary>Call while the target is open for drawing.</summary>
    public void CopyTo(Canvas target) =>
        Framebuffers.Copy(_picture.Framebuffer, target.Framebuffer, width, height, Framebuffers.Colour | Framebuffers.Depth);

    public void Dispose()
    {
        _picture.Dispose();
        _large?.Dispose();
    }
}
