namespace Dravo.Client;

/// <summary>Names what a fighter will need during the battle, so that it is loaded before.</summary>
public sealed class PreloadController : XBattleSmartBehaviour;
