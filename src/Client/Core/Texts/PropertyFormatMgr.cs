/*
 * Turns property values into the texts and rates that screens show, led by the row that the table
 * holds for each property name. ModeOf picks the format from the row, and the FormatPropValue
 * overloads pass it down to the one that does the rounding. Rates come from DamageObject through
 * RateOf, which GetPropRate formats and GetPropRateByFloat hands out raw. All of this is static
 * and reads the table on each call; the single instance holds only the element names that Start
 * builds.
 */
namespace Dravo.Client;

/// <summary>How properties are shown: their numbers, their rates and their order, as the table "property_desc" says.</summary>
public sealed class PropertyFormatMgr
{
    /// <summary>
    /// Start puts each of these behind "atk_" and "def_": "w" gives "atk_w" and "def_w", fourteen
    /// names in all.
    /// </summary>
    private static readonly string[] s_elements = ["w", "f", "t", "e", "h", "d", "p"];

    /// <summary>The properties of the elements; nobody asks for them yet.</summary>
    private readonly List<string> m_e_type = [];

    public static PropertyFormatMgr instance { get; } = new();

    public void Start()
    {
        // Emptied first, so that a second Start leaves fourteen names and not twenty-eight.
        m_e_type.Clear();
        m_e_type.AddRange(s_elements.Select(static e => "atk_" + e));
        m_e_type.AddRange(s_elements.Select(static e => "def_" + e));
    }

    /// <param name="mode">"int", "float", "percent", "second", or a numeric format.</param>
    public static string FormatPropValue(float value, string mode) => mode switch
    {
        "int" => XUtil.FormatHalvesUp(value, "n0"),
        "float" => XUtil.FormatHalvesUp(value, "f1"),
        "percent" => XUtil.FormatHalvesUp(value * 100, "f1") + "%",
        "second" => XUtil.FormatHalvesUp(value, "f1") + "s",
        "" => value.ToString(),
        _ => XUtil.FormatHalvesUp(value, mode),
    };

    public static string FormatPropValue(string name, float value) => FormatPropValue(name, value, false);

    /// <summary>
    /// The row supplies the mode: with "percent", a value of 0.125 is multiplied by 100 and shown
    /// as "12.5%".
    /// </summary>
    public static string FormatPropValue(string name, float value, bool growth) => FormatPropValue(value, ModeOf(name, growth));

    public static PropertyDescRow? GetPropertyDescriptor(string name) => ConfigManager.tables.Row<PropertyDescRow>(name);

    /// <summary>
    /// A name without a row counts as hidden. Growth values have a flag of their own, so a property
    /// can show its value and hide its growth.
    /// </summary>
    public static bool IsShowProp(string name, bool growth) =>
        GetPropertyDescriptor(name) is { } row && !(growth ? row.GrowHide : row.Hide);

    /// <summary>
    /// Attack speed counts as a detail even where its conversion into combat power is 0; other
    /// names need a conversion.
    /// </summary>
    public static bool IsShowDetail(string name) =>
        GetPropertyDescriptor(name) is { } row && (row.CombatPowerConversion != 0 || name == "attack_speed");

    /// <summary>
    /// Whole numbers are too small below 1, all other modes below about 0.001: 0.0009 gives 0.9 and
    /// is too small, 0.002 gives 2 and is not. Zero and negative values count as too small in
    /// either case.
    /// </summary>
    public static bool IsValueTooSmall(string name, bool growth, float value) =>
        (ModeOf(name, growth) == "int" ? value : value * 1000) < 1;

    /// <summary>What a value is worth against an opponent of the level; "" for properties without a rate.</summary>
    public static string GetPropRate(string name, float value, int level)
    {
        if (GetPropertyDescriptor(name) is not { } row || !row.IsShowPropRate) return "";
        // Attack speed shows the speed itself here, while RateOf yields its rate. The three names
        // set to null have a rate in RateOf, but as text they end in the log entry below and "".
        float? rate = name switch
        {
            "attack_speed" => DamageObject.GetAttackSpeed(value),
            "re_crit" or "hit" or "re_blood" => null,
            _ => RateOf(name, value, level),
        };
        if (rate is { } known) return FormatPropValue(known, row.PropRateDisplayFormat);
        // Logged and not thrown, so the screen that asked goes on with an empty text.
        GlobalManager.LogException(new NotSupportedException("this prop no support show rate"));
        return "";
    }

    /// <summary>
    /// Unlike GetPropRate it does not ask the table whether the rate is to be shown. A result of 0
    /// can be a true rate or an unknown name; only the log tells them apart.
    /// </summary>
    public static float GetPropRateByFloat(string name, float value, int level)
    {
        if (RateOf(name, value, level) is { } rate) return rate;
        GlobalManager.LogException(new NotSupportedException(name + " prop no support show rate"));
        return 0;
    }

    /// <summary>In the order of the table; names that it lacks come last.</summary>
    public static void SortPropNameList(List<string> names)
    {
        // OrderBy is lazy and reads the list, so the result must be complete before the list is
        // cleared. It is also stable: names with equal Sort keep the order in which they came.
        List<string> sorted = [.. names.OrderBy(static n => GetPropertyDescriptor(n)?.Sort ?? int.MaxValue)];
        names.Clear();
        names.AddRange(sorted);
    }

    public static string GetUnionProperty(float value) => XUtil.FormatHalvesUp(value * 100, "f2") + "%";

    /// <summary>
    /// A missing row or a missing format falls back to "int", so an unknown property is shown as a
    /// whole number.
    /// </summary>
    private static string ModeOf(string name, bool growth) =>
        (growth ? GetPropertyDescriptor(name)?.GrowDisplayFormat : GetPropertyDescriptor(name)?.DisplayFormat) ?? "int";

    /// <summary>
    /// The level matters only for the two recover values; the other rates depend on the value
    /// alone. Null means that the name has no rate, and both callers turn it into a log entry.
    /// </summary>
    private static float? RateOf(string name, float value, int level) => name switch
    {
        "attack_speed" => DamageObject.GetAttackSpeedRate(value),
        "critical_attack" or "re_crit" => DamageObject.GetCriticalRate(value),
        "hp_recover_value" => DamageObject.GetHpRecoverRate(value, level),
        "rage_recover_value" => DamageObject.GetRageRecoverRate(value, level),
        "miss" or "hit" => DamageObject.GetMissRate(value),
        "blood_absorb" or "re_blood" => DamageObject.GetBloodAbsorbRate(value),
        "heal_output" => DamageObject.GetHealOutputRate(value),
        _ => null,
    };
}
