namespace Dravo.Client;

/// <summary>The player makes a new role.</summary>
public class RoleCreateState(string name, XSmartBehaviour owner) : GameState(name, owner);
