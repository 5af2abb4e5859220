namespace Dravo.Rules;

/// <summary>From which quality of a hero a gem fits.</summary>
[Table("gem_req")]
public sealed class GemReqRow : TableRow
{
    public int HeroQLevel => Tree.GetInt("hero_q_level");
}
