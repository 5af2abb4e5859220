using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>
/// Scenery that does not move, as a picture with depth, for as long as the camera stands still. Figures drawn on top still
/// disappear behind trees. It is drawn at twice the size, so that its edges are smooth at no cost.
/// </summary>
public sealed class KeptPicture(int width, int height) : IDisposable
{
    private readonly Canvas _picture = new(width, height);

    /// <summary>Stays for the next time: its memory costs more than what is drawn into it.</summary>
    private Canvas? _large;

    public void Paint(Action<Canvas> draw)
    {
        Canvas large = _large ??= new Canvas(width * 2, height * 2);
        large.Open();
        draw(large);
        Canvas.Close();
        large.CopyTo(_picture);
        Framebuffers.Scale(large.Framebuffer, _picture.Framebuffer, (large.Width, large.Height), (width, height), Framebuffers.Depth);
        Rlgl.DisableFramebuffer();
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
