namespace Dravo.Client;

/// <summary>A battle of one of the usual modes.</summary>
public class GeneralBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner);
