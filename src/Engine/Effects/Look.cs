namespace Dravo.Engine.Effects;

/// <summary>One of the coats in which a layer is painted: the saturated shape, or the smaller light on top of it.</summary>
/// <param name="Nearer">Drawn this much nearer to the camera, so that bodies do not hide a blow on their far side.</param>
public readonly record struct Look(Gradient Colour, float Scale, bool IsLight, float Nearer = 0);
