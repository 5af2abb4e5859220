/*
 * Reads one step of an outfit, with skin_id and stage as columns apart from the row's Id.
 */
namespace Dravo.Rules;

/// <summary>A step of an outfit.</summary>
[Table("skin")]
public sealed class SkinRow : TableRow
{
    public int SkinId => Tree.GetInt("skin_id");
    public int Stage => Tree.GetInt("stage");
    /// <summary>
    /// Item ids stand at positions 0, 2, 4 and so on.
    /// </summary>
    [Refers<ItemRow>(Every = 2, IsPrice = true)] public List<string> NeedItems => Tree.GetStringList("need_items");
    [Price] public int NeedMoney => Tree.GetInt("need_money");
    public JsonTree? NCp => Tree.GetSubJsonTree("n_cp");
}
