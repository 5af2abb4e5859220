namespace Dravo.Client;

/// <summary>Takes the role into the world.</summary>
public class EnterWorldState(string name, XSmartBehaviour owner) : GameState(name, owner);
