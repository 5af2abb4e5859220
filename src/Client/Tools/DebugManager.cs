namespace Dravo.Client;

/// <summary>Facts about the machine and the running game.</summary>
public sealed class DebugManager : XSmartBehaviour;
