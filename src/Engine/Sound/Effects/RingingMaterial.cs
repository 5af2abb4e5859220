namespace Dravo.Engine.Sound.Effects;

/// <summary>
/// How a body rings: for each of its tones a multiple of the pitch, a level and the seconds until it has gone.
/// Even multiples sound like a string, odd ones like a bar, a bell or a plank.
/// </summary>
public sealed record RingingMaterial(float[][] Tones);
