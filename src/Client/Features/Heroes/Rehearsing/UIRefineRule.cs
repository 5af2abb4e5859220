/*
 * Writes the rule text from the table of limits: the first band's attack limit goes into the main
 * text, and each later band adds a line with its starting level and attack limit. The table needs
 * at least one band.
 */
namespace Dravo.Client;

/// <summary>What rehearsing does, and how much it can give at which level.</summary>
[Screen("RefineRuleUI")]
public sealed class UIRefineRule : XUI
{
    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    public void UpdateUI()
    {
        List<XilianLimitRow> bands = [.. ConfigManager.tables.Rows<XilianLimitRow>()];
        IEnumerable<string> later = bands.Skip(1).Select(static band => Localization.Get("s_refine_level_limit_max", band.LevelRange[0], band.AttackMax));
        xLabel("text")!.Text = Localization.Get("s_refine_rule_text", bands[0].AttackMax, string.Join("\n", later));
        FitFrame(xLabel("text")!);
    }
}
