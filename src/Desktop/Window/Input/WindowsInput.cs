using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Dravo.Engine;
using Raylib_cs;

namespace Dravo.Desktop.Window.Input;

/// <summary>
/// Hears each message before the window library does, which loses clicks, letters and steps of the wheel in a slow frame. A key that an input
/// method has taken has a code that no key has.
/// </summary>
internal static unsafe partial class WindowsInput
{
    private const int MessageTaker = -4;
    private const float WheelStep = 120;

    private static InputFeed? s_feed;
    private static nint s_taker;
    private static char s_firstHalf;

    /// <summary>Call it when the window has opened.</summary>
    public static void Begin(InputFeed feed)
    {
        s_feed = feed;
        s_taker = SetWindowLongPtr((nint)Raylib.GetWindowHandle(), MessageTaker, (nint)(delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint>)&Take);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint Take(nint window, uint message, nint what, nint place)
    {
        const int shift = 0x10, control = 0x11, alt = 0x12;
        InputFeed feed = s_feed!;
        if (message is 0x100 or 0x104 or 0x201) feed.Hold(GetKeyState(shift) < 0, GetKeyState(control) < 0, GetKeyState(alt) < 0);
        switch (message)
        {
            case 0x100 or 0x104: feed.Press(KeyOf((int)what)); break; // the second is for keys that are pressed with Alt
            case 0x101 or 0x105: feed.Release(KeyOf((int)what)); break;
            case 0x102: Write((char)what); break;
            case 0x109 when Rune.IsValid((int)what) && what != 0xffff: feed.Write(new Rune((int)what).ToString()); break; // some input methods; 0xffff only asks whether they may
            case 0x201 or 0x202: feed.Turn(message == 0x201, GameWindow.ToPixels(new Vector2((short)place, (short)(place >> 16)))); break;
            case 0x20a: feed.Roll((short)(what >> 16) / WheelStep); break;
            case 0x20e: feed.Roll(-(short)(what >> 16) / WheelStep, isSideways: true); break;
        }
        return CallWindowProc(s_taker, window, message, what, place);
    }

    /// <summary>Emoji and rare letters come in two halves.</summary>
    private static void Write(char letter)
    {
        if (char.IsHighSurrogate(letter)) s_firstHalf = letter;
        else if (!char.IsLowSurrogate(letter)) s_feed!.Write(letter.ToString());
        else if (s_firstHalf != 0) s_feed!.Write($"{s_firstHalf}{letter}");
    }

    private static Key KeyOf(int code) => code switch
    {
        >= 'A' and <= 'Z' => Key.A + (code - 'A'),
        >= 0x70 and < 0x7c => Key.F1 + (code - 0x70),
        0x08 => Key.Backspace,
        0x09 => Key.Tab,
        0x0d => Key.Enter,
        0x1b => Key.Escape,
        0x20 => Key.Space,
        0x23 => Key.End,
        0x24 => Key.Home,
        0x25 => Key.Left,
        0x26 => Key.Up,
        0x27 => Key.Right,
        0x28 => Key.Down,
        0x2e => Key.Delete,
        _ => Key.None,
    };

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLongPtr(nint window, int which, nint value);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint CallWindowProc(nint taker, nint window, uint message, nint keys, nint place);

    [LibraryImport("user32.dll")]
    private static partial short GetKeyState(int key);
}
