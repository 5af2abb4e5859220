/*
 * Reads a title's texts, its target and the effects it gives.
 */
namespace Dravo.Rules;

/// <summary>A title that players earn.</summary>
[Table("title")]
public sealed class TitleRow : TableRow
{
    public string Name => Tree.GetString("name");
    public string Desc => Tree.GetString("desc");
    public string CondDesc => Tree.GetString("cond_desc");
    public int Quality => Tree.GetInt("quality");
    /// <summary>
    /// Only a real true or false satisfies MissedIn here; 0 or 1 doesn't.
    /// </summary>
    public bool Close => Tree.GetBool("close");
    public int TargetValue => Tree.GetInt("target_value");
    public string Deed => Tree.GetString("deed");
    /// <summary>
    /// A text, so MissedIn accepts a value of any kind here.
    /// </summary>
    public string Counts => Tree.GetString("counts");
    [Refers<EffectRow>] public List<string> EffectIds => Tree.GetStringList("effect_ids");
}
