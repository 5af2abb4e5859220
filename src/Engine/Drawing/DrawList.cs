using System.Runtime.InteropServices;
using Dravo.Engine.Style;

namespace Dravo.Engine.Drawing;

/// <param name="U">Place in the page, 0 to 1.</param>
/// <param name="Colour">Red, green, blue, alpha; multiplied by alpha.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Vertex(float X, float Y, float U, float V, uint Colour);

/// <summary>Neighbours in the list that come from the same page: one draw call.</summary>
public readonly record struct Run(int Page, int Start);

/// <summary>A rectangle of a page. U1 and V1 are its right and lower edge.</summary>
public readonly record struct Source(int Page, float U0, float V0, float U1, float V1);

/// <summary>All rectangles of one picture in the order of painting. Knows nothing about windows or graphics cards.</summary>
public sealed class DrawList
{
    private readonly Stack<Box> _clips = [];
    private readonly List<Run> _runs = [];
    private Vertex[] _vertices = new Vertex[4096];

    public int Count { get; private set; }

    public ReadOnlySpan<Vertex> Vertices => _vertices.AsSpan(0, Count);

    public IReadOnlyList<Run> Runs => _runs;

    public void Clear()
    {
        Count = 0;
        _runs.Clear();
    }

    /// <summary>
    /// Hides what lies outside, until <see cref="PopClip"/>. Rectangles are cut here and not by the graphics card,
    /// which would cost a draw call for each area.
    /// </summary>
    public void PushClip(Box area) => _clips.Push(_clips.TryPeek(out Box outer) ? outer.Intersect(area) : area);

    public void PopClip() => _clips.Pop();

    public void Add(Source source, Box target, Tint tint)
    {
        if (_clips.TryPeek(out Box clip) && !Cut(ref source, ref target, ref tint, clip))
        {
            return;
        }
        AddSlanted(source, target, target.Y, tint);
    }

    /// <summary>A rectangle whose right side stands higher or lower than its left side.</summary>
    public void AddSlanted(Source source, Box target, float rightY, Tint tint)
    {
        if (Count + 4 > _vertices.Length)
        {
            Array.Resize(ref _vertices, _vertices.Length * 2);
        }
        if (_runs.Count == 0 || _runs[^1].Page != source.Page)
        {
            _runs.Add(new Run(source.Page, Count));
        }
        uint top = tint.PackTop();
        uint bottom = tint.PackBottom();
        _vertices[Count++] = new Vertex(target.X, target.Y, source.U0, source.V0, top);
        _vertices[Count++] = new Vertex(target.Right, rightY, source.U1, source.V0, top);
        _vertices[Count++] = new Vertex(target.Right, rightY + target.Height, source.U1, source.V1, bottom);
        _vertices[Count++] = new Vertex(target.X, target.Bottom, source.U0, source.V1, bottom);
    }

    private static bool Cut(ref Source source, ref Box target, ref Tint tint, Box clip)
    {
        float left = MathF.Max(0, (clip.X - target.X) / target.Width);
        float right = MathF.Min(1, (clip.Right - target.X) / target.Width);
        float top = MathF.Max(0, (clip.Y - target.Y) / target.Height);
        float bottom = MathF.Min(1, (clip.Bottom - target.Y) / target.Height);
        if (left >= right || top >= bottom)
        {
            return false;
        }
        if (left == 0 && top == 0 && right == 1 && bottom == 1)
        {
            return true;
        }
        (float u, float v) = (source.U1 - source.U0, source.V1 - source.V0);
        (float startU, float startV) = (source.U0, source.V0);
        source = new Source(source.Page, startU + u * left, startV + v * top, startU + u * right, startV + v * bottom);
        target = new Box(
            target.X + target.Width * left,
            target.Y + target.Height * top,
            target.Width * (right - left),
            target.Height * (bottom - top));
        tint = tint.Part(top, bottom);
        return true;
    }
}
