using System.Runtime.CompilerServices;

namespace Dravo.Engine.Scenes;

/// <summary>Repeatable randomness over a plane: the same place always gives the same number from 0 to 1.</summary>
public static class Noise
{
    public static float Hash(int x, int y, int seed = 0)
    {
        uint mixed = unchecked((uint)(x * 374761393 + y * 668265263 + seed * 1274126177));
        mixed = unchecked((mixed ^ (mixed >> 13)) * 1274126177u);
        mixed ^= mixed >> 16;
        return (mixed & 0xffffff) / 16777216f;
    }

    /// <summary>Soft hills, one for each unit.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static float Smooth(float x, float y, int seed = 0)
    {
        int column = (int)MathF.Floor(x);
        int row = (int)MathF.Floor(y);
        float right = Ease(x - column);
        float down = Ease(y - row);
        float above = Hash(column, row, seed) * (1 - right) + Hash(column + 1, row, seed) * right;
        float below = Hash(column, row + 1, seed) * (1 - right) + Hash(column + 1, row + 1, seed) * right;
        return above * (1 - down) + below * down;
    }

    /// <summary>Hills with smaller hills on them.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static float Rough(float x, float y, int seed = 0)
    {
        return Smooth(x, y, seed) * 0.5f
            + Smooth(x * 2.1f, y * 2.1f, seed + 1) * 0.27f
            + Smooth(x * 4.3f, y * 4.3f, seed + 2) * 0.15f
            + Smooth(x * 8.9f, y * 8.9f, seed + 3) * 0.08f;
    }

    /// <summary>Cells like flagstones: distance to the joint, a number for the stone, place on the stone.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static (float ToJoint, float Stone, float X, float Y) Cells(float x, float y, int seed)
    {
        int column = (int)MathF.Floor(x);
        int row = (int)MathF.Floor(y);
        float nearest = float.MaxValue;
        float second = float.MaxValue;
        (float Stone, float X, float Y) found = default;
        for (int i = column - 1; i <= column + 1; i++)
        {
            for (int j = row - 1; j <= row + 1; j++)
            {
                float toX = x - (i + 0.15f + 0.7f * Hash(i, j, seed));
                float toY = y - (j + 0.15f + 0.7f * Hash(i, j, seed + 7));
                float distance = MathF.Sqrt(toX * toX + toY * toY);
                if (distance < nearest)
                {
                    second = nearest;
                    nearest = distance;
                    found = (Hash(i, j, seed + 3), toX, toY);
                }
                else if (distance < second)
                {
                    second = distance;
                }
            }
        }
        return (second - nearest, found.Stone, found.X, found.Y);
    }

    /// <summary>0 below the first edge, 1 above the second, a soft step between them.</summary>
    public static float Step(float from, float to, float value)
    {
        return Ease(Math.Clamp((value - from) / (to - from), 0, 1));
    }

    private static float Ease(float value) => value * value * (3 - 2 * value);
}
