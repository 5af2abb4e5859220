/*
 * Adds up the room around a box; a plain 5 becomes 5 on each side, which makes Width and Height
 * 10.
 */
namespace Dravo.Engine.Ui;

/// <summary>Room on the four sides of a box.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public float Width => Left + Right;

    public float Height => Top + Bottom;

    public static implicit operator Edges(float all) => new(all, all, all, all);

    public static Edges operator +(Edges a, Edges b) =>
        new(a.Left + b.Left, a.Top + b.Top, a.Right + b.Right, a.Bottom + b.Bottom);
}
