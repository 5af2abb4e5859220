using System.Runtime.InteropServices;

namespace Dravo.Desktop.Window;

/// <summary>Sees to it that Linux gets back what the game has freed. By itself the C library keeps hundreds of megabytes, in case they are needed again.</summary>
internal static partial class SpareMemory
{
    private const int LargestOfHeap = -3; // M_MMAP_THRESHOLD
    private const int Megabyte = 1 << 20;

    /// <summary>Call it first of all: what is larger, such as a picture, gets memory of its own, which goes back as soon as it is free.</summary>
    public static void Begin()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out _)) _ = SetMalloc(LargestOfHeap, Megabyte);
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetMalloc(int setting, int value);
}
