using System.Runtime.InteropServices;

namespace Dravo.Desktop.Window;

/// <summary>
/// Gives the system back what a place has left behind. By themselves the runtime and the C library keep hundreds of megabytes, in case they need
/// them again.
/// </summary>
internal static partial class SpareMemory
{
    private const int LargestOfHeap = -3; // M_MMAP_THRESHOLD
    private const int Megabyte = 1 << 20;

    /// <summary>
    /// Call it first of all. What is larger gets memory of its own from Linux, which goes back as soon as it is free. By itself the C library learns to
    /// lay pictures of 30 MB among small things, and keeps their room.
    /// </summary>
    public static void Begin()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out _)) _ = SetMalloc(LargestOfHeap, Megabyte);
    }

    /// <summary>Call it when a new place has taken the room of another; it is done beside the game.</summary>
    public static void GiveBack() => Task.Run(static () =>
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out _)) _ = Trim(0);
    });

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetMalloc(int setting, int value);

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);
}
