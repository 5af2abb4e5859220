/*
 * Reads one step of a halo: the items and money it takes, its quality and the shares it adds. An
 * AureoleRow lists the ids of its steps, so a step's id must stay in line with that list.
 */
namespace Dravo.Rules;

/// <summary>A step of a halo.</summary>
[Table("aureole_star")]
public sealed class AureoleStarRow : TableRow
{
    /// <summary>
    /// Every second entry is an item id, so the list is read in twos: four entries describe two
    /// items.
    /// </summary>
    [Refers<ItemRow>(Every = 2, IsPrice = true)] public List<string> NeedItem => Tree.GetStringList("need_item");
    [Price] public int NeedMoney => Tree.GetInt("need_money");
    public int Quality => Tree.GetInt("quality");
    public int SubQuality => Tree.GetInt("sub_quality");
    public JsonTree? NCp => Tree.GetSubJsonTree("n_cp");
    public float AttackPercent => Tree.GetFloat("attack_percent");
    public float PhysicalDefensePercent => Tree.GetFloat("physical_defense_percent");
    public float MagicalDefensePercent => Tree.GetFloat("magical_defense_percent");
    public float MaxHpPercent => Tree.GetFloat("max_hp_percent");
    /// <summary>
    /// Eight separate columns, star_0 to star_7, not a list; a ninth would need a property of its
    /// own.
    /// </summary>
    public int Star0 => Tree.GetInt("star_0");
    public int Star1 => Tree.GetInt("star_1");
    public int Star2 => Tree.GetInt("star_2");
    public int Star3 => Tree.GetInt("star_3");
    public int Star4 => Tree.GetInt("star_4");
    public int Star5 => Tree.GetInt("star_5");
    public int Star6 => Tree.GetInt("star_6");
    public int Star7 => Tree.GetInt("star_7");
}
