using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Dravo.Engine.Drawing;

/// <summary>
/// The place in which a full page stands. Only one such page is in view, so all places share one picture: each is read over the last one, beside
/// the game, and comes into view by itself. New pixels for each page would be 3 MB of garbage that is felt when the page opens.
/// </summary>
public static class PageBackdrop
{
    /// <summary>As <c>tools/backdrops/make</c> takes them.</summary>
    private static readonly SKImageInfo s_format = new(1152, 648, SKColorType.Rgba8888, SKAlphaType.Premul);

    /// <summary>A page's ground until the first place was read.</summary>
    private static readonly SKColor s_night = new(0x1A, 0x20, 0x45);

    private static volatile string s_file = "";
    private static Task s_reading = Task.CompletedTask;

    public static Texture Shared { get; } = new(s_format.Width, s_format.Height) { Pixels = MakeNight(new byte[s_format.BytesSize]) };

    /// <summary>Until then the last place is still there.</summary>
    public static bool IsReading => !s_reading.IsCompleted;

    /// <summary>Call it beside the game: 3 MB of new memory would be felt when the first page opens.</summary>
    public static void Prepare() => RuntimeHelpers.RunClassConstructor(typeof(PageBackdrop).TypeHandle);

    /// <summary>Tells which place is in view.</summary>
    public static void Show(string file)
    {
        if (file != s_file)
        {
            s_file = file;
            s_reading = s_reading.ContinueWith(_ => Read(file), TaskScheduler.Default);
        }
        if (PictureLoader.Waits) s_reading.Wait();
    }

    private static unsafe void Read(string file)
    {
        if (file != s_file) return; // the player is further on
        byte[] pixels = Shared.Pixels!;
        using SKCodec? codec = SKCodec.Create(file);
        fixed (byte* start = pixels)
        {
            if (codec?.GetPixels(s_format, (nint)start) != SKCodecResult.Success)
            {
                Log.Warning($"{file} is no picture of {s_format.Width} × {s_format.Height}");
                MakeNight(pixels);
            }
        }
        Shared.TellChanged();
    }

    private static byte[] MakeNight(byte[] pixels)
    {
        MemoryMarshal.Cast<byte, (byte, byte, byte, byte)>(pixels.AsSpan()).Fill((s_night.Red, s_night.Green, s_night.Blue, s_night.Alpha));
        return pixels;
    }
}
