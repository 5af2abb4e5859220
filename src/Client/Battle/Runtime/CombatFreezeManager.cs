namespace Dravo.Client;

/// <summary>Holds a fight still while a rage skill is shown.</summary>
public sealed class CombatFreezeManager : XBattleSmartBehaviour;
