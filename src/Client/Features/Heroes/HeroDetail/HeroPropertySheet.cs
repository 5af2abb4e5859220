namespace Dravo.Client;

/// <summary>Writes a hero's properties into a layout: what he gains with each level, then what he has.</summary>
internal static class HeroPropertySheet
{
    private const string NameCell = "hero/prop_name";
    private const string ValueCell = "hero/prop_value_detail";
    private const string ElementColour = "[FFEB04]";
    private static readonly string[] s_growing = ["attack", "physical_defense", "max_hp", "magical_defense"];

    public static void AddGrowth(XLayout layout, HeroRecord hero)
    {
        layout.SetCSSTag("memory").auto_adjust_size = false;
        // What a level brings him, not what the table begins with: quality and stars multiply it.
        if (GlobalManager.main_actor?.GetHeroController()?.GetHeroCurStarCpGrow(hero) is not { } growth) return;
        foreach (string name in s_growing)
        {
            if (growth.GetFloat(name) == 0 || !PropertyFormatMgr.IsShowProp(name, true)) continue;
            XLayout row = layout.AddHorizontal();
            AddCell(row, "grow_detail/prop_name", Localization.Get(name + "_grow"));
            AddCell(row, "grow_detail/prop_value", PropertyFormatMgr.FormatPropValue(name, growth.GetFloat(name), true));
        }
    }

    public static void AddProperties(XLayout layout, HeroRecord hero, bool withBonuses)
    {
        layout.SetCSSTag("hero/prop").auto_adjust_size = false;
        JsonTree values = HeroController.GetHeroTotalCp(hero) ?? JsonTree.Empty;
        List<string> names = values.GetKeys();
        PropertyFormatMgr.SortPropNameList(names);
        foreach (string name in names)
        {
            float value = values.GetFloat(name);
            if (!PropertyFormatMgr.IsShowProp(name, false) || PropertyFormatMgr.IsValueTooSmall(name, false, value)) continue;
            XLayout row = layout.AddHorizontal();
            string title = Localization.Get(name);
            // Written into the text, as the cell's own colour is, which would win over the label's.
            AddCell(row, NameCell, withBonuses && IsOfElement(name) ? $"{ElementColour}{title}[-]" : title);
            AddCell(row, ValueCell, PropertyFormatMgr.FormatPropValue(name, value));
            float bonus = hero.Tree.GetFloat("n_cp_p." + name);
            bool hasBonus = withBonuses && bonus > 0;
            // In brackets, because the number before it has it already.
            if (hasBonus) AddGreen(row, $"  ( + {PropertyFormatMgr.FormatPropValue(bonus, "percent")} )");
            if (PropertyFormatMgr.GetPropRate(name, value, hero.Level) is not { Length: > 0 } rate) continue;
            AddGreen(hasBonus ? NextLine(layout) : row, $"  ( {rate} )");
        }
    }

    private static bool IsOfElement(string name) => name.Length == 5 && (name.StartsWith("atk_", StringComparison.Ordinal) || name.StartsWith("def_", StringComparison.Ordinal));

    /// <summary>A row has room for one green cell.</summary>
    private static XLayout NextLine(XLayout layout)
    {
        XLayout row = layout.AddHorizontal();
        AddCell(row, NameCell, "");
        AddCell(row, ValueCell, "");
        return row;
    }

    private static void AddGreen(XLayout row, string text)
    {
        if (AddCell(row, ValueCell, text) is { } label) label.TextColour = XColorTable.quality_green;
    }

    private static Label? AddCell(XLayout row, string style, string text)
    {
        row.AddHorizontal().SetCSSTag(style).AddText(text, out Label? label);
        return label;
    }
}
