using Dravo.Engine.Drawing;
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>Shows a large picture out of a file. It is read beside the game and comes into view by itself.</summary>
public abstract class XFilePicture : Widget
{
    /// <summary>Empty for none.</summary>
    protected abstract string File { get; }

    protected override void Draw(StyleKit kit, Box box)
    {
        base.Draw(kit, box);
        if (File.Length == 0) return;
        PictureLoader.Expect(File);
        if (PictureLoader.IsReading(File)) StartRoutine(AwaitPicture());
        else if (PictureLoader.Find(File) is { } picture) DrawPicture(kit, box, picture);
    }

    protected abstract void DrawPicture(StyleKit kit, Box box, Texture picture);

    private IEnumerator AwaitPicture()
    {
        while (PictureLoader.IsReading(File)) yield return null;
        Redraw();
    }
}
