using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Dravo.Engine;
using Raylib_cs;

namespace Dravo.Desktop.Window.Input;

/// <summary>
/// Hears each event before the window library does. That one loses clicks and letters in a slow frame, and reports a key also when the list of Chinese
/// or Japanese words has taken it. It calls the system through a table of its own, and in this table stand two functions from here.
/// </summary>
internal static unsafe partial class LinuxInput
{
    private const int KeyPress = 2;
    private const int KeyRelease = 3;
    private const int ButtonPress = 4;
    private const int ButtonRelease = 5;
    private const uint Shift = 1;
    private const uint Control = 4;
    private const uint Alt = 8;
    private const uint NumLockAndLayout = 0x6010;
    private const nuint PauseSymbol = 0xff13;

    /// <summary>By the numbers that the system gives to the keys.</summary>
    private static readonly Key[] s_pressed = new Key[256];

    /// <summary>The moments at which they were let go. An input method gives a press back when the key may be up already, or down again.</summary>
    private static readonly uint[] s_letGo = new uint[256];

    /// <summary>A click waits no longer for the end of a word: an input method may keep the key that ends it.</summary>
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(1);

    /// <summary>What the left button has done since a click that waits.</summary>
    private static readonly Queue<(bool IsDown, Vector2 Place)> s_waiting = [];

    private static bool s_isWriting;
    private static nuint s_endedAt;
    private static long s_waitingSince;
    private static InputFeed? s_feed;
    private static delegate* unmanaged[Cdecl]<HandEvent*, nuint, int> s_filter;
    private static delegate* unmanaged[Cdecl]<nint, HandEvent*, byte*, int, nuint*, int*, int> s_lookUp;

    /// <summary>Call it when the window has opened.</summary>
    public static void Begin(InputFeed feed)
    {
        s_feed = feed;
        nint x11 = NativeLibrary.Load("libX11.so.6");
        s_filter = (delegate* unmanaged[Cdecl]<HandEvent*, nuint, int>)NativeLibrary.GetExport(x11, "XFilterEvent");
        s_lookUp = (delegate* unmanaged[Cdecl]<nint, HandEvent*, byte*, int, nuint*, int*, int>)NativeLibrary.GetExport(x11, "Xutf8LookupString");
        LibraryTable.Replace((nint)s_filter, (nint)(delegate* unmanaged[Cdecl]<HandEvent*, nuint, int>)&Filter);
        LibraryTable.Replace((nint)s_lookUp, (nint)(delegate* unmanaged[Cdecl]<nint, HandEvent*, byte*, int, nuint*, int*, int>)&LookUp);
    }

    /// <summary>While no input method answers, the library doesn't ask for letters by the function below.</summary>
    public static void TakeOtherLetters()
    {
        if (s_waiting.Count > 0 && Stopwatch.GetElapsedTime(s_waitingSince) > s_patience) TakeWaiting();
        TakeLetters();
    }

    private static void TakeLetters()
    {
        for (int letter = Raylib.GetCharPressed(); letter > 0; letter = Raylib.GetCharPressed()) s_feed!.Write(char.ConvertFromUtf32(letter));
    }

    /// <summary>Each event passes through here, and the input method may keep it. What it doesn't want after all comes again.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Filter(HandEvent* e, nuint window)
    {
        if (e->Type == KeyRelease) s_letGo[(byte)e->Detail] = (uint)e->Time;
        TakeLetters(); // those of the events before, or "Enter" would send a message without its last letter
        int isTaken = s_filter(e, window);
        if (e->Type == KeyPress && e->Detail != 0) s_isWriting = isTaken != 0;
        if (isTaken != 0) return isTaken;
        if (e->Type == KeyPress && e->Detail != 0 && e->Time == s_endedAt)
        {
            TakeWaiting();
            return isTaken; // nobody has pressed it, but the input method waits until it is looked up
        }
        if (e->Type is KeyPress or KeyRelease && e->Detail != 0) TakeKey(e, (byte)e->Detail); // without a key it only brings letters
        else if (e->Type is ButtonPress or ButtonRelease) TakeButton(e);
        return isTaken;
    }

    private static void TakeKey(HandEvent* e, byte key)
    {
        if (e->Type == KeyRelease || (s_letGo[key] != 0 && (int)((uint)e->Time - s_letGo[key]) > 0))
        {
            s_letGo[key] = 0;
            s_feed!.Release(s_pressed[key]);
        }
        if (e->Type == KeyRelease) return;
        TakeHeld(e);
        s_feed!.Press(s_pressed[key] = KeyOf(e));
    }

