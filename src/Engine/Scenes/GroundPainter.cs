/*
 * Computes the picture of the ground in native memory and returns it as bytes. Paint allocates the
 * buffers, lets PaintRow fill them in parallel, lays brush strokes over the colours, and converts
 * the result in ToPixels before it frees the memory. In PaintRow each layer takes the colour of
 * the one before: patches, then the path with its stones, then the shore. Strokes change colours
 * only, so the distance in alpha stays exact.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Dravo.Engine.Scenes;

/// <summary>A picture as plain numbers: red, green, blue, alpha for each point.</summary>
public sealed record GroundPicture(int Size, BriefMemory Pixels);

/// <summary>
/// Paints the ground: patches with hard edges, a trodden path, flagstones, a shore, and many short brush strokes.
/// The alpha channel keeps the distance to the shore; the shader draws the liquid from it.
/// </summary>
public sealed unsafe class GroundPainter(GroundDescription ground, Terrain terrain, int size)
{
    /// <summary>Distance to the shore at which alpha has reached its end; world.fs uses the same number.</summary>
    private const float ShoreRange = 2;

    private const int BrushStrokes = 26000;

    /// <summary>So many rows are painted in one step.</summary>
    private const int Band = 128;

    /// <summary>50 MB that are needed for a second; the runtime would keep them much longer.</summary>
    private Vector3* _colours;

    /// <summary>Behind the colours.</summary>
    private byte* _shore;

    public GroundPicture Paint(ParallelOptions processors)
    {
        // 13 bytes for each point, 12 of colour and 1 of shore. The memory is not cleared, so
        // PaintRow has to write each point before anything reads it.
        _colours = (Vector3*)NativeMemory.Alloc((nuint)(size * size), (nuint)(sizeof(Vector3) + sizeof(byte)));
        // The pointer still counts in Vector3, so this skips all colours and lands on the first
        // byte behind them.
        _shore = (byte*)(_colours + size * size);
        try
        {
            // Rows write only their own points and need no lock. Each band is finished before the
            // next begins: 300 rows go as 0 to 127, 128 to 255 and 256 to 299.
            for (int row = 0; row < size; row += Band) Parallel.For(row, Math.Min(row + Band, size), processors, PaintRow);
            // On one thread, since strokes overlap and multiply what is there. It needs all rows
            // painted.
            AddBrushStrokes();
            return new GroundPicture(size, ToPixels(processors));
        }
        finally
        {
            // The pixels have been copied by now; neither pointer may be used after this.
            NativeMemory.Free(_colours);
        }
    }

    /// <summary>
    /// Like all that works on each point, optimized from its first call: a picture has millions of them, and would be done
    /// before the runtime got to it.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void PaintRow(int row)
    {
        // The middle of the picture is the origin: with 2048 points and Size 36, row 0 is at -18
        // and row 1024 at 0.
        float z = (row / (float)size - 0.5f) * ground.Size;
        for (int column = 0; column < size; column++)
        {
            float x = (column / (float)size - 0.5f) * ground.Size;
            float detail = Noise.Rough(x * 1.3f, z * 1.3f, 5);
            Vector3 colour = PaintPatches(x, z, detail);
            if (ground.Path != null)
            {
                colour = PaintPath(ground.Path, colour, x, z, detail);
            }
            float toShore = terrain.Liquid.DistanceTo(x, z, ShoreRange);
            if (ground.Liquid != null)
            {
                colour = PaintShore(ground.Liquid, colour, toShore, detail);
            }
            int at = row * size + column;
            _colours[at] = colour;
            // The shore itself becomes 127, 2 units outside 255 and 2 units inside the liquid 0.
            // With Finer 2 these ends are reached at 1 unit.
            _shore[at] = (byte)(Math.Clamp(0.5f + toShore * (ground.Liquid?.Finer ?? 1) / ShoreRange / 2, 0, 1) * 255);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private Vector3 PaintPatches(float x, float z, float detail)
    {
        float large = Noise.Rough(x * 0.35f, z * 0.35f, 1) + (detail - 0.5f) * 0.3f;
        Vector3 colour = ground.Tones[0];
        for (int i = 1; i < ground.Tones.Length; i++)
        {
            // Each tone covers the former where the noise passes its edge. Three tones have edges
            // at 0.36 and 0.48, and the blend is just 0.06 wide, which keeps the patches hard.
            float edge = 0.24f + 0.36f * i / ground.Tones.Length;
            colour = Vector3.Lerp(colour, ground.Tones[i], Noise.Step(edge, edge + 0.06f, large));
        }
        return colour;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private Vector3 PaintPath(PathDescription path, Vector3 colour, float x, float z, float detail)
    {
        float distance = terrain.Path.DistanceTo(x, z, path.Edge);
        // The shade below has faded out at 0.875 of Edge, so stopping here leaves no seam.
        if (distance > path.Edge)
        {
            return colour;
        }
        Vector3 earth = path.Tones[0];
        for (int i = 1; i < path.Tones.Length; i++)
        {
            // A seed of its own for each tone, so that their patches do not coincide.
            float patch = Noise.Rough(x * 0.8f, z * 0.8f, 20 + i);
            earth = Vector3.Lerp(earth, path.Tones[i], Noise.Step(0.26f + 0.12f * i, 0.34f + 0.12f * i, patch));
        }
        if (path.Flagstones != null)
        {
            earth = PaintStone(path.Flagstones, earth, x, z, detail);
        }
        // The bounds run from high to low, so earth takes over as the distance falls: with Edge
        // 0.4, from 0.05 outside to 0.08 inside.
        colour = Vector3.Lerp(colour, earth, Noise.Step(path.Edge * 0.125f, path.Edge * -0.2f, distance));
        // One factor fades outwards and the other inwards. Their product peaks at distance 0,
        // where the colour loses 22 percent.
        float edge = Noise.Step(path.Edge * 0.875f, 0, distance) * Noise.Step(-path.Edge, 0, distance);
        return colour * (1 - 0.22f * edge); // a soft shade where grass meets earth
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static Vector3 PaintStone(FlagstoneDescription stones, Vector3 earth, float x, float z, float detail)
    {
        // Less coverage raises the bar for the noise: 0.5 needs 0.47 to 0.55. Full coverage skips
        // the noise.
        float here = stones.Coverage >= 1
            ? 1
            : Noise.Step(0.78f - 0.62f * stones.Coverage, 0.86f - 0.62f * stones.Coverage, Noise.Rough(x * 0.45f + 3, z * 0.45f, 41));
        if (here == 0)
        {
            return earth;
        }
        (float toJoint, float number, float onX, float onZ) = Noise.Cells(x / stones.StoneSize, z / stones.StoneSize * 1.18f, 31);
        // Takes single stones out of a patchy pavement. The same number picks the tone below, so
        // those left out come from the end of the first tone.
        if (stones.Coverage < 1 && number < 0.18f)
        {
            return earth;
        }
        float light = 1 - (onX + onZ) * 0.16f + (detail - 0.5f) * 0.12f; // each stone is a little brighter towards the sun
        // Grows towards the joint, lighter on the side that faces the sun and darker on the other,
        // so the stone looks raised.
        float rim = Noise.Step(0.30f, 0.13f, toJoint) * (onX + onZ < 0 ? 0.10f : -0.12f);
        Vector3 stone = Vector3.Lerp(stones.Tones[0], stones.Tones[^1], number) * light * (1 + rim);
        Vector3 joint = Vector3.Lerp(earth, stones.Joint, 0.55f * here * Noise.Step(0.20f, 0.05f, toJoint));
        // The stone begins between 0.07 and 0.12 from the joint and covers at most 92 percent, so
        // some of the earth shows through.
        return Vector3.Lerp(joint, stone, here * Noise.Step(0.07f, 0.12f, toJoint) * 0.92f);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static Vector3 PaintShore(LiquidDescription liquid, Vector3 colour, float toShore, float detail)
    {
        if (toShore > liquid.ShoreWidth + 0.2f)
        {
            return colour;
        }
        Vector3 beach = Vector3.Lerp(liquid.Shore[0], liquid.Shore[^1], detail);
        // With the default width of 0.75 the beach starts there and is complete at 0.45.
        colour = Vector3.Lerp(colour, beach, Noise.Step(liquid.ShoreWidth, liquid.ShoreWidth - 0.3f, toShore));
        // Holds for negative distances too, so the bed under the liquid gets this dark tone. Finer
        // 2 halves the wet strip to 0.05.
        return toShore * liquid.Finer < 0.1f ? liquid.Shore[0] * 0.75f : colour; // wet
    }

    /// <summary>Strokes a little lighter or darker than what lies below: they make it look painted.</summary>
    private void AddBrushStrokes()
    {
        // The seed is fixed, and the draws below share one sequence: adding or reordering one
        // changes the strokes that follow.
        SeededRandom random = new SeededRandom(2);
        float perUnit = size / ground.Size;
        for (int i = 0; i < BrushStrokes; i++)
        {
            float centreX = random.NextSingle() * size;
            float centreY = random.NextSingle() * size;
            // From 0.05 to 0.18 units, turned into points: about 3 to 10 with 2048 points on 36
            // units.
            float length = (0.05f + 0.13f * random.NextSingle()) * perUnit;
            float angle = -0.9f + 0.7f * random.NextSingle();
            // Next(2) * 2 - 1 is either -1 or 1, so the factor lies between 0.89 and 0.95 or
            // between 1.05 and 1.11.
            float change = (0.05f + 0.06f * random.NextSingle()) * (random.Next(2) * 2 - 1);
            AddStroke(new Vector2(centreX, centreY), length, angle, 1 + change);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void AddStroke(Vector2 centre, float length, float angle, float factor)
    {
        (float sin, float cos) = MathF.SinCos(angle);
        // Half the side of the square that is searched for the ellipse. Below a length of 1 it is
        // 0, and only the centre point changes.
        int reach = (int)length;
        for (int y = -reach; y <= reach; y++)
        {
            for (int x = -reach; x <= reach; x++)
            {
                float along = (x * cos + y * sin) / length;
                // The ellipse is about a third as wide as it is long.
                float across = (y * cos - x * sin) / (length * 0.32f);
                int column = (int)centre.X + x;
                int row = (int)centre.Y + y;
                // Strokes near the border reach beyond the picture, and a raw pointer has no
                // bounds check.
                bool isInside = column >= 0 && row >= 0 && column < size && row < size;
                if (isInside && along * along + across * across <= 1)
                {
                    _colours[row * size + column] *= factor;
                }
            }
        }
    }

    private BriefMemory ToPixels(ParallelOptions processors)
    {
        BriefMemory pixels = new BriefMemory(size * size * 4);
        // A span can't be captured by a lambda, so each row fetches it anew. Rows write separate
        // parts of it.
        Parallel.For(0, size, processors, row => KeepRow(row, pixels.Bytes));
        return pixels;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void KeepRow(int row, Span<byte> pixels)
    {
        for (int i = row * size; i < (row + 1) * size; i++)
        {
            // Strokes can lift a colour above 1, so it is clamped before the cast to a byte.
            Vector3 colour = Vector3.Clamp(_colours[i], Vector3.Zero, Vector3.One) * 255;
            pixels[i * 4] = (byte)colour.X;
            pixels[i * 4 + 1] = (byte)colour.Y;
            pixels[i * 4 + 2] = (byte)colour.Z;
            pixels[i * 4 + 3] = _shore[i];
        }
    }
}
