/*
 * Draws into canvases behind a hidden window and compares the pixels read back. One test checks
 * that a picture doesn't depend on the drawing before it, one that its rows keep their order, and
 * one that light painted per corner returns to the right corner of a mesh. Each test creates its
 * window before anything else that draws, and since "using" releases in reverse order, the window
 * also goes last.
 */
using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Desktop.Window;
using Dravo.Engine;
using Dravo.Engine.Figures;
using SkiaSharp;

namespace Dravo.Tests.Desktop;

/// <summary>The room for the graphics card, where the processor draws and nobody looks.</summary>
public sealed class GraphicsTests
{
    private const int Width = 48, Height = 32;

    /// <summary>
    /// Start and extent of the part to draw, as fractions. A negative extent turns a direction
    /// round, as the test of the rows does with (0, 1, 1, -1).
    /// </summary>
    private static readonly Vector4 s_whole = new(0, 0, 1, 1);

    /// <summary>
    /// Its three corners lie on one point, so it covers no pixel; drawing it changes the settings
    /// of the card and nothing in the picture. The array lengths give the values per corner, such
    /// as 12 / 3 = 4 for colours.
    /// </summary>
    private static readonly MeshData s_triangle = new()
    {
        Positions = new float[9],
        Normals = new float[9],
        OutlineNormals = new float[12],
        Surfaces = new float[6],
        Bones = new float[6],
        Colours = new byte[12],
        Indices = [0, 1, 2],
    };

    [Fact]
    public void A_picture_looks_the_same_whatever_was_drawn_before()
    {
        using GameWindow window = new GameWindow(Width, Height, isHidden: true);
        using PicturePass pass = new PicturePass();
        using Canvas canvas = new Canvas(Width, Height), other = new Canvas(Width / 2, Height * 2);
        using Shader shader = new Shader(ContentFolder.At("shaders", "world", "shadow.vs"), ContentFolder.At("shaders", "world", "shadow.fs"));
        using Mesh mesh = new Mesh(s_triangle);
        // Painted before the mesh has been drawn, so it is the measure for the rounds below.
        byte[] wanted = Paint(40);
        foreach (Mixing mixing in Enum.GetValues<Mixing>())
            foreach (Depth depth in Enum.GetValues<Depth>())
                foreach (Face hidden in Enum.GetValues<Face>())
                {
                    // Leaves behind a mixing, a depth rule, a hidden face and a small area to draw
                    // in, none of which the next picture may inherit.
                    mesh.Draw(canvas, new DrawMode(mixing, depth, hidden) { Within = new PictureArea(3, 3, 5, 5) }, shader);
                    canvas.CopyTo(other, CanvasParts.Colour | CanvasParts.Depth);
                    _ = Paint(90); // its texture goes, and the next one gets its number
                    Assert.Equal(wanted, Paint(40));
                }

        byte[] Paint(byte colour)
        {
            // Opaque pixels whose colour creeps up by one each 97 bytes. The last index is 48 * 32
            // * 4 - 1 = 6143, which adds 63, so even 90 ends at 153 and doesn't overflow the byte.
            byte[] pixels = [.. Enumerable.Range(0, Width * Height * 4).Select(i => i % 4 == 3 ? byte.MaxValue : (byte)(colour + i / 97))];
            using CardTexture picture = new CardTexture(Width, Height, pixels, Smoothness.None);
            canvas.Clear();
            pass.Draw(canvas, picture, s_whole);
            using SKBitmap painted = canvas.Read();
            // Copied, because the span points into the bitmap, which is released on return.
            return painted.GetPixelSpan().ToArray();
        }
    }

    [Fact]
    public void A_picture_is_read_as_it_was_laid_over_the_canvas()
    {
        using GameWindow window = new GameWindow(Width, Height, isHidden: true);
        using PicturePass pass = new PicturePass();
        using Canvas canvas = new Canvas(2, 2, CanvasParts.Colour);
        using CardTexture picture = new CardTexture(2, 2, [10, 0, 0, 255, 20, 0, 0, 255, 30, 0, 0, 255, 40, 0, 0, 255], Smoothness.None);
        pass.Draw(canvas, picture, new Vector4(0, 1, 1, -1)); // its first row is the upper one
        using SKBitmap seen = canvas.Read();
        Assert.Equal([10, 20, 30, 40], [seen.GetPixel(0, 0).Red, seen.GetPixel(1, 0).Red, seen.GetPixel(0, 1).Red, seen.GetPixel(1, 1).Red]);
    }

    [Fact]
    public void Each_corner_of_a_mesh_keeps_its_own_colour_in_the_light()
    {
        byte[][] colours = [[200, 0, 0], [0, 200, 0], [0, 0, 200], [200, 200, 0], [0, 200, 200]];
        // One triangle, 0.4 wide. Five of them, with middles at -0.8, -0.4, 0, 0.4 and 0.8, fill
        // the width from -1 to 1.
        float[] x = [-0.2f, 0, 0.2f], y = [-1, 1, -1];
        int corners = colours.Length * 3;
        using GameWindow window = new GameWindow(Width, Height, isHidden: true);
        using Mesh mesh = new Mesh(new MeshData
        {
            Positions = [.. Enumerable.Range(0, corners).SelectMany(i => new[] { x[i % 3] + i / 3 * 0.4f - 0.8f, y[i % 3], 0 })],
            Normals = [.. Enumerable.Range(0, corners).SelectMany(static _ => new float[] { 0, 1, 0 })],
            OutlineNormals = [],
            Surfaces = [.. Enumerable.Range(0, corners).SelectMany(static _ => new float[] { 0, 1 })], // they glow, whatever falls on them
            Bones = new float[corners * 2],
            Colours = [.. Enumerable.Range(0, corners).SelectMany(i => colours[i / 3].Append(byte.MaxValue))],
            Indices = [.. Enumerable.Range(0, corners).Select(static i => (ushort)i)],
        });
        string folder = ContentFolder.At("shaders", "world");
        using Shader light = new Shader(null, Path.Combine(folder, "world.fs"), "CORNERS"), unlit = new Shader(Path.Combine(folder, "kept_light.vs"), Path.Combine(folder, "kept_light.fs"));
        light.Set("shadowExtent", Vector2.One);
        light.Set("shadowMapSize", 1f);
        light.Set("tint", new Vector4(1, 1, 1, 0));
        using Canvas sheet = new Canvas(4, 4, CanvasParts.Colour), seen = new Canvas(50, 10);
        // One pixel per corner: 15 corners on a sheet of 4 by 4 run over several rows and leave
        // the last pixel free. This has to come before the drawing that shows the kept light.
        mesh.Paint(sheet, light); // fills three rows and three quarters

        seen.Clear();
        // Leaves the positions as they are, so that each triangle takes 10 of the 50 columns.
        unlit.Set("camera", Matrix4x4.Identity);
        mesh.Draw(seen, default, unlit);
        using SKBitmap picture = seen.Read();
        // Looks at row 7 in the middle column of each triangle, 5, 15, 25, 35 and 45, at four
        // bytes a pixel, and leaves out alpha.
        byte[][] kept = [.. colours.Select((_, i) => picture.GetPixelSpan().Slice((7 * 50 + 5 + i * 10) * 4, 3).ToArray())];
        // Compares which channels are lit, not how strongly, since the shader may change the
        // strength.
        Assert.Equal(colours.Select(static colour => colour.Select(static part => part > 0)), kept.Select(static colour => colour.Select(static part => part > 128)));
    }
}
