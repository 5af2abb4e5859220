namespace Dravo.Client;

/// <summary>Plays by chance to find faults.</summary>
public sealed class MonkeyTest : XSmartBehaviour;
