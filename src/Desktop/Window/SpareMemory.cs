using System.Runtime.InteropServices;

namespace Dravo.Desktop.Window;

/// <summary>
/// Sees to it that the system gets back what the game has done with. By themselves the runtime and the C library keep hundreds of megabytes, in case they
/// are needed again.
/// </summary>
internal static partial class SpareMemory
{
    private const int LargestOfHeap = -3; // M_MMAP_THRESHOLD
    private const int Megabyte = 1 << 20;

    /// <summary>A piece of music and a landscape leave as much behind.</summary>
    private const long MostGarbage = 48 * Megabyte;

    /// <summary>Garbage and gaps between objects. Packing takes some 60 ms, in which the picture stands still.</summary>
    private const long MostWaste = 48 * Megabyte;

    private const float SecondsBetweenLooks = 2;

    private static readonly bool s_hasMalloc = OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out _);
    private static float s_untilNextLook = SecondsBetweenLooks;

    /// <summary>Call it first of all: what is larger, such as a picture, gets memory of its own, which goes back as soon as it is free.</summary>
    public static void Begin()
    {
        if (s_hasMalloc) _ = SetMalloc(LargestOfHeap, Megabyte);
    }

    /// <summary>Call it each frame. What there is to do is done beside the game.</summary>
    public static void Update(float seconds)
    {
        if ((s_untilNextLook -= seconds) > 0) return;
        s_untilNextLook = SecondsBetweenLooks;
        GCMemoryInfo beside = GC.GetGCMemoryInfo(GCKind.Background), whole = GC.GetGCMemoryInfo(GCKind.FullBlocking);
        GCMemoryInfo last = beside.Index > whole.Index ? beside : whole;
        if (GC.GetTotalMemory(forceFullCollection: false) - (last.HeapSizeBytes - last.FragmentedBytes) > MostGarbage) _ = Task.Run(GiveBack);
    }

    /// <summary>Call it when nobody sees the game.</summary>
    public static void Pack()
    {
        GCMemoryInfo last = GC.GetGCMemoryInfo(GCKind.Any);
        if (last.TotalCommittedBytes - (last.HeapSizeBytes - last.FragmentedBytes) > MostWaste) GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    private static void GiveBack()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        if (s_hasMalloc) _ = Trim(0);
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetMalloc(int setting, int value);

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);
}
