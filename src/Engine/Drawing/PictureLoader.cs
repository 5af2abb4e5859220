using SkiaSharp;

namespace Dravo.Engine.Drawing;

/// <summary>Large pictures from files, such as maps. Each is read beside the game when it is wanted, and goes as all <see cref="Leftovers"/> do.</summary>
public static class PictureLoader
{
    private static readonly Dictionary<string, Texture?> s_known = [];

    /// <summary>Whether whoever draws a picture waits until it was read. Photographers want that; players would see the game stand still.</summary>
    public static bool Waits { get; set; }

    /// <summary>Reads a picture that will be wanted soon.</summary>
    public static void Expect(string path)
    {
        if (!s_known.TryGetValue(path, out Texture? picture)) s_known.Add(path, picture = Open(path));
        if (picture?.Read() == true) Leftovers.Shared.Add(picture); // until it is shown
    }

    /// <summary>Ask before <see cref="Find"/>: between the two it may have been read, and nobody would wait for it any more.</summary>
    public static bool IsReading(string path) => !Waits && s_known.GetValueOrDefault(path) is { IsReading: true };

    /// <returns>Null while it is being read, and for a file that is missing or no picture, which is logged once.</returns>
    public static Texture? Find(string path)
    {
        Expect(path);
        return IsReading(path) ? null : s_known[path];
    }

    /// <summary>Any thread may do so.</summary>
    public static Texture? Open(string path)
    {
        using SKCodec? codec = SKCodec.Create(path);
        if (codec is not null) return new Texture(codec.Info.Width, codec.Info.Height) { Source = () => Load(path) };
        Log.Warning($"there is no picture {path}");
        return null;
    }

    private static BriefMemory? Load(string path)
    {
        using SKCodec? codec = SKCodec.Create(path);
        if (codec is null) return null;
        SKImageInfo info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        BriefMemory pixels = new BriefMemory(info.BytesSize);
        if (codec.GetPixels(info, pixels.Start) is var result && result != SKCodecResult.Success) Log.Warning($"{path} can't be read to its end: {result}");
        return pixels;
    }
}
