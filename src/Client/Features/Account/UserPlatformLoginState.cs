namespace Dravo.Client;

/// <summary>The player logs in.</summary>
public class UserPlatformLoginState(string name, XSmartBehaviour owner) : GameState(name, owner);
