/*
 * Reads the columns of one mount step on demand; next_id links steps of the same table to one
 * another.
 */
namespace Dravo.Rules;

/// <summary>A step of a mount.</summary>
[Table("ride")]
public sealed class RideRow : TableRow
{
    public string Type => Tree.GetString("type");
    public int Class => Tree.GetInt("class");
    public int Star => Tree.GetInt("star");
    public int Quality => Tree.GetInt("quality");
    public string Name => Tree.GetString("name");
    public string Icon => Tree.GetString("icon");
    public string ResPath => Tree.GetString("res_path");
    [Refers<RideRow>] public string NextId => Tree.GetString("next_id");
    /// <summary>
    /// Item ids stand at the even positions: of ["a", "2", "b", "5"] NamedBy takes a and b, since i
    /// % 2 is 0 for them.
    /// </summary>
    [Refers<ItemRow>(Every = 2, IsPrice = true)] public List<string> NeedItem => Tree.GetStringList("need_item");
    [Price] public int NeedMoney => Tree.GetInt("need_money");
    public int NeedTrainExp => Tree.GetInt("need_train_exp");
    public JsonTree? NCp => Tree.GetSubJsonTree("n_cp");
    [Refers<SkillRow>] public string SkillId => Tree.GetString("skill_id");
}
