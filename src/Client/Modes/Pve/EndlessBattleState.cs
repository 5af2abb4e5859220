namespace Dravo.Client;

/// <summary>Waves without end.</summary>
public class EndlessBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner);
