using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Effects;

public enum FilterKind
{
    Low,
    High,
    Band,
}

/// <summary>Lets low, high or middle frequencies pass. Its corner may move quickly without clicks.</summary>
public sealed class Filter(FilterKind kind, float sharpness)
{
    private const float HighestCorner = Recording.SampleRate * 0.45f;

    private readonly float damping = 1 / sharpness;
    private float corner;
    private float first;
    private float second;
    private float gain1;
    private float gain2;
    private float gain3;

    public void MoveTo(float hertz)
    {
        if (hertz == corner)
        {
            return;
        }
        corner = hertz;
        float warped = MathF.Tan(MathF.PI * Math.Clamp(hertz, 10, HighestCorner) / Recording.SampleRate);
        gain1 = 1 / (1 + warped * (warped + damping));
        gain2 = warped * gain1;
        gain3 = warped * gain2;
    }

    public float Next(float sample)
    {
        float rest = sample - second;
        float band = gain1 * first + gain2 * rest;
        float low = second + gain2 * first + gain3 * rest;
        first = 2 * band - first;
        second = 2 * low - second;
        return kind switch
        {
            FilterKind.Low => low,
            FilterKind.High => sample - damping * band - low,
            _ => damping * band,
        };
    }

    public static FilterKind Parse(string kind)
    {
        return kind switch
        {
            "low" => FilterKind.Low,
            "high" => FilterKind.High,
            "band" => FilterKind.Band,
            _ => throw new InvalidDataException($"There is no filter '{kind}'; use low, high or band."),
        };
    }
}
