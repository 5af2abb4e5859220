namespace Dravo.Engine.Sound.Sources;

/// <summary>White noise hisses, soft noise falls by 3 dB an octave like wind, rumble by 6 dB like thunder.</summary>
public enum NoiseColour
{
    White,
    Soft,
    Rumble,
}

public sealed class Noise(NoiseColour colour, SteadyRandom random) : ISource
{
    private float _slow;
    private float _middle;
    private float _fast;

    public void Fill(Span<float> samples, ReadOnlySpan<float> pitch)
    {
        for (int i = 0; i < samples.Length; i++)
        {
            float white = random.Next();
            samples[i] = colour switch
            {
                NoiseColour.White => white,
                NoiseColour.Soft => Soften(white),
                _ => Rumble(white),
            };
        }
    }

    /// <summary>Three filters one above the other come close to -3 dB an octave (after Paul Kellet).</summary>
    private float Soften(float white)
    {
        _slow = 0.99765f * _slow + white * 0.0990460f;
        _middle = 0.96300f * _middle + white * 0.2965164f;
        _fast = 0.57000f * _fast + white * 1.0526913f;
        return (_slow + _middle + _fast + white * 0.1848f) * 0.3f;
    }

    private float Rumble(float white)
    {
        _slow = _slow * 0.995f + white * 0.06f;
        return _slow * 2.2f;
    }
}
