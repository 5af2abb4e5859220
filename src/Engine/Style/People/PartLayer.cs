namespace Dravo.Engine.Style;

/// <summary>Where a layer lies, from back to front. All parts of a person are sorted by it.</summary>
public enum Level
{
    /// <summary>Capes, wings, tails.</summary>
    Back,

    /// <summary>Behind the head: long hair, hoods, halos.</summary>
    Behind,
    Legs,
    Body,
    Chest,
    Shoulders,
    Head,

    /// <summary>Beards, muzzles and masks; drawn over the eyes.</summary>
    Face,
    Hair,
    Hat,
    Front,

    /// <summary>Held things have their own frame: the hand is the origin, up is the tip.</summary>
    Gear,
    Hand,
}

/// <summary>One shape of a part, on a grid where the face fills x 31 to 69 and y 15 to 70, and the feet stand at 161.</summary>
/// <param name="Paint">A colour name of <see cref="PersonPalette"/>.</param>
/// <param name="Mirror">Drawn on both sides.</param>
/// <param name="Flat">Lies on the shape below and has no outline.</param>
/// <param name="Width">Makes the path a line of this width.</param>
public sealed record PartLayer(Level On, string Paint, string Path, bool Mirror = false, bool Flat = false, float Width = 0);
