using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Drawing;

/// <summary>Neighbours in the list that come from the same page: one draw call.</summary>
/// <param name="Page">Number of the atlas page; a texture of <see cref="DrawList.Textures"/> if it is negative.</param>
public readonly record struct Run(int Page, int Start);

/// <summary>A rectangle of a page. U1 and V1 are its right and lower edge.</summary>
public readonly record struct Source(int Page, float U0, float V0, float U1, float V1);

/// <summary>Colour that everything is multiplied with, and how much of its own colours it loses (0 to 1).</summary>
public readonly record struct Look(SKColor Colour, float Grey)
{
    public static readonly Look None = new(SKColors.White, 0);
}

/// <summary>
/// All rectangles of one picture in the order of painting, in pixels. Knows nothing about windows or graphics cards.
/// Frames, looks and clips nest: each holds until it is taken off again.
/// </summary>
public sealed class DrawList
{
    private const int MostCorners = 12;

    private readonly Stack<Clip> _clips = [];
    private readonly Stack<Matrix3x2> _frames = [];
    private readonly Stack<Look> _looks = [];
    private readonly List<Run> _runs = [];
    private readonly List<Texture> _textures = [];
    private Vertex[] _vertices = new Vertex[4096];
    private Matrix3x2 _frame = Matrix3x2.Identity;
    private Look _look = Look.None;
    private uint _grey;

    public int Count { get; private set; }

    /// <summary>What lies under something else shows through.</summary>
    public bool IsFaded => _look.Colour.Alpha < byte.MaxValue;

    public ReadOnlySpan<Vertex> Vertices => _vertices.AsSpan(0, Count);

    public IReadOnlyList<Run> Runs => _runs;

    public IReadOnlyList<Texture> Textures => _textures;

    public void Clear()
    {
        Count = 0;
        _runs.Clear();
        _textures.Clear();
        _clips.Clear();
        _frames.Clear();
        _looks.Clear();
        _frame = Matrix3x2.Identity;
        SetLook(Look.None);
    }

    /// <summary>
    /// Hides what lies outside, until <see cref="PopClip"/>. Rectangles are cut here and not by the graphics card,
    /// which would cost a draw call for each area.
    /// </summary>
    public void PushClip(Box area, float softnessX = 0, float softnessY = 0)
    {
        Vector2 corner = Vector2.Transform(new Vector2(area.X, area.Y), _frame);
        Vector2 other = Vector2.Transform(new Vector2(area.Right, area.Bottom), _frame);
        (Vector2 low, Vector2 high) = (Vector2.Min(corner, other), Vector2.Max(corner, other));
        Clip clip = new Clip(new Box(low.X, low.Y, high.X - low.X, high.Y - low.Y), softnessX, softnessY);
        _clips.Push(_clips.TryPeek(out Clip outer) ? clip.Within(outer) : clip);
    }

    public void PopClip() => _clips.Pop();

    /// <summary>Moves, scales or turns what follows, until <see cref="PopFrame"/>.</summary>
    public void PushFrame(Matrix3x2 frame)
    {
        _frames.Push(_frame);
        _frame = frame * _frame;
    }

    public void PopFrame() => _frame = _frames.Pop();

    /// <summary>Tints, fades or greys what follows, until <see cref="PopLook"/>.</summary>
    public void PushLook(Look look)
    {
        _looks.Push(_look);
        SKColor colour = _look.Colour == SKColors.White ? look.Colour : _look.Colour.Multiply(look.Colour);
        SetLook(new Look(colour, MathF.Max(_look.Grey, look.Grey)));
    }

    public void PopLook() => SetLook(_looks.Pop());

    /// <summary>The number under which a texture of its own can be drawn in this picture.</summary>
    public int PageOf(Texture texture)
    {
        int index = _textures.IndexOf(texture);
        if (index < 0)
        {
            index = _textures.Count;
            _textures.Add(texture);
        }
        return ~index;
    }

    public void Add(Source source, Box target, Tint tint)
    {
        bool isUpright = _frame.M12 == 0 && _frame.M21 == 0;
        if (isUpright && !_frame.IsIdentity)
        {
            target = new Box(
                target.X * _frame.M11 + _frame.M31, target.Y * _frame.M22 + _frame.M32, target.Width * _frame.M11, target.Height * _frame.M22);
        }
        bool hasClip = _clips.TryPeek(out Clip clip);
        if (!isUpright || (hasClip && clip.IsSoft))
        {
            AddSlanted(source, target, target.Y, tint, isUpright);
        }
        else if (!hasClip || Cut(ref source, ref target, ref tint, clip.Area))
        {
            (uint top, uint bottom) = Pack(tint);
            OpenRun(source.Page, 4);
            _vertices[Count++] = new Vertex(target.X, target.Y, source.U0, source.V0, top, _grey);
            _vertices[Count++] = new Vertex(target.Right, target.Y, source.U1, source.V0, top, _grey);
            _vertices[Count++] = new Vertex(target.Right, target.Bottom, source.U1, source.V1, bottom, _grey);
            _vertices[Count++] = new Vertex(target.X, target.Bottom, source.U0, source.V1, bottom, _grey);
        }
    }

    /// <summary>Adds what was drawn and kept before.</summary>
    public void Add(int page, ReadOnlySpan<Vertex> kept)
    {
        if (kept.Length == 0) return;
        OpenRun(page, kept.Length);
        kept.CopyTo(_vertices.AsSpan(Count));
        Count += kept.Length;
    }

