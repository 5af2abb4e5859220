using System.Runtime.InteropServices;

namespace Dravo.Desktop.World3D;

/// <summary>What draws: a graphics card, or the processor in its place.</summary>
public static class GraphicsCard
{
    private const int RendererName = 0x1F01;

    private static readonly string[] s_libraries = OperatingSystem.IsWindows() ? ["opengl32"] : ["libGL.so.1", "libGL.so", "/System/Library/Frameworks/OpenGL.framework/OpenGL"];

    private static readonly string[] s_processors = ["llvmpipe", "softpipe", "SwiftShader", "Software Rasterizer", "GDI Generic"];

    /// <summary>Ask only while a window is open.</summary>
    public static bool IsMissing { get; } = s_processors.Any(name => FindName().Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>The address of one of OpenGL's functions; 0 if it has none of that name.</summary>
    internal static nint Find(string function)
    {
        foreach (string library in s_libraries)
            if (NativeLibrary.TryLoad(library, out nint handle) && NativeLibrary.TryGetExport(handle, function, out nint address)) return address;
        return 0;
    }

    private static unsafe string FindName()
    {
        var getString = (delegate* unmanaged<int, nint>)Find("glGetString");
        return getString is null ? "" : Marshal.PtrToStringUTF8(getString(RendererName)) ?? "";
    }
}
