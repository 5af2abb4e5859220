using System.Runtime.InteropServices;

namespace Dravo.Desktop.Sound;

/// <summary>The sound library of Linux.</summary>
internal static unsafe class Alsa
{
    private const string Cards = "/proc/asound";

    /// <summary>On a machine without a sound card it would fill the terminal with complaints; with one, they tell something.</summary>
    public static void KeepQuietWithoutCard()
    {
        if (!OperatingSystem.IsLinux() || (Directory.Exists(Cards) && Directory.EnumerateDirectories(Cards, "card*").Any())) return;
        if (NativeLibrary.TryLoad("libasound.so.2", out nint library) && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out nint set))
            ((delegate* unmanaged<delegate* unmanaged<byte*, int, byte*, int, byte*, void>, int>)set)(&Ignore);
    }

    /// <summary>The values for the message's gaps follow its text; nobody reads them.</summary>
    [UnmanagedCallersOnly]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* message) { }
}
