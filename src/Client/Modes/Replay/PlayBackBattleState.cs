namespace Dravo.Client;

/// <summary>A recorded battle.</summary>
public class PlayBackBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner);
