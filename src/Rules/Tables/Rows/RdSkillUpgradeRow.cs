namespace Dravo.Rules;

/// <summary>What a mount's next skill level costs.</summary>
[Table("rd_skill_upgrade")]
public sealed class RdSkillUpgradeRow : TableRow
{
    [Refers<ItemRow>(Every = 2, IsPrice = true)] public List<string> Cost => Tree.GetStringList("cost");
    [Price] public int NeedMoney => Tree.GetInt("need_money");
}
