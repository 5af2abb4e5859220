namespace Dravo.Client;

/// <summary>The way into the city and back.</summary>
public sealed class CityMgr : XSmartBehaviour;
