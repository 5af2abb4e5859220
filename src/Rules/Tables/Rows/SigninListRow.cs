/*
 * Reads one day's reward; rows of signin point at their month's first day here through begin_id.
 */
namespace Dravo.Rules;

/// <summary>The reward of a day's sign-in.</summary>
[Table("signin_list")]
public sealed class SigninListRow : TableRow
{
    [Refers<ObjectRow>] public string HeroId => Tree.GetString("hero_id");
    [Refers<ItemRow>(Every = 2)] public List<string> Rewards => Tree.GetStringList("rewards");
    public int Vip => Tree.GetInt("vip");
}
