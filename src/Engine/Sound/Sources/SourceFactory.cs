using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Sources;

/// <summary>Finds a source by the name used in descriptions.</summary>
public static class SourceFactory
{
    public static ISource Create(LayerDescription layer, SteadyRandom random)
    {
        // All waves start at the same point. Otherwise layers of equal pitch would cancel each other on some notes.
        return layer.Source switch
        {
            "sine" => new Oscillator(Waveform.Sine, layer.Modulation, 0),
            "triangle" => new Oscillator(Waveform.Triangle, layer.Modulation, 0.25f),
            "saw" => new Oscillator(Waveform.Saw, layer.Modulation, 0.5f),
            "square" => new Oscillator(Waveform.Square, layer.Modulation, 0),
            "noise" => new Noise(NoiseColour.White, random),
            "soft" => new Noise(NoiseColour.Soft, random),
            "rumble" => new Noise(NoiseColour.Rumble, random),
            "pluck" => new PluckedString(random),
            "strike" => new Strike(),
            "voice" => new Voice(random),
            _ => throw new UnknownNameException("source", layer.Source),
        };
    }
}
