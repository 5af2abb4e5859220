namespace Dravo.Engine.Sound.Synthesis;

/// <summary>A key pressed on an instrument. Sounds use the plain note, so that their pitches are real hertz.</summary>
public readonly record struct Note(float Frequency, double Seconds, float Strength)
{
    public static Note Plain => new(1, 0, 1);
}
