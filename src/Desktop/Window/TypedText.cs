using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Dravo.Desktop.Window;

/// <summary>
/// What an input method gives and takes on Linux. The window library reports a key also when the list of Chinese or Japanese words has
/// taken it, and keeps 16 letters of a sentence. It calls the system through a table of its own, in which this class puts itself.
/// </summary>
internal static unsafe class TypedText
{
    private const int KeyPress = 2;
    private const int KeyRelease = 3;
    private const int ControlOrAlt = 4 | 8;

    private static readonly Queue<(string Text, bool IsHandedOver)> s_letters = new();
    private static delegate* unmanaged[Cdecl]<KeyEvent*, nuint, int> s_filter;
    private static delegate* unmanaged[Cdecl]<nint, KeyEvent*, byte*, int, nuint*, int*, int> s_lookUp;

    /// <summary>Whether the letters come from here.</summary>
    public static bool IsHeard { get; private set; }

    /// <summary>Call it when the window has opened.</summary>
    public static void Begin()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libX11.so.6", out nint x11)) return;
        nint filter = NativeLibrary.GetExport(x11, "XFilterEvent"), lookUp = NativeLibrary.GetExport(x11, "Xutf8LookupString");
        if (Find(filter) is not { } filterSlot || Find(lookUp) is not { } lookUpSlot) return;
        s_filter = (delegate* unmanaged[Cdecl]<KeyEvent*, nuint, int>)filter;
        s_lookUp = (delegate* unmanaged[Cdecl]<nint, KeyEvent*, byte*, int, nuint*, int*, int>)lookUp;
        *(nint*)filterSlot = (nint)(delegate* unmanaged[Cdecl]<KeyEvent*, nuint, int>)&Filter;
        *(nint*)lookUpSlot = (nint)(delegate* unmanaged[Cdecl]<nint, KeyEvent*, byte*, int, nuint*, int*, int>)&LookUp;
        IsHeard = true;
    }

    /// <summary>What the next key has written, maybe nothing; or all that an input method has handed over at once.</summary>
    /// <param name="ofKey">False: only what was handed over before the next key was pressed.</param>
    public static bool TryTake(bool ofKey, out string text)
    {
        text = "";
        if (!s_letters.TryPeek(out (string Text, bool IsHandedOver) next) || !(ofKey || next.IsHandedOver)) return false;
        text = s_letters.Dequeue().Text;
        return true;
    }

    /// <summary>Looks through the window library's variables for the place that has this function's address.</summary>
    private static nint? Find(nint function)
    {
        nint end = 0;
        foreach (string line in File.ReadLines("/proc/self/maps"))
        {
            string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            nint[] range = [.. words[0].Split('-').Select(static side => nint.Parse(side, NumberStyles.HexNumber, CultureInfo.InvariantCulture))];
            bool isOwn = line.EndsWith("libraylib.so", StringComparison.Ordinal);
            if (!isOwn && (range[0] != end || words.Length > 5)) continue; // what begins empty follows without a name
            end = range[1];
            if (!words[1].StartsWith("rw", StringComparison.Ordinal)) continue;
            for (nint at = range[0]; at < range[1]; at += sizeof(nint))
                if (*(nint*)at == function) return at;
        }
        return null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Filter(KeyEvent* e, nuint window)
    {
        int isTaken = s_filter(e, window);
        if (isTaken != 0 && e->Type is (KeyPress or KeyRelease)) e->Window = 0; // of no window, so nobody hears of it; what is not wanted there comes again
        return isTaken;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int LookUp(nint context, KeyEvent* e, byte* buffer, int size, nuint* symbol, int* status)
    {
        const int none = 1, overflow = -1, letters = 2, both = 4;
        int count = s_lookUp(context, e, buffer, size, symbol, status);
        if (*status == overflow) return count; // asks again with more room
        string text = *status is letters or both && (e->State & ControlOrAlt) == 0 ? Marshal.PtrToStringUTF8((nint)buffer, count) : "";
        s_letters.Enqueue((string.Concat(text.Where(static sign => !char.IsControl(sign))), e->Key == 0));
        *status = none;
        return 0;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct KeyEvent
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(32)] public nuint Window;
        [FieldOffset(80)] public uint State;
        [FieldOffset(84)] public uint Key;
    }
}
