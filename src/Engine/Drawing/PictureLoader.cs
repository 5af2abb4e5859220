using SkiaSharp;

namespace Dravo.Engine.Drawing;

/// <summary>Large pictures from files, such as maps. Each is read beside the game when it is first wanted, and then kept.</summary>
public static class PictureLoader
{
    private static readonly Dictionary<string, Task<Texture?>> s_known = [];

    /// <summary>Whether whoever draws a picture waits until it was read. Photographers want that; players would see the game stand still.</summary>
    public static bool Waits { get; set; }

    /// <summary>Reads a picture that will be wanted soon.</summary>
    public static void Expect(string path)
    {
        if (!s_known.ContainsKey(path)) s_known.Add(path, Task.Run(() => Load(path)));
    }

    /// <summary>Ask before <see cref="Find"/>: between the two it may have been read, and nobody would wait for it any more.</summary>
    public static bool IsReading(string path) => !Waits && s_known.TryGetValue(path, out Task<Texture?>? picture) && !picture.IsCompleted;

    /// <returns>Null while it is being read, and for a file that is missing or no picture, which is logged once.</returns>
    public static Texture? Find(string path)
    {
        Expect(path);
        return Waits || s_known[path].IsCompleted ? s_known[path].Result : null;
    }

    /// <summary>Gives its memory back; whoever wants the picture again has it read again.</summary>
    public static void Forget(string path) => s_known.Remove(path);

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
