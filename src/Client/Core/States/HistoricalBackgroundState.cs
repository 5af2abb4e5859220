namespace Dravo.Client;

/// <summary>Tells the story so far.</summary>
public class HistoricalBackgroundState(string name, XSmartBehaviour owner) : GameState(name, owner);
