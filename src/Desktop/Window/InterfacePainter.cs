using Dravo.Desktop.Drawing;
using Dravo.Desktop.Graphics;
using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using Dravo.Engine.Ui;
using Canvas = Dravo.Desktop.Graphics.Canvas;

namespace Dravo.Desktop.Window;

/// <summary>Brings the interface onto the window and paints its sprites again when the window has got another size.</summary>
/// <param name="board">Its fonts and sprites may still be in the making; whoever needs them first waits.</param>
public sealed class InterfacePainter(Task<DrawingBoard> board) : IDisposable
{
    private readonly InterfaceRenderer _renderer = new();

    /// <summary>For the window that is open.</summary>
    public InterfacePainter() : this(Task.FromResult(new DrawingBoard(GameWindow.Scale))) { }

    public int DrawCalls => _renderer.DrawCalls;

    public DrawingBoard Board => board.GetAwaiter().GetResult();

    public void Draw(UiRoot root)
    {
        if (root.Scale != Board.Canvas.Scale && GameWindow.IsCalm)
        {
            Board.Rescale(root.Scale);
            root.Forget(Board);
        }
        Board.IsHurried = !PictureLoader.Waits && root.Scale == Board.Canvas.Scale; // a larger window shows more, and nobody expects a gap there
        root.Draw(Board);
        Show(Canvas.Window, root.Scale / Board.Canvas.Scale);
    }

    /// <summary>A hall behind screens that stand before nothing.</summary>
    public void DrawBackdrop(UiRoot root)
    {
        Board.Arrange(() => Board.Kit.Backdrops.Draw(Backdrop.Hall, new Box(0, 0, root.Size.X, root.Size.Y)));
        Show(Canvas.Window);
        root.Forget(Board);
    }

    /// <summary>Shows what the board's list holds.</summary>
    public void Show(Canvas target, float zoom = 1) => _renderer.Draw(Board, target, zoom);

    public void Dispose()
    {
        _renderer.Dispose();
        Board.Dispose();
    }
}
