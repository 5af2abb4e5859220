namespace Dravo.Client;

/// <summary>The player chooses a region.</summary>
public class RegionSelectState(string name, XSmartBehaviour owner) : GameState(name, owner);