    private static void TakeButton(HandEvent* e)
    {
        TakeHeld(e);
        bool isDown = e->Type == ButtonPress;
        switch (e->Detail)
        {
            case 1: Turn(e, isDown, GameWindow.ToPixels(new Vector2(e->X, e->Y))); break;
            case 4 or 5 when isDown: s_feed!.Roll(e->Detail == 4 ? 1 : -1); break;
            case 6 or 7 when isDown: s_feed!.Roll(e->Detail == 6 ? 1 : -1, isSideways: true); break;
        }
    }

    /// <summary>
    /// Whoever writes Korean and clicks on "Send" has not ended his last syllable: the input method still has it, and it would land in whatever he has
    /// clicked. A key that writes nothing ends it, and the click waits until that key has come back. Chinese words that are still to be chosen stay so.
    /// </summary>
    private static void Turn(HandEvent* e, bool isDown, Vector2 place)
    {
        if (isDown && s_isWriting && s_waiting.Count == 0)
        {
            const int size = 192;
            byte* made = stackalloc byte[size];
            Buffer.MemoryCopy(e, made, size, size);
            HandEvent* key = (HandEvent*)made;
            (key->Type, key->State, key->Detail) = (KeyPress, 0, XKeysymToKeycode(e->Display, PauseSymbol));
            s_isWriting = false;
            if (s_filter(key, 0) != 0)
            {
                (s_endedAt, s_waitingSince) = (e->Time, Stopwatch.GetTimestamp());
                s_waiting.Enqueue((isDown, place));
                return;
            }
        }
        if (s_waiting.Count > 0) s_waiting.Enqueue((isDown, place));
        else s_feed!.Turn(isDown, place);
    }

    private static void TakeWaiting()
    {
        while (s_waiting.TryDequeue(out (bool IsDown, Vector2 Place) turn)) s_feed!.Turn(turn.IsDown, turn.Place);
    }

    private static void TakeHeld(HandEvent* e) => s_feed!.Hold((e->State & Shift) != 0, (e->State & Control) != 0, (e->State & Alt) != 0);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int LookUp(nint context, HandEvent* e, byte* buffer, int size, nuint* symbol, int* status)
    {
        const int none = 1, overflow = -1, letters = 2, both = 4;
        int count = s_lookUp(context, e, buffer, size, symbol, status);
        if (*status == overflow) return count; // it asks again with more room
        if (*status is letters or both && (e->Detail == 0 || (e->State & (Control | Alt)) == 0)) s_feed!.Write(Marshal.PtrToStringUTF8((nint)buffer, count));
        *status = none;
        return 0;
    }

    /// <summary>Whoever presses Ctrl+Z means the key with the Z, which lies elsewhere in Germany. Where keys have no Latin letters, as in Russia, their places count.</summary>
    private static Key KeyOf(HandEvent* e)
    {
        const nuint lastOfLatin = 0xff, functionKeys = 0xffbe;
        if (XkbLookupKeySym(e->Display, (byte)e->Detail, e->State & NumLockAndLayout, out _, out nuint symbol) == 0) return Key.None;
        if (symbol is >= 'a' and <= 'z') return Key.A + (int)(symbol - 'a');
        if (symbol is >= functionKeys and < functionKeys + 12) return Key.F1 + (int)(symbol - functionKeys);
        return symbol switch
        {
            ' ' => Key.Space,
            0xff08 => Key.Backspace,
            0xff09 => Key.Tab,
            0xff0d or 0xff8d => Key.Enter,
            0xff1b => Key.Escape,
            0xff50 or 0xff95 => Key.Home,
            0xff51 or 0xff96 => Key.Left,
            0xff52 or 0xff97 => Key.Up,
            0xff53 or 0xff98 => Key.Right,
            0xff54 or 0xff99 => Key.Down,
            0xff57 or 0xff9c => Key.End,
            0xffff or 0xff9f => Key.Delete,
            > lastOfLatin and < 0xfe00 or > 0xffff => LetterAt(e->Detail),
            _ => Key.None,
        };
    }

    private static Key LetterAt(uint key)
    {
        foreach ((uint first, string letters) in new[] { (24u, "QWERTYUIOP"), (38u, "ASDFGHJKL"), (52u, "ZXCVBNM") })
            if (key >= first && key < first + letters.Length) return Key.A + (letters[(int)(key - first)] - 'A');
        return Key.None;
    }

    /// <summary>Of a key or a button. Other events are only as long as their type.</summary>
    [StructLayout(LayoutKind.Explicit)]
    private struct HandEvent
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(24)] public nint Display;
        [FieldOffset(56)] public nuint Time;
        [FieldOffset(64)] public int X;
        [FieldOffset(68)] public int Y;
        [FieldOffset(80)] public uint State;
        [FieldOffset(84)] public uint Detail;
    }

    [LibraryImport("libX11.so.6")]
    private static partial byte XKeysymToKeycode(nint display, nuint symbol);

    [LibraryImport("libX11.so.6")]
    private static partial int XkbLookupKeySym(nint display, byte key, uint state, out uint used, out nuint symbol);
}
