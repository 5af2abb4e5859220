using Silk.NET.OpenGL;

namespace Dravo.Desktop.Graphics;

/// <summary>
/// What draws: a graphics card, or the processor in its place. Only this folder speaks to it. Each draw says into which picture, by which
/// shader and how it mixes with what is there; nobody has to know what was drawn before.
/// </summary>
public static class GraphicsCard
{
    private static readonly string[] s_processors = ["llvmpipe", "softpipe", "SwiftShader", "Software Rasterizer", "GDI Generic"];

    /// <summary>Nothing but the processor draws.</summary>
    public static bool IsMissing { get; private set; }

    internal static GL Api { get; private set; } = null!;

    /// <summary>Corners for a shader that knows itself where they lie.</summary>
    internal static uint NoCorners { get; private set; }

    /// <summary>Call it when the window has opened, before anything else here.</summary>
    /// <param name="find">The address of one of OpenGL's functions.</param>
    public static void Open(Func<string, nint> find)
    {
        Api = GL.GetApi(find);
        string name = Api.GetStringS(StringName.Renderer);
        IsMissing = Array.Exists(s_processors, processor => name.Contains(processor, StringComparison.OrdinalIgnoreCase));
        FinishedPictures.Begin();
        CardState.Begin();
        NoCorners = Api.GenVertexArray();
    }

    /// <summary>From now on a new picture is drawn into the window.</summary>
    public static void BeginPicture(int width, int height)
    {
        FinishedPictures.KeepLast();
        Canvas.Window.Follow(width, height);
    }
}
