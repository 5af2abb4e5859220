namespace Dravo.Desktop.Graphics;

/// <summary>How what is drawn meets what is there already.</summary>
public readonly record struct DrawMode(Mixing Mixing = Mixing.None, Depth Depth = Depth.Ignored, Face Hidden = Face.None)
{
    /// <summary>Nothing is drawn outside of this part of the picture.</summary>
    public PictureArea? Within { get; init; }
}

/// <summary>In points of the picture, from its lower left corner.</summary>
public readonly record struct PictureArea(int X, int Y, int Width, int Height);

public enum Mixing
{
    /// <summary>Takes the place of what was there, alpha too.</summary>
    None,

    Cover,

    /// <summary>The same for colours that are multiplied by alpha.</summary>
    CoverMultiplied,

    /// <summary>Covers, and leaves the alpha that is there.</summary>
    CoverColours,

    /// <summary>Covers, and alpha tells how much is covered in the end.</summary>
    CoverCounted,

    /// <summary>Adds its light.</summary>
    Shine,
}

public enum Depth
{
    Ignored,

    /// <summary>What lies behind something is hidden.</summary>
    Tested,

    /// <summary>And hides what is drawn later.</summary>
    Kept,
}

/// <summary>Of a surface.</summary>
public enum Face
{
    None,
    Back,
    Front,
}
