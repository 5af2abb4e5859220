namespace Dravo.Client;

/// <summary>The player's accounts.</summary>
public sealed class AccountMgr : XSmartBehaviour;
