/*
 * Reads a form's looks, effects and duration, what a hero needs for it and what it costs to gain
 * and to raise.
 */
namespace Dravo.Rules;

/// <summary>A form that a hero can take for a while.</summary>
[Table("form")]
public sealed class FormRow : TableRow
{
    public string Name => Tree.GetString("name");
    public string Icon => Tree.GetString("icon");
    public string FxId => Tree.GetString("fx_id");
    public List<string> EffectIds => Tree.GetStringList("effect_ids");
    /// <summary>
    /// Must be at least 1; there is no upper bound.
    /// </summary>
    [Within(1)] public int KeepTime => Tree.GetInt("keep_time");
    public int MaxLevel => Tree.GetInt("max_level");
    public int NeedQuality => Tree.GetInt("need_quality");
    public int NeedStar => Tree.GetInt("need_star");
    [Price] public int NeedMoney => Tree.GetInt("need_money");
    /// <summary>
    /// Pairs with one item id each, kept apart from the pairs in UpNeedItems.
    /// </summary>
    [Refers<ItemRow>(Every = 2, IsPrice = true)] public List<string> StartNeedItems => Tree.GetStringList("start_need_items");
    [Refers<ItemRow>(Every = 2, IsPrice = true)] public List<string> UpNeedItems => Tree.GetStringList("up_need_items");
}
