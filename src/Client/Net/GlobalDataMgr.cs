namespace Dravo.Client;

/// <summary>Data that all players share.</summary>
public sealed class GlobalDataMgr : XSmartBehaviour;
