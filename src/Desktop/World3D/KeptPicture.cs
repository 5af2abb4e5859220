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
        // In quarters: the whole would take 66 MB for a moment, and twice the time.
        (int wide, int high) = ((width + 1) / 2, (height + 1) / 2);
        using Canvas part = new Canvas(wide * 2, high * 2);
        for (int y = 0; y < height; y += high)
        {
            for (int x = 0; x < width; x += wide)
            {
                part.Place = new PictureArea(-x * 2, -y * 2, width * 2, height * 2);
                draw(part);
                part.CopyTo(_picture, CanvasParts.Colour | CanvasParts.Depth, new PictureArea(x, y, wide, high));
            }
        }
    }

    public void CopyTo(Canvas target) => _picture.CopyTo(target, CanvasParts.Colour | CanvasParts.Depth);

    public void Dispose() => _picture.Dispose();
}
