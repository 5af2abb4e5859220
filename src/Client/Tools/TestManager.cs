namespace Dravo.Client;

/// <summary>Entry points for testers.</summary>
public sealed class TestManager : XSmartBehaviour;
