namespace Dravo.Client;

/// <summary>The field of the self-tests. Fighters come and go on it, so nobody ever wins.</summary>
[GameState(GlobalManager.SN_COMBAT_TEST)]
public sealed class TrialBattleState(string name, XSmartBehaviour owner) : GeneralBattleState(name, owner)
{
    public override void CheckBattleOver() { }
}
