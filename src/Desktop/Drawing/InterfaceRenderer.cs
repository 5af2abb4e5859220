using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Engine;
using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using Canvas = Dravo.Desktop.Graphics.Canvas;

namespace Dravo.Desktop.Drawing;

/// <summary>Draws a list with one call for each run of a page, mostly one for the whole interface.</summary>
public sealed class InterfaceRenderer : IDisposable
{
    private readonly Shader _shader = new(ContentFolder.At("shaders", "interface.vs"), ContentFolder.At("shaders", "interface.fs"));
    private readonly Rectangles<Vertex> _rectangles = new(new CornerPart(0, 2), new CornerPart(1, 2), new CornerPart(2, 4, IsBytes: true), new CornerPart(3, 4, IsBytes: true));
    private readonly List<PageTexture> _pages = [];
    private readonly RuntimeTextures _pictures = new();

    /// <summary>Calls to the graphics card for the last picture.</summary>
    public int DrawCalls { get; private set; }

    /// <param name="zoom">Size of the picture against the scale of the board, while a window is being resized.</param>
    public void Draw(DrawingBoard board, Canvas target, float zoom = 1)
    {
        DrawList list = board.List;
        UploadPages(board.Pages);
        _pictures.Begin();
        _shader.Set("screen", new Vector2(target.Width, target.Height) / zoom);
        _rectangles.Send(list.Vertices);
        DrawCalls = 0;
        for (int i = 0; i < list.Runs.Count; i++)
        {
            int page = list.Runs[i].Page;
            if ((page >= 0 ? _pages[page].Texture : _pictures.Find(list.Textures[~page])) is not { } texture) continue;
            _shader.Set("page", texture);
            _rectangles.Draw(list.Runs[i].Start, i + 1 < list.Runs.Count ? list.Runs[i + 1].Start : list.Count, target, new DrawMode(Mixing.CoverMultiplied), _shader);
            DrawCalls++;
        }
    }

    public void Dispose()
    {
        foreach (PageTexture page in _pages) page.Dispose();
        _pictures.Dispose();
        _rectangles.Dispose();
        _shader.Dispose();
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
