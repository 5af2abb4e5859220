using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Music;

/// <summary>Plays single notes. All instruments are equally loud in all registers, so a track's level alone decides.</summary>
public sealed class Instrument
{
    private const double ReferenceLoudness = -20;
    private const int Octave = 12;
    private const float Variation = 0.0012f;

    private readonly string _name;
    private readonly InstrumentDescription _description;
    private readonly LayerMixer _mixer;

    /// <summary>Corrections for the low, the middle and the high register.</summary>
    private readonly float[] _gains;

    public Instrument(string name, InstrumentDescription description, LayerMixer mixer)
    {
        _name = name;
        _description = description;
        _mixer = mixer;
        _gains = new[] { -Octave, 0, Octave }.Select(distance => MeasureGain(Reference + distance)).ToArray();
    }

    /// <summary>Drums and rattles have no pitch worth measuring.</summary>
    public bool IsTuned => _description.Tuned;

    /// <summary>The key in the middle of its range.</summary>
    public int Reference => _description.Reference;

    public Recording Play(int key, double seconds, float strength)
    {
        Recording recording = PlayRaw(key, seconds, strength);
        recording.Scale(GainAt(key));
        return recording;
    }

    private Recording PlayRaw(int key, double seconds, float strength)
    {
        Note note = new Note(Pitch.ToFrequency(key), seconds, strength);
        return _mixer.Mix(_description.Layers, note, Variation, new SteadyRandom(_name, key));
    }

    private float MeasureGain(int key)
    {
        using Recording note = PlayRaw(key, 0.8, 1);
        double loudness = Loudness.OfMoment(note);
        return Finisher.FromDecibels((float)(ReferenceLoudness - loudness));
    }

    private float GainAt(int key)
    {
        float place = Math.Clamp((key - Reference) / (float)Octave + 1, 0, _gains.Length - 1);
        int from = Math.Min((int)place, _gains.Length - 2);
        return _gains[from] + (_gains[from + 1] - _gains[from]) * (place - from);
    }
}
