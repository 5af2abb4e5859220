using Dravo.Engine.Figures;
using Silk.NET.OpenGL;

namespace Dravo.Desktop.Graphics;

/// <summary>
/// The corners and triangles of something solid. Shaders find a corner's parts under these numbers: 0 position, 1 normal,
/// 2 outline, 3 surface, 4 bone, 5 colour, 6 its place on a second bone.
/// </summary>
public sealed unsafe class Mesh : IDisposable
{
    private const int Colour = 5, Other = 6;

    private readonly uint _array;
    private readonly uint _corners;
    private readonly uint _triangles;
    private readonly int _cornerCount;
    private readonly int _indexCount;
    private readonly nint _colours;

    public Mesh(MeshData data)
    {
        (_cornerCount, _indexCount) = (data.VertexCount, data.Indices.Length);
        (_array, _corners, _triangles) = (Gl.GenVertexArray(), Gl.GenBuffer(), Gl.GenBuffer());
        CardState.UseCorners(_array);
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _corners);
        float[][] parts = [data.Positions, data.Normals, data.OutlineNormals, data.Surfaces, data.Bones, data.Others];
        _colours = parts.Sum(static part => part.Length) * sizeof(float);
        Gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(_colours + data.Colours.Length), null, BufferUsageARB.StaticDraw);
        nint at = 0;
        for (int i = 0; i < parts.Length; i++)
        {
            if (parts[i].Length == 0) continue; // the shader finds zeros
            new CornerPart((uint)(i < Colour ? i : Other), parts[i].Length / _cornerCount).Describe(0, at);
            Gl.BufferSubData<float>(BufferTargetARB.ArrayBuffer, at, parts[i]);
            at += parts[i].Length * sizeof(float);
        }
        new CornerPart(Colour, 4, IsBytes: true).Describe(0, _colours);
        Gl.BufferSubData<byte>(BufferTargetARB.ArrayBuffer, _colours, data.Colours);
        Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _triangles);
        Gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, data.Indices, BufferUsageARB.StaticDraw);
    }

    public int TriangleCount => _indexCount / 3;

    private static GL Gl => GraphicsCard.Api;

    public void Draw(Canvas target, in DrawMode mode, Shader shader)
    {
        shader.Begin(target, mode);
        CardState.UseCorners(_array);
        Gl.DrawElements(PrimitiveType.Triangles, (uint)_indexCount, DrawElementsType.UnsignedShort, null);
    }

    /// <summary>Gives each corner the colour that a shader finds for it.</summary>
    /// <param name="sheet">The shader draws the corners into it as points, row by row from below, in the order of their numbers.</param>
    public void Paint(Canvas sheet, Shader shader)
    {
        shader.Begin(sheet, default);
        CardState.UseCorners(_array);
        Gl.DrawArrays(PrimitiveType.Points, 0, (uint)_cornerCount);
        FinishedPictures.KeepLast();
        Gl.BindBuffer(BufferTargetARB.PixelPackBuffer, _corners);
        int rows = _cornerCount / sheet.Width;
        if (rows > 0) Take(0, sheet.Width, rows);
        if (_cornerCount % sheet.Width > 0) Take(rows, _cornerCount % sheet.Width, 1);
        Gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);

        void Take(int row, int width, int height) =>
            Gl.ReadPixels(0, row, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)(_colours + (row * sheet.Width * 4)));
    }

    public void Dispose()
    {
        CardState.ForgetCorners(_array);
        Gl.DeleteVertexArray(_array);
        Gl.DeleteBuffer(_corners);
        Gl.DeleteBuffer(_triangles);
    }
}
