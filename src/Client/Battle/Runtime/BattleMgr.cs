namespace Dravo.Client;

/// <summary>Entry points to battles.</summary>
public sealed class BattleMgr : XSmartBehaviour;
