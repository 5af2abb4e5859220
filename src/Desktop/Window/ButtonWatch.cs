using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Dravo.Desktop.Window;

/// <summary>
/// Writes down each press and release of the left button with the place that the pointer had then. The window library only compares
/// buttons and places from frame to frame: in a slow one it loses clicks, and a drag would begin where the pointer has got to. Not on a Mac.
/// </summary>
internal sealed unsafe partial class ButtonWatch
{
    private const int AllClients = 3;
    private const byte ButtonPress = 4;
    private const byte ButtonRelease = 5;
    private const byte LeftButton = 1;

    private static readonly ConcurrentQueue<ButtonTurn> s_turns = new();

    private ButtonWatch()
    {
    }

    /// <summary>Call it when the window has opened. Null if this system tells nobody.</summary>
    public static ButtonWatch? Begin() => OperatingSystem.IsWindows() ? BeginOnWindows() : OperatingSystem.IsLinux() ? BeginOnLinux() : null;

    /// <summary>The next press or release, with its place on the desktop.</summary>
    public bool TryTake(out ButtonTurn turn) => s_turns.TryDequeue(out turn);

    private static ButtonWatch? BeginOnLinux()
    {
        try
        {
            // One connection makes the record, the other is busy with it for good.
            nint control = XOpenDisplay(null), data = XOpenDisplay(null);
            if (control == 0 || data == 0 || XRecordQueryVersion(control, out _, out _) == 0)
            {
                return null;
            }
            nint record = Describe(control);
            if (record == 0)
            {
                return null;
            }
            new Thread(() => XRecordEnableContext(data, record, &Hear, 0)) { IsBackground = true, Name = "mouse button" }.Start();
            return new ButtonWatch();
        }
        catch (DllNotFoundException)
        {
            return null;
        }
    }

    private static nint Describe(nint display)
    {
        Range* range = XRecordAllocRange();
        (range->FirstDeviceEvent, range->LastDeviceEvent) = (ButtonPress, ButtonRelease);
        nuint clients = AllClients;
        nint record = XRecordCreateContext(display, 0, &clients, 1, &range, 1);
        XSync(display, 0);
        XFree(range);
        return record;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Hear(nint closure, Recorded* recorded)
    {
        if (recorded->Category == 0 && recorded->Event is not null)
        {
            ButtonEvent* e = recorded->Event;
            if (e->Button == LeftButton)
            {
                s_turns.Enqueue(new ButtonTurn(e->Type == ButtonPress, new Vector2(e->X, e->Y)));
            }
        }
        XRecordFreeData(recorded);
    }

    [StructLayout(LayoutKind.Explicit, Size = 32)]
    private struct Range
    {
        [FieldOffset(18)] public byte FirstDeviceEvent;
        [FieldOffset(19)] public byte LastDeviceEvent;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct Recorded
    {
        [FieldOffset(24)] public int Category;
        [FieldOffset(32)] public ButtonEvent* Event;
    }

    /// <summary>As the server sends it.</summary>
    [StructLayout(LayoutKind.Explicit)]
    private struct ButtonEvent
    {
        [FieldOffset(0)] public byte Type;
        [FieldOffset(1)] public byte Button;
        [FieldOffset(20)] public short X;
        [FieldOffset(22)] public short Y;
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport("libX11.so.6")]
    private static partial int XSync(nint display, int discards);

    [LibraryImport("libX11.so.6")]
    private static partial int XFree(void* data);

    [LibraryImport("libXtst.so.6")]
    private static partial int XRecordQueryVersion(nint display, out int major, out int minor);

    [LibraryImport("libXtst.so.6")]
    private static partial Range* XRecordAllocRange();

    [LibraryImport("libXtst.so.6")]
    private static partial nint XRecordCreateContext(nint display, int flags, nuint* clients, int clientCount, Range** ranges, int rangeCount);

    [LibraryImport("libXtst.so.6")]
    private static partial int XRecordEnableContext(nint display, nint record, delegate* unmanaged[Cdecl]<nint, Recorded*, void> hear, nint closure);

    [LibraryImport("libXtst.so.6")]
    private static partial void XRecordFreeData(Recorded* recorded);
}
