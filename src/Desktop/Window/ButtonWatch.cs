using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Dravo.Desktop.Window;

/// <summary>
/// Hears of the left button at once and remembers where the pointer was. The window library only compares buttons and places from
/// frame to frame: in a slow one it loses clicks, and a drag would begin where the pointer has got to. X11 only.
/// </summary>
internal sealed partial class ButtonWatch
{
    private const int AllMasterDevices = 1;
    private const int RawButtonPress = 15;
    private const int RawButtonRelease = 16;
    private const int GenericEvent = 35;
    private const int LeftButton = 1;

    private readonly ConcurrentQueue<ButtonTurn> _turns = new();

    private ButtonWatch()
    {
    }

    /// <summary>Null if this machine has no X11.</summary>
    public static ButtonWatch? Begin()
    {
        if (!OperatingSystem.IsLinux())
        {
            return null;
        }
        try
        {
            nint display = XOpenDisplay(null);
            if (display == 0 || !XQueryExtension(display, "XInputExtension", out int extension, out _, out _))
            {
                return null;
            }
            ButtonWatch watch = new ButtonWatch();
            watch.Select(display);
            new Thread(() => watch.Listen(display, extension)) { IsBackground = true, Name = "mouse button" }.Start();
            return watch;
        }
        catch (DllNotFoundException)
        {
            return null;
        }
    }

    /// <summary>The next press or release, with its place on the desktop.</summary>
    public bool TryTake(out ButtonTurn turn) => _turns.TryDequeue(out turn);

    private unsafe void Select(nint display)
    {
        int major = 2, minor = 1; // from there on also while the window holds the pointer, as it does until the release
        XIQueryVersion(display, ref major, ref minor);
        byte* bits = stackalloc byte[4] { 0, 0, 0, 0 };
        bits[RawButtonPress >> 3] |= 1 << (RawButtonPress & 7);
        bits[RawButtonRelease >> 3] |= 1 << (RawButtonRelease & 7);
        EventMask mask = new EventMask { Device = AllMasterDevices, Length = 4, Bits = bits };
        XISelectEvents(display, XDefaultRootWindow(display), ref mask, 1);
        XFlush(display);
    }

    private unsafe void Listen(nint display, int extension)
    {
        nint root = XDefaultRootWindow(display);
        Event next = new Event();
        while (true)
        {
            XNextEvent(display, ref next);
            if (next.Type != GenericEvent || next.Extension != extension || !XGetEventData(display, ref next))
            {
                continue;
            }
            (bool isLeft, bool isDown) = (((RawEvent*)next.Data)->Button == LeftButton, next.Kind == RawButtonPress);
            XFreeEventData(display, ref next);
            if (isLeft && XQueryPointer(display, root, out _, out _, out int x, out int y, out _, out _, out _))
            {
                _turns.Enqueue(new ButtonTurn(isDown, new Vector2(x, y)));
            }
        }
    }

    [StructLayout(LayoutKind.Sequential)]
    private unsafe struct EventMask
    {
        public int Device;
        public int Length;
        public byte* Bits;
    }

    /// <summary>Large enough for every kind of event; the fields are those of the kind with extra data.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 192)]
    private struct Event
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(32)] public int Extension;
        [FieldOffset(36)] public int Kind;
        [FieldOffset(48)] public nint Data;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct RawEvent
    {
        [FieldOffset(56)] public int Button;
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool XQueryExtension(nint display, string name, out int opcode, out int firstEvent, out int firstError);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XFlush(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XNextEvent(nint display, ref Event next);

    [LibraryImport("libX11.so.6")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool XGetEventData(nint display, ref Event next);

    [LibraryImport("libX11.so.6")]
    private static partial void XFreeEventData(nint display, ref Event next);

    [LibraryImport("libX11.so.6")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool XQueryPointer(
        nint display, nint window, out nint root, out nint child, out int x, out int y, out int windowX, out int windowY, out uint buttons);

    [LibraryImport("libXi.so.6")]
    private static partial int XIQueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport("libXi.so.6")]
    private static partial int XISelectEvents(nint display, nint window, ref EventMask masks, int count);
}
