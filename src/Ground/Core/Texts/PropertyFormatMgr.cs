namespace Dravo.Client;

/// <summary>How properties are shown: their numbers, their rates and their order, as the table "property_desc" says.</summary>
public sealed class PropertyFormatMgr
{
    private static readonly string[] s_elements = ["w", "f", "t", "e", "h", "d", "p"];

    public static PropertyFormatMgr instance { get; } = new();

    /// <summary>The properties of the elements.</summary>
    public static List<string> m_e_type { get; } = [];

    public void Start()
    {
        m_e_type.Clear();
        foreach (string side in (ReadOnlySpan<string>)["atk_", "def_"]) m_e_type.AddRange(s_elements.Select(element => side + element));
    }

    /// <param name="mode">"int", "float", "percent", "second", or a numeric format.</param>
    public static string FormatPropValue(float value, string mode) => mode switch
    {
        "int" => XUtil.FormatHalvesUp(value, "n0"),
        "float" => XUtil.FormatHalvesUp(value, "f1"),
        "percent" => LocalizationMgr.Habits.Percent(value, "0.0"),
        "second" => Localization.Get("s_seconds_n", XUtil.FormatHalvesUp(value, "f1")),
        "" => value.ToString(),
        _ => XUtil.FormatHalvesUp(value, mode),
    };

    public static string FormatPropValue(string name, float value) => FormatPropValue(name, value, false);

    public static string FormatPropValue(string name, float value, bool growth) => FormatPropValue(value, ModeOf(name, growth));

    /// <summary>How much one shown number is above another one: rounded by itself the difference could be off by one.</summary>
    public static float ShownGain(string name, float from, float to) =>
        ModeOf(name, false) == "int" ? MathF.Floor(to + 0.5f) - MathF.Floor(from + 0.5f) : to - from;

    public static PropertyDescRow? GetPropertyDescriptor(string name) => ConfigManager.tables.Row<PropertyDescRow>(name);

    public static bool IsShowProp(string name, bool growth) =>
        GetPropertyDescriptor(name) is { } row && !row.Tree.GetBool(growth ? "grow_hide" : "hide");

    public static bool IsShowDetail(string name) =>
        GetPropertyDescriptor(name) is { } row && (row.CombatPowerConversion != 0 || name == "attack_speed");

    public static bool IsValueTooSmall(string name, bool growth, float value) =>
        (ModeOf(name, growth) == "int" ? value : value * 1000) < 1;

    /// <summary>In the order of the table; names that it lacks come last.</summary>
    public static void SortPropNameList(List<string> names)
    {
        List<string> sorted = [.. names.OrderBy(static n => GetPropertyDescriptor(n)?.Sort ?? int.MaxValue)];
        names.Clear();
        names.AddRange(sorted);
    }

    public static string GetUnionProperty(float value) => LocalizationMgr.Habits.Percent(value, "0.00");

    private static string ModeOf(string name, bool growth) =>
        GetPropertyDescriptor(name)?.Tree.GetString(growth ? "grow_display_format" : "display_format") ?? "int";
}
