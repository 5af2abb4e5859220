namespace Dravo.Client;

/// <summary>The player is in the city.</summary>
public class CityStateV2(string name, XSmartBehaviour owner) : GameState(name, owner);
