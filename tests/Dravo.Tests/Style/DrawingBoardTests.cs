using Dravo.Engine.Style;
using Xunit;

namespace Dravo.Tests.Style;

public sealed class DrawingBoardTests
{
    [Fact]
    public void AButtonIsDrawnFromTheFirstPageWithoutAWindow()
    {
        using var board = new DrawingBoard(1);

        board.Kit.Buttons.Push(new Box(10, 10, 160, 48), "Battle");

        Assert.Single(board.List.Runs);
        Assert.True(board.List.Count > 4 * "Battle".Length * 2);
    }
}
