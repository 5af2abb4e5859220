using SkiaSharp;

namespace Dravo.Engine.Drawing;

/// <summary>Large pictures from files, such as maps. Each is read beside the game when it is first wanted; the latest stay.</summary>
public static class PictureLoader
{
    /// <summary>A map takes 15 MB, and eight lands have thirty. Those of a land and its neighbours stay, and the five of the story.</summary>
    private const int Kept = 6;

    private static readonly Dictionary<string, Task<Texture?>> s_known = [];
    private static readonly List<string> s_latest = []; // the one that was wanted last is the last

    /// <summary>What is still to be seen somewhere isn't read again.</summary>
    private static readonly Dictionary<string, WeakReference<Texture>> s_shown = [];

    /// <summary>Whether whoever draws a picture waits until it was read. Photographers want that; players would see the game stand still.</summary>
    public static bool Waits { get; set; }

    /// <summary>Reads a picture that will be wanted soon.</summary>
    public static void Expect(string path)
    {
        s_latest.Remove(path);
        s_latest.Add(path);
        if (s_known.ContainsKey(path)) return;
        s_known.Add(path, s_shown.TryGetValue(path, out WeakReference<Texture>? last) && last.TryGetTarget(out Texture? shown) ? Task.FromResult<Texture?>(shown) : Task.Run(() => Load(path)));
        if (s_latest.Count > Kept) Forget(s_latest[0]);
    }

    /// <summary>Ask before <see cref="Find"/>: between the two it may have been read, and nobody would wait for it any more.</summary>
    public static bool IsReading(string path) => !Waits && s_known.TryGetValue(path, out Task<Texture?>? picture) && !picture.IsCompleted;

    /// <returns>Null while it is being read, and for a file that is missing or no picture, which is logged.</returns>
    public static Texture? Find(string path)
    {
        Expect(path);
        Texture? picture = Waits || s_known[path].IsCompleted ? s_known[path].Result : null;
        if (picture is not null) s_shown[path] = new WeakReference<Texture>(picture);
        return picture;
    }

    /// <summary>Gives its memory back; whoever wants the picture again has it read again.</summary>
    public static void Forget(string path)
    {
        s_known.Remove(path);
        s_latest.Remove(path);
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
