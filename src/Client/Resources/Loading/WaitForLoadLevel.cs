namespace Dravo.Client;

/// <summary>Loads a level.</summary>
public sealed class WaitForLoadLevel : IWaitForLoad
{
    /// <summary>Kinds of assets that a level wants beforehand.</summary>
    public enum enProloadTypes { Template = 1, Audio = 2, Material = 3, Texture = 4 }
}
