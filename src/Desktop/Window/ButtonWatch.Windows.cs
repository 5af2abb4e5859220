/*
 * Puts Take in place of the window's own message procedure, so left-button messages land in
 * s_turns, from which TryTake reads them. The window must be open first, since its handle is
 * needed.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>On Windows the system sends them to the window itself, whose messages pass through here.</summary>
internal sealed unsafe partial class ButtonWatch
{
    private const int MessageTaker = -4;
    private const uint LeftButtonDown = 0x201;
    private const uint LeftButtonUp = 0x202;

    /// <summary>
    /// The procedure that Take replaced, as SetWindowLongPtr returned it; Take calls it.
    /// </summary>
    private static nint s_taker;

    private static ButtonWatch BeginOnWindows()
    {
        s_taker = SetWindowLongPtr((nint)Raylib.GetWindowHandle(), MessageTaker, (nint)(delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint>)&Take);
        return new ButtonWatch();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint Take(nint window, uint message, nint keys, nint place)
    {
        if (message is LeftButtonDown or LeftButtonUp)
        {
            // The low 16 bits are x, the next 16 y, both signed: 0x0010FFFF gives (-1, 16), left
            // of the window's client area. Adding the window's position makes it a desktop place.
            s_turns.Enqueue(new ButtonTurn(message == LeftButtonDown, Raylib.GetWindowPosition() + new Vector2((short)place, (short)(place >> 16))));
        }
        // Passes on button messages too, else the window library would miss them.
        return CallWindowProc(s_taker, window, message, keys, place);
    }

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLongPtr(nint window, int which, nint value);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint CallWindowProc(nint taker, nint window, uint message, nint keys, nint place);
}
