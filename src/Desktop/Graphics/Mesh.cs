using System.Numerics;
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
    private readonly Vector4 _parts; // how many corners there are, and the numbers before normals, surfaces and colours

    public Mesh(MeshData data)
    {
        (_cornerCount, _indexCount) = (data.VertexCount, data.Indices.Length);
        (_array, _corners, _triangles) = (Gl.GenVertexArray(), Gl.GenBuffer(), Gl.GenBuffer());
        CardState.UseCorners(_array);
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _corners);
        float[][] parts = [data.Positions, data.Normals, data.OutlineNormals, data.Surfaces, data.Bones, data.Others];
        _colours = parts.Sum(static part => part.Length) * sizeof(float);
        _parts = new Vector4(_cornerCount, parts[0].Length, parts[0].Length + parts[1].Length + parts[2].Length, _colours / sizeof(float));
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
    /// <param name="sheet">Each of its points is a corner, row by row from below, in the order of their numbers.</param>
    /// <param name="shader">Finds the corners by itself: drawing each as a point takes the processor ten times as long.</param>
    public void Paint(Canvas sheet, Shader shader)
    {
        (int rows, int rest) = Math.DivRem(_cornerCount, sheet.Width);
        uint numbers = Gl.GenTexture();
        CardState.UseNumbers(numbers);
        Gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.R32ui, _corners);
        shader.Set("corners", CardState.NumbersSlot);
        shader.Set("cornerParts", _parts);
        shader.Set("sheetWidth", (float)sheet.Width);
        sheet.Place = new PictureArea(0, 0, sheet.Width, rows + 1);
        shader.Fill(sheet);
        FinishedPictures.KeepLast();
        Gl.BindBuffer(BufferTargetARB.PixelPackBuffer, _corners);
        if (rows > 0) Take(0, sheet.Width, rows);
        if (rest > 0) Take(rows, rest, 1);
        Gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        Gl.DeleteTexture(numbers);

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
