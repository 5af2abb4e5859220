using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>
/// Scenery that does not move, as a picture with depth. Figures drawn on top still disappear behind trees.
/// While the camera stands still it is drawn at twice the size, so that its edges are smooth at no cost; while the camera
/// moves, at half the size, because it has to be drawn anew each time.
/// </summary>
public sealed class KeptPicture(int width, int height) : IDisposable
{
    private readonly Canvas _picture = new(width, height);
    private readonly Canvas _coarse = new(width / 2, height / 2);

    /// <summary>Draw the scenery between this and <see cref="Finish"/>.</summary>
    public Canvas Open(bool isFine)
    {
        Canvas canvas = isFine ? new Canvas(width * 2, height * 2) : _coarse;
        canvas.Open();
        return canvas;
    }

    public void Finish(Canvas canvas)
    {
        Canvas.Close();
        canvas.CopyTo(_picture);
        Framebuffers.Scale(canvas.Framebuffer, _picture.Framebuffer, (canvas.Width, canvas.Height), (width, height), Framebuffers.Depth);
        Rlgl.DisableFramebuffer();
        if (canvas != _coarse) canvas.Dispose();
    }

    /// <summary>Call while the target is open for drawing.</summary>
    public void CopyTo(Canvas target) =>
        Framebuffers.Copy(_picture.Framebuffer, target.Framebuffer, width, height, Framebuffers.Colour | Framebuffers.Depth);

    public void Dispose()
    {
        _picture.Dispose();
        _coarse.Dispose();
    }
}
