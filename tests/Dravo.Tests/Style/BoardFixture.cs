using Dravo.Engine.Style;

namespace Dravo.Tests.Style;

/// <summary>One painted style kit for all tests of a class.</summary>
public sealed class BoardFixture : IDisposable
{
    public DrawingBoard Board { get; } = new(1);

    public void Dispose() => Board.Dispose();
}
