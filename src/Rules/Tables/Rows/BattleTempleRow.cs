namespace Dravo.Rules;

/// <summary>A level of the field kitchen, where hurt teams recover.</summary>
[Table("battle_temple")]
public sealed class BattleTempleRow : BuildingRow
{
    public float HpRecovery => Tree.GetFloat("hp_recovery");
}
