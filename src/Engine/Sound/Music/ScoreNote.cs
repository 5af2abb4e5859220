namespace Dravo.Engine.Sound.Music;

/// <summary>One note on paper. Key counts semitones (see Pitch), time counts beats from the start of the piece.</summary>
public sealed record ScoreNote(string Track, int Key, double Beat, double Beats, float Strength)
{
    public double End => Beat + Beats;
}
