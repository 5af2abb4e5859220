/*
 * Splits a sound into low, middle and high parts, one sample at a time, and returns the part that
 * the kind asks for. MoveTo turns a corner frequency into three gains, and Next uses them together
 * with two remembered values. Call MoveTo before the first Next, as the gains start at zero, and
 * feed each signal through its own instance, in order.
 */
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
    /// <summary>
    /// Stays below half the sample rate, where the tangent in MoveTo would run off to infinity.
    /// </summary>
    private const float HighestCorner = Recording.SampleRate * 0.45f;

    private readonly float _damping = 1 / sharpness;
    private float _corner;
    private float _first;
    private float _second;
    private float _gain1;
    private float _gain2;
    private float _gain3;

    public void MoveTo(float hertz)
    {
        if (hertz == _corner)
        {
            return;
        }
        _corner = hertz;
        float warped = MathF.Tan(MathF.PI * Math.Clamp(hertz, 10, HighestCorner) / Recording.SampleRate);
        _gain1 = 1 / (1 + warped * (warped + _damping));
        _gain2 = warped * _gain1;
        _gain3 = warped * _gain2;
    }

    public float Next(float sample)
    {
        float rest = sample - _second;
        float band = _gain1 * _first + _gain2 * rest;
        float low = _second + _gain2 * _first + _gain3 * rest;
        // Both memories carry over to the next sample and are left alone by MoveTo, so a moving
        // corner causes no restart.
        _first = 2 * band - _first;
        _second = 2 * low - _second;
        return kind switch
        {
            FilterKind.Low => low,
            FilterKind.High => sample - _damping * band - low,
            _ => _damping * band,
        };
    }

    public static FilterKind Parse(string kind)
    {
        return kind switch
        {
            "low" => FilterKind.Low,
            "high" => FilterKind.High,
            "band" => FilterKind.Band,
            _ => throw new ContentException($"There is no filter '{kind}'; use low, high or band."),
        };
    }
}
