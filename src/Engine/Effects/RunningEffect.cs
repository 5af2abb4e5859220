namespace Dravo.Engine.Effects;

/// <summary>One effect in the world. Its time can be set to any moment, forward or back.</summary>
public sealed class RunningEffect(EffectDescription effect, EffectPlace place)
{
    private const float FadeSeconds = 0.35f, AppearSeconds = 0.2f;

    public EffectDescription Effect => effect;

    public EffectPlace Place { get; set; } = place;

    /// <summary>Seconds since it began.</summary>
    public float Time { get; set; }

    /// <summary>A repeating effect that was stopped loses its strength within a moment.</summary>
    public bool FadesAway { get; init; }

    /// <summary>Seconds since it was stopped; counts only while it fades away.</summary>
    private float _fading;

    public bool IsOver => FadesAway ? _fading >= FadeSeconds : !effect.Repeats && Time >= effect.Length;

    public void Advance(float seconds)
    {
        Time += seconds;
        _fading += seconds;
    }

    /// <summary>Draws only what flies, at one moment of its flight: the game itself moves the ends.</summary>
    public void DrawFlight(float age, in EffectView view, EffectFrame frame)
    {
        foreach (EffectLayer layer in effect.Layers)
            if (layer.Flies) layer.Draw(new LayerMoment(age, Time, effect, Place, view), frame);
    }

    public void Draw(in EffectView view, EffectFrame frame)
    {
        // What stays for a while comes and goes softly.
        frame.Strength = !effect.Repeats ? 1 : FadesAway ? 1 - _fading / FadeSeconds : Math.Min(1, Time / AppearSeconds);
        (int sprites, int lights) = (frame.Sprites.Count, frame.Lights.Count);
        EffectPlace ends = FindEnds();
        foreach (EffectLayer layer in effect.Layers)
        {
            if (TryFindAge(layer, out float age))
            {
                layer.Draw(new LayerMoment(age, Time - layer.Start, effect, ends, view), frame);
            }
        }
        frame.Strength = 1;
        if (Place.Size != 1) frame.Stretch(sprites, lights, Place.TargetFeet, Place.Size);
    }

    /// <summary>How the target looks now.</summary>
    public FigureLook FindFigureLook()
    {
        foreach (EffectLayer layer in effect.Layers)
        {
            if (layer is FigureLayer figure && TryFindAge(layer, out float age))
            {
                return figure.LookAt(age);
            }
        }
        return default;
    }

    private EffectPlace FindEnds()
    {
        return effect.FallsFrom is Vector3 above ? Place with { Source = Place.Target + above } : Place;
    }

    private bool TryFindAge(EffectLayer layer, out float age)
    {
        float length = layer.Length > 0 ? layer.Length : effect.Length - layer.Start;
        float seconds = Time - layer.Start;
        if (effect.Repeats && seconds >= 0)
        {
            seconds %= length;
        }
        age = seconds / length;
        return seconds >= 0 && age < 1;
    }
}
