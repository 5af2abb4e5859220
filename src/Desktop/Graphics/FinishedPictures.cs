using Silk.NET.OpenGL;

namespace Dravo.Desktop.Graphics;

/// <summary>
/// Where the processor draws on Linux, the driver (llvmpipe, seen in Mesa 22.3 and 25.0) gives back the memory of a finished picture's lock
/// while one of its own threads may still be letting go of it. That thread then writes into whatever lies there by now, and the game
/// crashes once in many hours. So the locks are kept until other pictures have been drawn; only the steps within a single call to the
/// driver, such as a texture's smaller copies, can't be kept.
/// </summary>
internal static class FinishedPictures
{
    /// <summary>The pictures of several frames; a thread is through with one before it begins the next.</summary>
    private static readonly nint[] s_kept = new nint[256];

    private static int s_next;
    private static bool s_isNeeded;

    /// <summary>The locks of a window that was closed went with it.</summary>
    public static void Begin()
    {
        s_isNeeded = OperatingSystem.IsLinux() && GraphicsCard.IsMissing;
        Array.Clear(s_kept);
    }

    /// <summary>Call it when the drawing moves on to another picture.</summary>
    public static void KeepLast()
    {
        if (!s_isNeeded) return;
        ref nint oldest = ref s_kept[s_next];
        if (oldest != 0) GraphicsCard.Api.DeleteSync(oldest);
        oldest = GraphicsCard.Api.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        s_next = (s_next + 1) % s_kept.Length;
    }
}
