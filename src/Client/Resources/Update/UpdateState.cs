namespace Dravo.Client;

/// <summary>Brings the client up to date before anything else.</summary>
public class UpdateState(string name, XSmartBehaviour owner) : GameState(name, owner);
