/*
 * Reads the limits, the gain and the cost of one training step.
 */
namespace Dravo.Rules;

/// <summary>A step of the training that follows a hero's awakening.</summary>
[Table("awake")]
public sealed class AwakeRow : TableRow
{
    public int LowerLimit => Tree.GetInt("lower_limit");
    public int UpperLimit => Tree.GetInt("upper_limit");
    /// <summary>
    /// Only one entry in two refers to an item, so entries must be added or removed in pairs; six
    /// entries make three items.
    /// </summary>
    [Refers<ItemRow>(Every = 2, IsPrice = true)] public List<string> NeedItem => Tree.GetStringList("need_item");
    public int NeedQuality => Tree.GetInt("need_quality");
    public int TrainLimit => Tree.GetInt("train_limit");
    public int TrainAdd => Tree.GetInt("train_add");
    public string Desc => Tree.GetString("desc");
}
