using System.Numerics;
using System.Runtime.InteropServices;
using Dravo.Desktop.Shots;
using Dravo.Desktop.Window;
using Dravo.Desktop.World3D;
using Dravo.Engine;
using Dravo.Engine.Drawing;
using Dravo.Engine.Figures;
using Dravo.Engine.Reading;
using SkiaSharp;

namespace Dravo.Desktop.Studio;

/// <summary>A picture of one figure or building by itself, on a clear ground and in the studio's light.</summary>
/// <param name="Corners">All that is seen.</param>
/// <param name="EnterWorld">Puts it into the empty world.</param>
/// <param name="Find">Finds the view that shows it in a picture of this aspect.</param>
public sealed record StudioShot(IReadOnlyList<Corner> Corners, Action<Engine.World> EnterWorld, Func<float, View> Find)
{
    /// <summary>A picture is taken larger and then shrunk, for even edges.</summary>
    private const int Oversampling = 2;

    public Likeness FindLikeness(int width, int height) => Likeness.Of(Corners, Find((float)width / height));

    public void Save(string path, int width, int height)
    {
        using World world = new Engine.World(new GameClock(isManual: true));
        using WorldRenderer renderer = new WorldRenderer(world, isSimple: false);
        EnterWorld(world);
        View view = Find((float)width / height);
        Texture target = new Texture(width * Oversampling, height * Oversampling);
        Camera camera = new SceneObject("Eye").AddComponent<Camera>();
        (camera.FieldOfView, camera.Target) = (View.Opening, target);
        camera.Object.Position = Handedness.Flip(view.Eye);
        camera.Object.SetForward(Handedness.Flip(view.Forward));
        if (!world.Visuals.Renderers.All(thing => Visuals.Sees(camera, thing))) throw new ContentException($"{path} would be empty: the middle of the figure is far outside");
        GameWindow.BeginPicture();
        renderer.Draw();
        using SKBitmap large = new SKBitmap(new SKImageInfo(target.Width, target.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        Marshal.Copy(target.ReadBack!(), 0, large.GetPixels(), large.ByteCount);
        using SKBitmap picture = large.Resize(large.Info.WithSize(width, height), new SKSamplingOptions(SKFilterMode.Linear));
        PictureFile.Save(picture, path);
        GameWindow.EndPicture();
        Console.WriteLine($"{path}  {FindLikeness(width, height)}");
    }
}
