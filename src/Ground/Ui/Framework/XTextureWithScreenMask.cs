/*
 * Darkens a widget's rectangle except for one hole, either a circle with a soft edge or a
 * hard-edged rectangle. SetMaskCenter and SetRectCenter choose the shape through Init, turn a
 * world position into viewport fractions and store position and size together in one vector. Draw
 * converts that vector to canvas units and lays four dark strips around the hole. For a circle the
 * hole is first a square, whose corners DrawCircleEdge then fills.
 */
using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Client;

/// <summary>Covers its rectangle but for a clear circle or rectangle with a soft edge.</summary>
[Element("screenmask")]
public sealed class XTextureWithScreenMask : Widget
{
    private const string CircleShader = "MaskScreenCircle";
    private const string RectShader = "MaskScreenRect";
    /// <summary>
    /// A multiple of 8, so that each diagonal falls on a slice border: at 7.5 degrees a slice,
    /// border 6 meets the square's corner. Otherwise a straight-sided slice would cut across that
    /// corner and leave it clear.
    /// </summary>
    private const int Corners = 48;

    private static readonly SKColor s_dark = Colours.Hex(0x050711);

    /// <summary>
    /// All zero until a setter runs; Draw then finds a width of 0 and darkens everything.
    /// </summary>
    private Vector4 m_ps;

    /// <summary>Which shape is left clear.</summary>
    public string shader { get; private set; } = CircleShader;

    /// <summary>Centre from 0 to 1 from the lower left; then radius and soft edge, or width and height, in pixels.</summary>
    public Vector4 _Ps
    {
        get => m_ps;
        private set => Change(ref m_ps, value);
    }

    public void Init(string shader)
    {
        this.shader = shader;
        // Asked for here because the shape name is a plain property, and the same numbers may now
        // describe another shape.
        Redraw();
    }

    public void SetMaskCenter(float center_x, float center_y, int radius, int fadeRadius)
    {
        Init(CircleShader);
        Vector2 at = ToViewport(center_x, center_y);
        _Ps = new Vector4(at.X, at.Y, radius, fadeRadius);
    }

    public void SetRectCenter(float center_x, float center_y, float widget, float height)
    {
        Init(RectShader);
        Vector2 at = ToViewport(center_x, center_y);
        _Ps = new Vector4(at.X, at.Y, widget, height);
    }

    protected override void Draw(StyleKit kit, Box box)
    {
        Canvas canvas = kit.Canvas;
        Vector2 screen = UIMgr.desktopFullSize;
        // Viewport Y grows upwards and canvas Y downwards, so Y is flipped: 0.25 on a screen 800
        // high becomes 600.
        Vector2 center = new Vector2(m_ps.X * screen.X, (1 - m_ps.Y) * screen.Y);
        float width = m_ps.Z / canvas.Scale;
        if (width <= 0)
        {
            canvas.Fill(box.Inset(-2), s_dark);
        }
        else if (shader == CircleShader)
        {
            DrawAround(canvas, box, Box.Around(center.X, center.Y, width * 2, width * 2));
            DrawCircleEdge(canvas, center, width, m_ps.W / canvas.Scale);
        }
        else
        {
            DrawAround(canvas, box, Box.Around(center.X, center.Y, width, m_ps.W / canvas.Scale));
        }
    }

    /// <summary>The four sides around a hole.</summary>
    private static void DrawAround(Canvas canvas, Box box, Box hole)
    {
        canvas.Fill(new Box(box.X, box.Y, box.Width, hole.Y - box.Y), s_dark);
        canvas.Fill(new Box(box.X, hole.Bottom, box.Width, box.Bottom - hole.Bottom), s_dark);
        canvas.Fill(new Box(box.X, hole.Y, hole.X - box.X, hole.Height), s_dark);
        canvas.Fill(new Box(hole.Right, hole.Y, box.Right - hole.Right, hole.Height), s_dark);
    }

    /// <summary>A fixed demonstration.</summary>
    public void Test() => SetMaskCenter(-0.5f, 0, 30, 120);

    /// <summary>Fills the corners between the circle and its square; rings that get fainter make the soft edge.</summary>
    private static void DrawCircleEdge(Canvas canvas, Vector2 center, float radius, float fade)
    {
        const int rings = 6;
        Box square = Box.Around(center.X, center.Y, radius * 2, radius * 2);
        Span<Vector2> shape = stackalloc Vector2[4];
        for (int i = 0; i < Corners; i++)
        {
            Vector2 from = OnCircle(i);
            Vector2 to = OnCircle(i + 1);
            (shape[0], shape[1], shape[2], shape[3]) = (At(from), At(OnSquare(from)), At(OnSquare(to)), At(to));
            canvas.FillShape(square, shape, s_dark);
            for (int ring = 0; ring < rings; ring++)
            {
                // Both bounds are shares of the radius, and capping fade at the radius keeps them
                // from going below 0. With radius 100 and fade 60 the first ring runs from 1 to
                // 0.9 and the last from 0.5 to 0.4, so the soft edge lies inside the circle.
                float outer = 1 - MathF.Min(fade, radius) / radius * ring / rings;
                float inner = 1 - MathF.Min(fade, radius) / radius * (ring + 1) / rings;
                (shape[0], shape[1], shape[2], shape[3]) = (At(from * inner), At(from * outer), At(to * outer), At(to * inner));
                canvas.FillShape(square, shape, s_dark.Fade(255 * (rings - ring) / (rings + 1)));
            }
        }

        static Vector2 OnCircle(int corner)
        {
            (float sin, float cos) = MathF.SinCos(corner * MathF.Tau / Corners);
            return new Vector2(sin, -cos);
        }

        // Scales a direction until its longer part is 1: (0.6, -0.8) becomes (0.75, -1), on the
        // top side.
        static Vector2 OnSquare(Vector2 direction) => direction / MathF.Max(MathF.Abs(direction.X), MathF.Abs(direction.Y));

        static Vector2 At(Vector2 direction) => new Vector2(0.5f) + direction / 2;
    }

    private static Vector2 ToViewport(float x, float y)
    {
        Vector3 at = GlobalManager.uiCamera.WorldToViewport(new Vector3(x, y, 0));
        return new Vector2(at.X, at.Y);
    }
}
