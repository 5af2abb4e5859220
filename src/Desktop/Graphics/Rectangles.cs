using Silk.NET.OpenGL;

namespace Dravo.Desktop.Graphics;

/// <summary>Rectangles that are new in each picture: four corners each, clockwise or not.</summary>
/// <typeparam name="T">What is known of a corner, in the order of the parts.</typeparam>
internal sealed unsafe class Rectangles<T> : IDisposable where T : unmanaged
{
    /// <summary>Indices are 16 bits wide; more are drawn in several calls.</summary>
    private const int MostCorners = 65536;

    private static readonly ushort[] s_corners = [0, 3, 2, 0, 2, 1];

    private readonly uint _array = Gl.GenVertexArray();
    private readonly uint _corners = Gl.GenBuffer();
    private readonly uint _triangles = Gl.GenBuffer();
    private int _room = 4096;

    public Rectangles(params ReadOnlySpan<CornerPart> parts)
    {
        CardState.UseCorners(_array);
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _corners);
        nint at = 0;
        foreach (CornerPart part in parts)
        {
            part.Describe(sizeof(T), at);
            at += part.Size;
        }
        ushort[] indices = new ushort[MostCorners / 4 * s_corners.Length];
        for (int i = 0; i < indices.Length; i++) indices[i] = (ushort)(i / s_corners.Length * 4 + s_corners[i % s_corners.Length]);
        Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _triangles);
        Gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);
    }

    private static GL Gl => GraphicsCard.Api;

    /// <summary>Takes the place of what was sent before.</summary>
    public void Send(ReadOnlySpan<T> corners)
    {
        while (_room < corners.Length) _room *= 2;
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _corners);
        Gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(_room * sizeof(T)), null, BufferUsageARB.StreamDraw); // the last picture may still need the old ones
        Gl.BufferSubData(BufferTargetARB.ArrayBuffer, 0, corners);
    }

    /// <summary>Draws some of those that were sent.</summary>
    public void Draw(int start, int end, Canvas target, in DrawMode mode, Shader shader)
    {
        shader.Begin(target, mode);
        CardState.UseCorners(_array);
        for (; start < end; start += MostCorners)
        {
            int count = Math.Min(end - start, MostCorners);
            Gl.DrawElementsBaseVertex(PrimitiveType.Triangles, (uint)(count / 4 * s_corners.Length), DrawElementsType.UnsignedShort, null, start);
        }
    }

    public void Dispose()
    {
        CardState.ForgetCorners(_array);
        Gl.DeleteVertexArray(_array);
        Gl.DeleteBuffer(_corners);
        Gl.DeleteBuffer(_triangles);
    }
}
