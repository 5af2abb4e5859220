namespace Dravo.Engine.Sound;

/// <summary>Something that can be heard: a sound with one or more takes, or a piece of music. It is made when first played.</summary>
/// <param name="Loops">Whether it was written to repeat without a seam.</param>
public sealed record AudioClip(string Name, bool IsMusic, bool Loops);
