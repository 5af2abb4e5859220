using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Dravo.Desktop.Window;

/// <summary>
/// Finds clicks that begin and end within one frame. The window library only compares the buttons from frame to frame and
/// loses them, which players meet on slow machines and every automatic tester at once. X11 only; elsewhere it finds none.
/// </summary>
internal sealed partial class QuickClicks
{
    private const int AllMasterDevices = 1;
    private const int RawButtonPress = 15;
    private const int GenericEvent = 35;
    private const int LeftButton = 1;

    private readonly ConcurrentQueue<Vector2> _presses = new();
    private int _ripe;
    private bool _isAwaited;

    private QuickClicks()
    {
    }

    /// <summary>Null if this machine has no X11.</summary>
    public static QuickClicks? Watch()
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
            QuickClicks clicks = new QuickClicks();
            clicks.Select(display);
            new Thread(() => clicks.Listen(display, extension)) { IsBackground = true, Name = "clicks" }.Start();
            return clicks;
        }
        catch (DllNotFoundException)
        {
            return null;
        }
    }

    /// <summary>
    /// Call it once a frame. A press that is as old as the last call must have reached the window library by now;
    /// if it has not, it was lost.
    /// </summary>
    /// <param name="wasSeen">The window library has noticed a press in this frame.</param>
    /// <param name="place">Where on the desktop it was.</param>
    public bool TryFindLost(bool wasSeen, out Vector2 place)
    {
        place = default;
        // On a busy machine this thread may hear of a press later than the window library; it is no second one then.
        _isAwaited |= wasSeen;
        if (_isAwaited && _presses.TryDequeue(out _))
        {
            _isAwaited = false;
            _ripe = Math.Max(0, _ripe - 1);
        }
        bool isLost = _ripe > 0 && _presses.TryDequeue(out place);
        _ripe = _presses.Count;
        return isLost;
    }

    private unsafe void Select(nint display)
    {
        int major = 2, minor = 0;
        XIQueryVersion(display, ref major, ref minor);
        byte* bits = stackalloc byte[4] { 0, 0, 0, 0 };
        bits[RawButtonPress >> 3] = 1 << (RawButtonPress & 7);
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
            bool isLeft = ((RawEvent*)next.Data)->Button == LeftButton;
            XFreeEventData(display, ref next);
            if (isLeft && XQueryPointer(display, root, out _, out _, out int x, out int y, out _, out _, out _))
            {
                _presses.Enqueue(new Vector2(x, y));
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
