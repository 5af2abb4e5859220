using System.Numerics;

namespace Dravo.Engine.Effects;

/// <summary>One effect in the world. Its time can be set to any moment, forward or back.</summary>
public sealed class RunningEffect(EffectDescription effect, EffectPlace place)
{
    public EffectDescription Effect => effect;

    public EffectPlace Place { get; set; } = place;

    /// <summary>Seconds since it began.</summary>
    public float Time { get; set; }

    public bool IsOver => !effect.Repeats && Time >= effect.Length;

    public void Draw(in EffectView view, EffectFrame frame)
    {
        EffectPlace ends = FindEnds();
        foreach (EffectLayer layer in effect.Layers)
        {
            if (TryFindAge(layer, out float age))
            {
                layer.Draw(new LayerMoment(age, Time - layer.Start, effect, ends, view), frame);
            }
        }
    }

    /// <summary>How the target looks now.</summary>
    public FigureLook FindFigureLook()
    {
        foreach (FigureLayer layer in effect.Layers.OfType<FigureLayer>())
        {
            if (TryFindAge(layer, out float age))
            {
                return layer.LookAt(age);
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
