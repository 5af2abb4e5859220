using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Dravo.Desktop.Window;

/// <summary>
/// Knows where clicks were made. The window library only compares the buttons and reads the pointer from frame to frame: it loses
/// clicks that begin and end within one, and takes others to where the pointer has gone meanwhile. Players meet that on slow
/// machines, and every automatic tester at once. X11 only; elsewhere it knows none.
/// </summary>
internal sealed partial class QuickClicks
{
    private const int AllMasterDevices = 1;
    private const int RawButtonPress = 15;
    private const int RawButtonRelease = 16;
    private const int GenericEvent = 35;
    private const int LeftButton = 1;

    private readonly ConcurrentQueue<Click> _clicks = new();
    private int _ripe;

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
    /// Call it once a frame. A click that is as old as the last call must have reached the window library by now;
    /// if it has not, it was lost.
    /// </summary>
    /// <param name="wasSeen">The window library has noticed a press in this frame.</param>
    /// <param name="seen">The click that begins with that press, if it is known.</param>
    public Click? FindLost(bool wasSeen, out Click? seen)
    {
        seen = null;
        if (wasSeen && _clicks.TryDequeue(out seen))
        {
            _ripe = Math.Max(0, _ripe - 1);
        }
        Click? lost = null;
        if (_ripe > 0)
        {
            _clicks.TryDequeue(out lost);
        }
        _ripe = _clicks.Count;
        return lost;
    }

    private unsafe void Select(nint display)
    {
        int major = 2, minor = 0;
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
        Click? latest = null;
        while (true)
        {
            XNextEvent(display, ref next);
            if (next.Type != GenericEvent || next.Extension != extension || !XGetEventData(display, ref next))
            {
                continue;
            }
            bool isLeft = ((RawEvent*)next.Data)->Button == LeftButton;
            XFreeEventData(display, ref next);
            if (!isLeft || !XQueryPointer(display, root, out _, out _, out int x, out int y, out _, out _, out _))
            {
                continue;
            }
            if (next.Kind == RawButtonRelease)
            {
                latest?.Finish(new Vector2(x, y));
            }
            else
            {
                _clicks.Enqueue(latest = new Click(new Vector2(x, y)));
            }
        }
    }

    /// <summary>Where the button went down and up again, on the desktop.</summary>
    internal sealed class Click(Vector2 start)
    {
        private volatile bool _isOver;

        public Vector2 Start => start;

        /// <summary>Only known once <see cref="IsOver"/>.</summary>
        public Vector2 End { get; private set; }

        public bool IsOver => _isOver;

        public void Finish(Vector2 end)
        {
            End = end;
            _isOver = true;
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
