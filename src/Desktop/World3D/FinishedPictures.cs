namespace Dravo.Desktop.World3D;

/// <summary>
/// Where the processor draws on Linux, the driver (llvmpipe, seen in Mesa 22.3 and 25.0) gives back the memory of a finished picture's lock
/// while one of its own threads may still be letting go of it. That thread then writes into whatever lies there by now, and the game
/// crashes once in many hours. So the locks are kept until other pictures have been drawn; only the steps within a single call to the
/// driver, such as a texture's smaller copies, can't be kept.
/// </summary>
internal static unsafe class FinishedPictures
{
    private const int CommandsComplete = 0x9117;

    /// <summary>The pictures of several frames; a thread is through with one before it begins the next.</summary>
    private static readonly nint[] s_kept = new nint[256];

    private static readonly delegate* unmanaged<int, int, nint> s_keep = (delegate* unmanaged<int, int, nint>)Find("glFenceSync");
    private static readonly delegate* unmanaged<nint, void> s_release = (delegate* unmanaged<nint, void>)Find("glDeleteSync");

    private static int s_next;

    /// <summary>Call it when the drawing moves on to another picture.</summary>
    public static void KeepLast()
    {
        if (s_keep is null || s_release is null) return;
        ref nint oldest = ref s_kept[s_next];
        if (oldest != 0) s_release(oldest);
        oldest = s_keep(CommandsComplete, 0);
        s_next = (s_next + 1) % s_kept.Length;
    }

    private static nint Find(string function) => OperatingSystem.IsLinux() && GraphicsCard.IsMissing ? GraphicsCard.Find(function) : 0;
}
