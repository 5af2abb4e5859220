using Dravo.Engine.Drawing;
using Dravo.Engine.Scenes;
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>A place of the world in a frame of brass: what is shown large on a page stands in it. <c>tools/places/make</c> takes the pictures of content/places.</summary>
[Element("place")]
public sealed class XPlace : XFilePicture
{
    private const float Frame = 3;

    /// <summary>How far down the part lies that every frame shows: there is the ground on which somebody stands.</summary>
    private const float Ground = 0.68f;

    /// <summary>The name of its file.</summary>
    [Layout]
    public string picture
    {
        get;
        set => Change(ref field, value);
    } = "";

    protected override string File => picture.Length == 0 ? "" : FileOf(picture);

    /// <summary>Shows where a fight will take place.</summary>
    public void ShowField(string scene) => picture = PictureOf(scene);

    /// <summary>The picture of a battlefield; scenes that differ by their names only share one.</summary>
    public static string PictureOf(string scene) => SceneLibrary.Shared.Has(scene) ? Path.GetFileNameWithoutExtension(SceneLibrary.Shared.PathOf(scene)) : "";

    public static string FileOf(string picture) => ContentFolder.At("places", picture + ".webp");

    protected override void Draw(StyleKit kit, Box box) => base.Draw(kit, kit.Panels.Frame(box, Frame));

    /// <summary>Fills the frame; what does not fit is cut off.</summary>
    protected override void DrawPicture(StyleKit kit, Box box, Texture picture)
    {
        float scale = MathF.Max(box.Width / picture.Width, box.Height / picture.Height);
        (float width, float height) = (box.Width / picture.Width / scale, box.Height / picture.Height / scale);
        kit.Canvas.Draw(picture, box, new Box((1 - width) / 2, (1 - height) * Ground, width, height));
    }
}
