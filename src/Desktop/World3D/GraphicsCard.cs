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

    private static unsafe string FindName()
    {
        foreach (string library in s_libraries)
        {
            if (!NativeLibrary.TryLoad(library, out nint handle) || !NativeLibrary.TryGetExport(handle, "glGetString", out nint function)) continue;
            nint text = ((delegate* unmanaged<int, nint>)function)(RendererName);
            return Marshal.PtrToStringUTF8(text) ?? "";
        }
        return "";
    }
}
