namespace Dravo.Client;

/// <summary>Waves without end.</summary>
[GameState(GlobalManager.SN_ENDLESS)]
public class EndlessBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner);
