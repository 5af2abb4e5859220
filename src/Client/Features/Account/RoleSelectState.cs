namespace Dravo.Client;

/// <summary>The player chooses a role.</summary>
public class RoleSelectState(string name, XSmartBehaviour owner) : GameState(name, owner);
