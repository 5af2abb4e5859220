/*
 * Reads a portrait's picture, price and conditions from its row, each under its own key on every
 * access.
 */
namespace Dravo.Rules;

/// <summary>A portrait that players choose for themselves.</summary>
[Table("actor_icon")]
public sealed class ActorIconRow : TableRow
{
    public int Type => Tree.GetInt("type");
    public string Res => Tree.GetString("res");
    public string Cat => Tree.GetString("cat");
    public bool CanSelect => Tree.GetBool("can_select");
    [Price] public int Diamond => Tree.GetInt("diamond");
    /// <summary>
    /// The conditions are separate columns; this row only reports them and doesn't combine them
    /// into one answer.
    /// </summary>
    public int NeedLevel => Tree.GetInt("need_level");
    public int NeedVipLevel => Tree.GetInt("need_vip_level");
    public int NeedBabelLevel => Tree.GetInt("need_babel_level");
    public string NeedSkin => Tree.GetString("need_skin");
}
