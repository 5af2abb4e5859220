/*
 * Gives a sound the colour of vowels by sending it through four band filters side by side and
 * adding up their outputs. The constructor looks up the resonances of each letter, and Apply
 * spreads the letters evenly over the samples it is given, replacing them in place. At least one
 * vowel is needed, since Apply reads the first shape.
 */
namespace Dravo.Engine.Sound.Effects;

/// <summary>Four resonances make a vowel. The mouth glides through the given letters.</summary>
public sealed class Mouth(string vowels, float throat)
{
    private const int Resonances = 4;

    private static readonly float[] s_levels = [1, 0.65f, 0.4f, 0.22f];

    private static readonly float[] s_widths = [190, 190, 220, 280];

    private readonly float[][] _shapes = vowels.Select(ShapeOf).ToArray();

    public void Apply(Span<float> samples)
    {
        Filter[] filters = new Filter[Resonances];
        for (int r = 0; r < Resonances; r++)
        {
            // Sharpness is fixed by the first vowel, 750 / 190 or about 3.9 for the lowest
            // resonance of 'a'; later only the corners move.
            filters[r] = new Filter(FilterKind.Band, _shapes[0][r] / s_widths[r]);
        }
        for (int i = 0; i < samples.Length; i++)
        {
            // True at sample 0 too, so the filters have their corners before their first sample.
            if (i % 64 == 0)
            {
                Shape(filters, i / (float)samples.Length);
            }
            float sum = 0;
            for (int r = 0; r < Resonances; r++)
            {
                sum += filters[r].Next(samples[i]) * s_levels[r];
            }
            samples[i] = sum;
        }
    }

    private void Shape(Filter[] filters, float progress)
    {
        // With "aei" and a progress of 0.75, place is 1.5: halfway from 'e' to 'i', so the first
        // resonance is 410 before throat scales it. A single vowel keeps place at 0.
        float place = progress * (_shapes.Length - 1);
        int from = (int)place;
        int to = Math.Min(from + 1, _shapes.Length - 1);
        float share = place - from;
        for (int r = 0; r < Resonances; r++)
        {
            filters[r].MoveTo((_shapes[from][r] + (_shapes[to][r] - _shapes[from][r]) * share) * throat);
        }
    }

    private static float[] ShapeOf(char vowel)
    {
        return vowel switch
        {
            'a' => [750, 1150, 2500, 3500],
            'e' => [520, 1800, 2500, 3500],
            'i' => [300, 2250, 2950, 3600],
            'o' => [500, 870, 2450, 3300],
            'u' => [330, 780, 2300, 3200],
            _ => throw new ContentException($"'{vowel}' is no vowel; use a, e, i, o or u."),
        };
    }
}
