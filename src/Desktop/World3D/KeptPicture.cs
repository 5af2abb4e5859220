using Dravo.Desktop.Graphics;

namespace Dravo.Desktop.World3D;

/// <summary>
/// Scenery that does not move, as a picture with depth, for as long as the camera stands still. Figures drawn on top still
/// disappear behind trees. It is drawn at twice the size, so that its edges are smooth at no cost.
/// </summary>
public sealed class KeptPicture(int width, int height) : IDisposable
{
    private readonly Canvas _picture = new(width, height);

    public void Paint(Action<Canvas> draw)
    {
        using Canvas large = new Canvas(width * 2, height * 2); // 66 MB, and nobody looks at it again
        draw(large);
        large.CopyTo(_picture, CanvasParts.Colour | CanvasParts.Depth);
    }

    public void CopyTo(Canvas target) => _picture.CopyTo(target, CanvasParts.Colour | CanvasParts.Depth);

    public void Dispose() => _picture.Dispose();
}
