namespace Dravo.Client;

/// <summary>What rehearsals do, and how far they can go at each level.</summary>
[Screen("RefineRuleUI")]
public sealed class UIRefineRule : XUI
{
    public UIRefineRule() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public override void OnStart()
    {
        base.OnStart();
        List<XilianLimitRow> bands = [.. ConfigManager.tables.Rows<XilianLimitRow>()];
        IEnumerable<string> later = bands.Skip(1).Select(static band => Localization.Get("s_refine_level_limit_max", band.LevelRange[0], band.AttackMax));
        xLabel("rules")!.Text = Localization.Get("s_refine_rule_text", bands[0].AttackMax, string.Join('\n', later));
    }
}
