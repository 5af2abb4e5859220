namespace Dravo.Client;

/// <summary>Runs the tutorial.</summary>
public sealed class GuideManager : XSmartBehaviour;
