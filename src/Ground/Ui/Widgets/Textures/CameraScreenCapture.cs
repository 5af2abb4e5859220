using System.Runtime.InteropServices;
using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Client;

/// <summary>Takes pictures of what the camera on its object draws into its target.</summary>
public sealed class CameraScreenCapture : Component
{
    /// <summary>None while no graphics card draws the camera's picture.</summary>
    public static Texture? RTImage(Camera cam) => cam.Target is { ReadBack: { } read } target
        ? new Texture(target.Width, target.Height) { Pixels = read() }
        : null;

    public void SaveRenderTexture(string filename)
    {
        if (RTImage(Object.GetComponent<Camera>()!) is not { Pixels: { } pixels } picture) return;
        SKImageInfo info = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using SKImage image = SKImage.FromPixelCopy(info, MemoryMarshal.AsBytes(pixels.AsSpan()));
        using SKData png = image.Encode(SKEncodedImageFormat.Png, 100);
        using FileStream file = File.Create(filename);
        png.SaveTo(file);
    }
}
