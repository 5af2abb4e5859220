using System.Runtime.InteropServices;
using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>
/// What is written on the keys. The window library names them by their places on an American keyboard, but whoever presses Ctrl+Z
/// means the key with the Z, which lies elsewhere in Germany, as the A does in France.
/// </summary>
internal static partial class KeyboardLayout
{
    /// <summary>The numbers that all PC keyboards give to their keys, row by row.</summary>
    private static readonly (int First, string Keys)[] s_rows = [(16, "QWERTYUIOP[]"), (30, "ASDFGHJKL;'`"), (43, "\\ZXCVBNM,./")];

    /// <returns>The key itself if it has no Latin letter, as in Russia, or if this system doesn't tell.</returns>
    public static KeyboardKey LetterOn(KeyboardKey key)
    {
        foreach ((int first, string keys) in s_rows)
        {
            int at = keys.IndexOf((char)key);
            if (at >= 0)
            {
                char letter = char.ToUpperInvariant(OperatingSystem.IsWindows() ? OnWindows(first + at) : OperatingSystem.IsLinux() ? OnLinux(first + at) : ' ');
                return letter is >= 'A' and <= 'Z' ? (KeyboardKey)letter : key;
            }
        }
        return key;
    }

    private static char OnWindows(int number)
    {
        const uint keyOfNumber = 1;
        return (char)MapVirtualKey((uint)number, keyOfNumber);
    }

    /// <summary>Asks anew each time: a connection that hears no news would still have the layout of the start.</summary>
    private static char OnLinux(int number)
    {
        const uint ownKeyboard = 0x100;
        const int firstNumber = 8;
        try
        {
            nint display = XOpenDisplay(0);
            if (display == 0)
            {
                return ' ';
            }
            byte[] state = new byte[32]; // begins with the layout that is in use
            _ = XkbGetState(display, ownKeyboard, state);
            nuint letter = XkbKeycodeToKeysym(display, (byte)(number + firstNumber), state[0], 0);
            _ = XCloseDisplay(display);
            return letter < char.MaxValue ? (char)letter : ' ';
        }
        catch (DllNotFoundException)
        {
            return ' ';
        }
    }

    [LibraryImport("user32.dll", EntryPoint = "MapVirtualKeyW")]
    private static partial uint MapVirtualKey(uint code, uint kind);

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XkbGetState(nint display, uint keyboard, [Out] byte[] state);

    [LibraryImport("libX11.so.6")]
    private static partial nuint XkbKeycodeToKeysym(nint display, byte key, int group, int level);
}
