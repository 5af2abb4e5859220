using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Effects;

/// <summary>Turns the volume down around peaks, softly and before they come, so that nothing is cut off.</summary>
public static class Limiter
{
    private const double Reach = 0.003;

    public static void Apply(Recording recording, float ceiling)
    {
        int reach = Recording.ToSamples(Reach);
        float[] gains = GainsAroundPeaks(recording, ceiling, reach);
        float sum = 0;
        for (int i = -reach; i < reach; i++)
        {
            sum += gains[Wrap(i, gains.Length)];
        }
        float[] smooth = new float[gains.Length];
        for (int i = 0; i < gains.Length; i++)
        {
            sum += gains[Wrap(i + reach, gains.Length)];
            smooth[i] = sum / (reach * 2 + 1);
            sum -= gains[Wrap(i - reach, gains.Length)];
        }
        for (int i = 0; i < gains.Length; i++)
        {
            recording.Left[i] *= smooth[i];
            recording.Right[i] *= smooth[i];
        }
    }

    private static float[] GainsAroundPeaks(Recording recording, float ceiling, int reach)
    {
        var gains = new float[recording.Length];
        Array.Fill(gains, 1);
        for (int i = 0; i < gains.Length; i++)
        {
            float peak = MathF.Max(MathF.Abs(recording.Left[i]), MathF.Abs(recording.Right[i]));
            if (peak <= ceiling)
            {
                continue;
            }
            for (int near = -reach; near <= reach; near++)
            {
                int place = Wrap(i + near, gains.Length);
                gains[place] = MathF.Min(gains[place], ceiling / peak);
            }
        }
        return gains;
    }

    /// <summary>The end leads to the beginning, so that loops keep their volume at the seam.</summary>
    private static int Wrap(int place, int length) => ((place % length) + length) % length;
}
