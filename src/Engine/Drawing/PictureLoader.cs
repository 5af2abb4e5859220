using SkiaSharp;

namespace Dravo.Engine.Drawing;

/// <summary>Large pictures from files, such as maps. Each is read when it is first drawn and then kept.</summary>
public static class PictureLoader
{
    private static readonly Dictionary<string, Task<Texture?>> s_known = [];

    /// <summary>Reads a picture beside the game that will be wanted soon, so that no frame waits for it.</summary>
    public static void Expect(string path)
    {
        if (!s_known.ContainsKey(path)) s_known.Add(path, Task.Run(() => Load(path)));
    }

    /// <returns>Null for a file that is missing or no picture, which is logged once.</returns>
    public static Texture? Find(string path)
    {
        if (!s_known.TryGetValue(path, out Task<Texture?>? picture)) s_known.Add(path, picture = Task.FromResult(Load(path)));
        return picture.Result;
    }

    /// <summary>Reads it anew. Any thread may do so.</summary>
    public static Texture? Load(string path)
    {
        using SKCodec? codec = SKCodec.Create(path);
        if (codec is null)
        {
            Log.Warning($"there is no picture {path}");
            return null;
        }
        SKImageInfo info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        byte[] pixels = new byte[info.BytesSize];
        unsafe
        {
            fixed (byte* start = pixels) codec.GetPixels(info, (nint)start);
        }
        return new Texture(info.Width, info.Height) { Pixels = pixels };
    }
}
