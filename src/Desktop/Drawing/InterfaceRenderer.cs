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
    private readonly List<PageTexture> _pages = [];

    public InterfaceRenderer()
    {
        _shader = Raylib.LoadShaderFromMemory(File.ReadAllText(ContentFolder.At("shaders", "interface.vs")), File.ReadAllText(ContentFolder.At("shaders", "interface.fs")));
        _screenLocation = Raylib.GetShaderLocation(_shader, "screen");
        _vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_vertexArray);
        _vertexBuffer = Rlgl.LoadVertexBuffer(null, MaxQuads * 4 * sizeof(Vertex), true);
        DescribeAttribute(0, 2, Float, false, 0);
        DescribeAttribute(1, 2, Float, false, 8);
        DescribeAttribute(3, 4, UnsignedByte, true, 16);
        DescribeAttribute(4, 4, UnsignedByte, true, 20);
        _indexBuffer = LoadIndices();
        Rlgl.DisableVertexArray();
    }

    /// <summary>Calls to the graphics card for the last picture.</summary>
    public int DrawCalls { get; private set; }

    /// <param name="width">Of the window or the texture that is painted; the graphics library may still know an older one.</param>
    /// <param name="zoom">Size of the picture against the scale of the board, while a window is being resized.</param>
    public void Draw(DrawingBoard board, int width, int height, float zoom = 1)
    {
        DrawList list = board.List;
        UploadPages(board.Pages);
        Rlgl.DrawRenderBatchActive(); // what Raylib has collected so far lies below
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableBackfaceCulling(); // mirrored pictures turn round
        Vector2 screen = new Vector2(width, height) / zoom;
        Raylib.SetShaderValue(_shader, _screenLocation, screen, ShaderUniformDataType.Vec2);
        Rlgl.EnableShader(_shader.Id);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableVertexArray(_vertexArray);
        DrawCalls = 0;
        for (int i = 0; i < list.Runs.Count; i++)
        {
            int end = i + 1 < list.Runs.Count ? list.Runs[i + 1].Start : list.Count;
            int page = list.Runs[i].Page;
            Rlgl.EnableTexture(page >= 0 ? _pages[page].Id : RuntimeTextures.Find(list.Textures[~page]));
            DrawRun(list.Vertices[list.Runs[i].Start..end]);
        }
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    public void Dispose()
    {
        foreach (PageTexture page in _pages)
        {
            page.Dispose();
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

    /// <summary>New letters and sprites appear while the game runs; after a resize all pages are new.</summary>
    private void UploadPages(IReadOnlyList<Page> pages)
    {
        for (int i = 0; i < pages.Count; i++)
        {
            if (i == _pages.Count)
            {
                _pages.Add(new PageTexture(pages[i]));
            }
            else if (_pages[i].Page != pages[i])
            {
                _pages[i].Dispose();
                _pages[i] = new PageTexture(pages[i]);
            }
            _pages[i].Upload();
        }
        for (int i = _pages.Count - 1; i >= pages.Count; i--)
        {
            _pages[i].Dispose();
            _pages.RemoveAt(i);
        }
    }
}
