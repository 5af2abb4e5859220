namespace Dravo.Engine.Sound.Effects;

/// <summary>Smears a click over some milliseconds without changing its colour, so that a room has no single echoes.</summary>
public sealed class Diffuser(params int[] lengths)
{
    private const float Feedback = 0.62f;

    private readonly float[][] _lines = lengths.Select(length => new float[length]).ToArray();
    private readonly int[] _places = new int[lengths.Length];

    public float Next(float sample)
    {
        for (int l = 0; l < _lines.Length; l++)
        {
            float[] line = _lines[l];
            int place = _places[l];
            float delayed = line[place];
            float passed = delayed - Feedback * sample;
            line[place] = sample + Feedback * passed;
            _places[l] = place + 1 == line.Length ? 0 : place + 1;
            sample = passed;
        }
        return sample;
    }
}
