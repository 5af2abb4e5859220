/*
 * Tells how a fighter's property is displayed and how it counts towards combat power, from
 * "property_desc". The NCp and NCpGrow subtrees of items, objects and quality steps refer to these
 * rows.
 */
namespace Dravo.Rules;

/// <summary>A property of fighters: how it is written and what it is worth.</summary>
[Table("property_desc")]
public sealed class PropertyDescRow : TableRow
{
    public int Sort => Tree.GetInt("sort");
    public int Type => Tree.GetInt("type");
    public string DisplayFormat => Tree.GetString("display_format");
    public string GrowDisplayFormat => Tree.GetString("grow_display_format");
    public string PropRateDisplayFormat => Tree.GetString("prop_rate_display_format");
    public bool IsShowPropRate => Tree.GetBool("is_show_prop_rate");
    public float CombatPowerConversion => Tree.GetFloat("combat_power_conversion");
    public float CombatPowerUnit => Tree.GetFloat("combat_power_unit");
    public bool Hide => Tree.GetBool("hide");
    /// <summary>
    /// Separate from Hide, so a property can be shown while its growth is not, or the other way
    /// round.
    /// </summary>
    public bool GrowHide => Tree.GetBool("grow_hide");
}
