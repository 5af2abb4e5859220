/*
 * Compares a gem with the one it is made from. Compare looks up both rows and turns them into
 * finished texts, Show packs those texts with the better gem into the screen's parameters, and
 * OnShow unpacks them into the labels. The screen keeps no state of its own for this, so what
 * OnShow draws comes from the event alone. Texts that start with "Last" belong to the lower gem,
 * those with "Cur" to the better one.
 */
namespace Dravo.Client;

/// <summary>What a gem was and what it has become.</summary>
[Screen("GemUpgradeUI")]
public sealed class UIGemUpgrade : XUI
{
    /// <summary>
    /// Show reads each of these keys with the dictionary's indexer, so a message that lacks one of
    /// them throws before the screen opens.
    /// </summary>
    private static readonly string[] s_texts = ["LastLevel", "CurLevel", "LastPower", "CurPower", "PropName", "LastPropPower", "CurPropPower"];

    public UIGemUpgrade() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(IReadOnlyDictionary<string, string> msg, ItemRow gem)
    {
        JsonTree texts = new JsonTree();
        foreach (string name in s_texts) texts.SetString(name, msg[name]);
        UIMgr.instance.ShowUI("GemUpgradeUI", JsonTree.Create("msg", texts, "gem", gem));
    }

    /// <summary>A gem beside the one it is made of.</summary>
    public static void Compare(JsonTree gem)
    {
        (ItemRow after, ItemRow before) = (ConfigManager.tables.Need<ItemRow>(gem.As<ItemRecord>().Id), ConfigManager.tables.Need<ItemRow>(Gems.Below(gem)));
        // Only the first property of the better gem is compared; a gem without properties leaves
        // the name empty.
        string property = after.NCp?.GetKeysArray().FirstOrDefault() ?? "";
        Show(new Dictionary<string, string>
        {
            ["LastLevel"] = before.Name,
            ["CurLevel"] = after.Name,
            ["LastPower"] = PowerOf(before),
            ["CurPower"] = PowerOf(after),
            ["PropName"] = property,
            ["LastPropPower"] = Amount(before),
            ["CurPropPower"] = Amount(after),
        }, after);

        // Rounds to a whole number, halves to the even side: 12.5 becomes 12 and 13.5 becomes 14.
        static string PowerOf(ItemRow row) => WidgetEx.Digits((int)MathF.Round(CombatPower.OfProperties(row.NCp ?? JsonTree.Empty, ConfigManager.tables)));

        string Amount(ItemRow row) => "+" + PropertyFormatMgr.FormatPropValue(property, row.NCp?.GetFloat(property) ?? 0);
    }

    [Sample]
    private static void OpenSample() => Compare(ConfigManager.tables.Need<ItemRow>("GATK3"));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (e.ps.GetSubJsonTree("msg") is not { } texts || e.ps.GetSubJsonTree("gem")?.As<ItemRecord>() is not { } gem) return;
        SceneObject tips = xSubObject("UpgradeTips")!;
        foreach (string name in (ReadOnlySpan<string>)["gem", "gem_1"])
        {
            XViewBox box = tips.GetWidget<XViewBox>(name)!;
            box.showTip = false;
            box.SetItem(gem);
        }
        // The labels are named one step ahead of the texts: the label CurLevel takes LastLevel,
        // and NextLevel takes CurLevel.
        tips.GetWidget<Label>("CurLevel")!.SetTextKey(texts.GetString("LastLevel"));
        tips.GetWidget<Label>("NextLevel")!.SetTextKey(texts.GetString("CurLevel"));
        Write("power", "CurPower", "NextPower", texts, "Power");
        Write("prop", "CurPropPower", "NextPropPower", texts, "PropPower");
        xSubObject("prop")!.GetWidget<Label>("propName")!.SetTextKey(texts.GetString("PropName"));
    }

    public override void OnClickScreen() => CloseUI();

    /// <summary>
    /// Builds both keys from one ending: "Power" reads LastPower and CurPower.
    /// </summary>
    private void Write(string row, string before, string after, JsonTree texts, string what)
    {
        SceneObject place = xSubObject(row)!;
        place.GetWidget<Label>(before)!.Text = texts.GetString("Last" + what);
        place.GetWidget<Label>(after)!.Text = texts.GetString("Cur" + what);
    }
}
