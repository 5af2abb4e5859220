namespace Dravo.Engine.Figures;

/// <summary>How finely the shapes of a figure are divided.</summary>
public enum DetailLevel
{
    /// <summary>For portraits and fights.</summary>
    Full,

    /// <summary>For shadows: fewer segments, and shapes too small to notice are left out.</summary>
    Low,

    /// <summary>For machines without a graphics card: the low level with corners taken out.</summary>
    Least,
}
