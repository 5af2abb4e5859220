using Dravo.Desktop.Drawing;
using Dravo.Engine.Style;
using Dravo.Engine.Ui;
using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>Brings the interface onto the window and paints its sprites again when the window has got another size.</summary>
public sealed class InterfacePainter : IDisposable
{
    /// <summary>While the edge of a window is dragged, the old sprites must do.</summary>
    private const double CalmSeconds = 0.3;

    private readonly DrawingBoard _board = new(GameWindow.Scale);
    private readonly InterfaceRenderer _renderer = new();
    private double _resizedAt = -CalmSeconds;

    public int DrawCalls => _renderer.DrawCalls;

    public DrawingBoard Board => _board;

    public void Draw(UiRoot root)
    {
        if (Raylib.IsWindowResized())
        {
            _resizedAt = Raylib.GetTime();
        }
        if (root.Scale != _board.Canvas.Scale && Raylib.GetTime() - _resizedAt >= CalmSeconds)
        {
            _board.Rescale(root.Scale);
            root.Forget(_board);
        }
        root.Draw(_board);
        Show(GameWindow.PixelSize, root.Scale / _board.Canvas.Scale);
    }

    /// <summary>A hall behind screens that stand before nothing.</summary>
    public void DrawBackdrop(UiRoot root)
    {
        _board.Arrange(() => _board.Kit.Backdrops.Draw(Backdrop.Hall, new Box(0, 0, root.Size.X, root.Size.Y)));
        Show(GameWindow.PixelSize);
        root.Forget(_board);
    }

    /// <summary>Shows what the board's list holds.</summary>
    public void Show((int Width, int Height) target, float zoom = 1) => _renderer.Draw(_board, target.Width, target.Height, zoom);

    public void Dispose()
    {
        _renderer.Dispose();
        _board.Dispose();
    }
}
