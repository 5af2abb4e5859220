namespace Dravo.Engine.Sound.Synthesis;

/// <summary>
/// One entry of families.json: how loud its sounds are (LUFS), how much of them may lie above 6 kHz,
/// and how soon they must be heard.
/// </summary>
public sealed record Family(double Loudness, double Brightness, double Onset);
