using System.Numerics;
using Dravo.Engine;
using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using Raylib_cs;

namespace Dravo.Desktop.Drawing;

/// <summary>
/// Draws a list with one call for each run of a page, mostly one for the whole interface.
/// Raylib's own batch would work too, but sends every corner through three calls.
/// </summary>
public sealed unsafe class InterfaceRenderer : IDisposable
{
    /// <summary>Indices are 16 bits wide; a larger list is drawn in several calls.</summary>
    private const int MaxQuads = 65536 / 4;

    private const int Float = 0x1406;
    private const int UnsignedByte = 0x1401;

    private readonly Shader _shader;
    private readonly int _screenLocation;
    private readonly uint _vertexArray;
    private readonly uint _vertexBuffer;
    private readonly uint _indexBuffer;
    private readonly List<(Page Page, Texture2D Texture)> _textures = [];

    public InterfaceRenderer()
    {
        _shader = Raylib.LoadShader(ContentFolder.At("shaders", "interface.vs"), ContentFolder.At("shaders", "interface.fs"));
        _screenLocation = Raylib.GetShaderLocation(_shader, "screen");
        _vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_vertexArray);
        _vertexBuffer = Rlgl.LoadVertexBuffer(null, MaxQuads * 4 * sizeof(Vertex), true);
        DescribeAttribute(0, 2, Float, false, 0);
        DescribeAttribute(1, 2, Float, false, 8);
        DescribeAttribute(3, 4, UnsignedByte, true, 16);
        _indexBuffer = LoadIndices();
        Rlgl.DisableVertexArray();
    }

    /// <summary>Calls to the graphics card for the last picture.</summary>
    public int DrawCalls { get; private set; }

    /// <summary>Pages are numbered in the order in which they are added.</summary>
    public void AddPage(Page page)
    {
        var image = new Image
        {
            Data = (void*)page.Pixels,
            Width = page.Width,
            Height = page.Height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        Texture2D texture = Raylib.LoadTextureFromImage(image);
        Raylib.GenTextureMipmaps(ref texture);
        Raylib.SetTextureFilter(texture, TextureFilter.Trilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        _textures.Add((page, texture));
        page.MarkUploaded();
    }

    public void Draw(DrawList list)
    {
        UploadChanges();
        Rlgl.DrawRenderBatchActive(); // what Raylib has collected so far lies below
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        var screen = new Vector2(Rlgl.GetFramebufferWidth(), Rlgl.GetFramebufferHeight());
        Raylib.SetShaderValue(_shader, _screenLocation, screen, ShaderUniformDataType.Vec2);
        Rlgl.EnableShader(_shader.Id);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableVertexArray(_vertexArray);
        DrawCalls = 0;
        for (int i = 0; i < list.Runs.Count; i++)
        {
            int end = i + 1 < list.Runs.Count ? list.Runs[i + 1].Start : list.Count;
            Rlgl.EnableTexture(_textures[list.Runs[i].Page].Texture.Id);
            DrawRun(list.Vertices[list.Runs[i].Start..end]);
        }
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    public void Dispose()
    {
        foreach ((_, Texture2D texture) in _textures)
        {
            Raylib.UnloadTexture(texture);
        }
        Rlgl.UnloadVertexBuffer(_indexBuffer);
        Rlgl.UnloadVertexBuffer(_vertexBuffer);
        Rlgl.UnloadVertexArray(_vertexArray);
        Raylib.UnloadShader(_shader);
    }

    private void DrawRun(ReadOnlySpan<Vertex> run)
    {
        while (run.Length > 0)
        {
            ReadOnlySpan<Vertex> part = run[..Math.Min(run.Length, MaxQuads * 4)];
            fixed (Vertex* data = part)
            {
                Rlgl.UpdateVertexBuffer(_vertexBuffer, data, part.Length * sizeof(Vertex), 0);
            }
            Rlgl.DrawVertexArrayElements(0, part.Length / 4 * 6, null);
            DrawCalls++;
            run = run[part.Length..];
        }
    }

    private static void DescribeAttribute(uint index, int size, int type, bool isNormalized, int offset)
    {
        Rlgl.SetVertexAttribute(index, size, type, isNormalized, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }

    /// <summary>Two triangles for each quad; the same for every picture.</summary>
    private static uint LoadIndices()
    {
        var indices = new ushort[MaxQuads * 6];
        for (int quad = 0; quad < MaxQuads; quad++)
        {
            ReadOnlySpan<int> corners = [0, 3, 2, 0, 2, 1];
            for (int i = 0; i < corners.Length; i++)
            {
                indices[quad * 6 + i] = (ushort)(quad * 4 + corners[i]);
            }
        }
        fixed (ushort* data = indices)
        {
            return Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        }
    }

    /// <summary>New letters appear while the game runs.</summary>
    private void UploadChanges()
    {
        foreach ((Page page, Texture2D texture) in _textures)
        {
            (int top, int bottom) = page.Changed;
            if (top == bottom)
            {
                continue;
            }
            void* rows = (void*)(page.Pixels + top * page.Width * 4);
            Raylib.UpdateTextureRec(texture, new Rectangle(0, top, page.Width, bottom - top), rows);
            page.MarkUploaded();
        }
    }
}
