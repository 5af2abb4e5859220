namespace Dravo.Engine.Figures;

/// <summary>How finely the shapes of a figure are divided.</summary>
public enum DetailLevel
{
    /// <summary>For portraits and fights.</summary>
    Full,

    /// <summary>For crowds and slow machines: fewer segments, and shapes too small to notice are left out.</summary>
    Low,
}
