namespace Dravo.Client;

/// <summary>The player chooses a region.</summary>
[GameState(GlobalManager.SN_REGION_SELECT)]
public class RegionSelectState(string name, XSmartBehaviour owner) : GameState(name, owner);
