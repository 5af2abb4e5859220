/*
 * Swaps a function's address for another in the writable memory of the loaded libraylib.so, so
 * that calls through that slot land elsewhere. Replace puts both addresses into static fields,
 * where Search reads them while the system walks through the loaded libraries. The fields hold one
 * pair, so two calls must not overlap.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Dravo.Desktop.Window.Input;

/// <summary>The window library's own variables on Linux, among them the addresses of the system's functions that it has looked up.</summary>
internal static unsafe partial class LibraryTable
{
    private const uint Loaded = 1;
    private const uint Writable = 2;

    private static nint s_before;
    private static nint s_after;

    /// <summary>From now on the library calls another function.</summary>
    public static void Replace(nint function, nint by)
    {
        (s_before, s_after) = (function, by);
        if (dl_iterate_phdr(&Search, 0) == 0) throw new InvalidOperationException("The window library calls the system in another way than before: nobody would hear the keys.");
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Search(Library* library, nuint size, nint unused)
    {
        if (Marshal.PtrToStringUTF8(library->Name)?.EndsWith("libraylib.so", StringComparison.Ordinal) != true) return 0;
        for (int i = 0; i < library->PieceCount; i++)
        {
            Piece piece = library->Pieces[i];
            // Only what is mapped and writable is searched: writing to a read-only piece would
            // crash the process.
            if (piece.Kind != Loaded || (piece.Rights & Writable) == 0) continue;
            // Rounds up to a whole pointer, as addresses lie aligned: with 8 bytes, 0x1003 becomes
            // 0x1008.
            nint* first = (nint*)((library->Start + piece.Start + sizeof(nint) - 1) & -sizeof(nint));
            for (nint* at = first; at + 1 <= (nint*)(library->Start + piece.Start + piece.Length); at++)
            {
                if (*at != s_before) continue;
                *at = s_after;
                // Ends the walk at the first match and becomes the result that Replace checks; 0
                // goes on to the next library.
                return 1;
            }
        }
        return 0;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Library
    {
        public nint Start;
        public nint Name;
        public Piece* Pieces;
        public ushort PieceCount;
    }

    /// <summary>
    /// Rights comes second only in the 64-bit ELF layout.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Piece
    {
        public uint Kind;
        public uint Rights;
        public nint PlaceInFile;
        public nint Start;
        public nint PhysicalStart;
        public nint LengthInFile;
        public nint Length;
        public nint Alignment;
    }

    [LibraryImport("libc")]
    private static partial int dl_iterate_phdr(delegate* unmanaged[Cdecl]<Library*, nuint, nint, int> look, nint argument);
}
