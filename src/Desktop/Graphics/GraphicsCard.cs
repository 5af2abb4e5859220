using Silk.NET.OpenGL;

namespace Dravo.Desktop.Graphics;

/// <summary>What draws. Only this folder knows OpenGL.</summary>
public static class GraphicsCard
{
    private static GL? s_gl;

    internal static GL Gl => s_gl ?? throw new InvalidOperationException("No window is open.");

    /// <summary>Call it when a window has got its context.</summary>
    /// <param name="findFunction">The address of one of OpenGL's functions.</param>
    public static void Open(Func<string, nint> findFunction) => s_gl = GL.GetApi(findFunction);

    /// <summary>From now on the window is drawn into.</summary>
    public static void BeginPicture(int width, int height)
    {
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Gl.Viewport(0, 0, (uint)width, (uint)height);
    }
}