    /// <summary>A rectangle whose right side stands higher or lower than its left side.</summary>
    public void AddSlanted(Source source, Box target, float rightY, Tint tint) => AddSlanted(source, target, rightY, tint, isPlaced: false);

    /// <summary>Part of a rectangle: any convex shape whose corners are given as shares of its width and height, clockwise.</summary>
    public void AddShape(Source source, Box target, ReadOnlySpan<Vector2> corners, Tint tint)
    {
        Span<Vertex> shape = stackalloc Vertex[MostCorners];
        (uint top, uint bottom) = Pack(tint);
        Vertex upper = new Vertex(0, 0, 0, 0, top, _grey);
        Vertex lower = new Vertex(0, 0, 0, 0, bottom, _grey);
        for (int i = 0; i < corners.Length; i++)
        {
            Vector2 share = corners[i];
            shape[i] = Vertex.Between(upper, lower, share.Y) with
            {
                X = target.X + target.Width * share.X,
                Y = target.Y + target.Height * share.Y,
                U = source.U0 + (source.U1 - source.U0) * share.X,
                V = source.V0 + (source.V1 - source.V0) * share.Y,
            };
        }
        AddCorners(source.Page, shape, corners.Length, isPlaced: false);
    }

    private void AddSlanted(Source source, Box target, float rightY, Tint tint, bool isPlaced)
    {
        (uint top, uint bottom) = Pack(tint);
        Span<Vertex> shape = stackalloc Vertex[MostCorners];
        shape[0] = new Vertex(target.X, target.Y, source.U0, source.V0, top, _grey);
        shape[1] = new Vertex(target.Right, rightY, source.U1, source.V0, top, _grey);
        shape[2] = new Vertex(target.Right, rightY + target.Height, source.U1, source.V1, bottom, _grey);
        shape[3] = new Vertex(target.X, target.Bottom, source.U0, source.V1, bottom, _grey);
        AddCorners(source.Page, shape, 4, isPlaced);
    }

    private void AddCorners(int page, Span<Vertex> shape, int count, bool isPlaced)
    {
        if (!isPlaced && !_frame.IsIdentity)
        {
            for (int i = 0; i < count; i++)
            {
                Vector2 place = Vector2.Transform(new Vector2(shape[i].X, shape[i].Y), _frame);
                shape[i] = shape[i] with { X = place.X, Y = place.Y };
            }
        }
        if (_clips.TryPeek(out Clip clip))
        {
            count = clip.Cut(shape, count);
            if (count > 0 && clip.IsSoft)
            {
                AddSoftly(page, shape, count, clip);
                return;
            }
        }
        AddFan(page, shape[..count]);
    }

    /// <summary>Cuts the shape where the soft edges begin, so that each piece fades evenly.</summary>
    private void AddSoftly(int page, ReadOnlySpan<Vertex> shape, int count, Clip clip)
    {
        Box inner = new(
            clip.Area.X + clip.SoftnessX,
            clip.Area.Y + clip.SoftnessY,
            clip.Area.Width - clip.SoftnessX * 2,
            clip.Area.Height - clip.SoftnessY * 2);
        ReadOnlySpan<float> xs = [clip.Area.X, inner.X, inner.Right, clip.Area.Right];
        ReadOnlySpan<float> ys = [clip.Area.Y, inner.Y, inner.Bottom, clip.Area.Bottom];
        Span<Vertex> piece = stackalloc Vertex[MostCorners];
        for (int i = 0; i < 9; i++)
        {
            (int x, int y) = (i % 3, i / 3);
            Box cell = new Box(xs[x], ys[y], xs[x + 1] - xs[x], ys[y + 1] - ys[y]);
            if (cell.Width <= 0 || cell.Height <= 0)
            {
                continue;
            }
            shape.CopyTo(piece);
            int left = new Clip(cell, 0, 0).Cut(piece, count);
            for (int corner = 0; i != 4 && corner < left; corner++)
            {
                Vertex at = piece[corner];
                piece[corner] = at with { Colour = Vertex.Fade(at.Colour, clip.ShareAt(at.X, at.Y)) };
            }
            AddFan(page, piece[..left]);
        }
    }

    /// <summary>A convex shape as rectangles with a common corner.</summary>
    private void AddFan(int page, ReadOnlySpan<Vertex> shape)
    {
        if (shape.Length < 3)
        {
            return;
        }
        OpenRun(page, shape.Length * 2);
        for (int i = 1; i < shape.Length - 1; i += 2)
        {
            _vertices[Count++] = shape[0];
            _vertices[Count++] = shape[i];
            _vertices[Count++] = shape[i + 1];
            _vertices[Count++] = shape[Math.Min(i + 2, shape.Length - 1)];
        }
    }

    private void OpenRun(int page, int room)
    {
        if (Count + room > _vertices.Length)
        {
            Array.Resize(ref _vertices, Math.Max(_vertices.Length * 2, Count + room));
        }
        if (_runs.Count == 0 || _runs[^1].Page != page)
        {
            _runs.Add(new Run(page, Count));
        }
    }

    private void SetLook(Look look)
    {
        _look = look;
        _grey = (uint)(look.Grey * 255);
    }

    private (uint Top, uint Bottom) Pack(Tint tint)
    {
        if (_look.Colour != SKColors.White)
        {
            tint = tint with { Top = tint.Top.Multiply(_look.Colour), Bottom = tint.Bottom.Multiply(_look.Colour) };
        }
        uint top = tint.PackTop();
        return (top, tint.Top == tint.Bottom ? top : tint.PackBottom());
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
