/*
 * Fills one window of title and text with the rules. OnShow writes the ladder's rules each time,
 * so the rules of the mines have to be put in after the window is shown.
 */
namespace Dravo.Client;

/// <summary>The rules of the ladder.</summary>
[Screen("TwmRuleUI")]
public sealed class UITwmRule : XUI
{
    public UITwmRule() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowTwmRule() => UIMgr.instance.ShowUI("TwmRuleUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateTwmRuleUI();
    }

    public void UpdateTwmRuleUI() => Fill("s_twm_rule_title", Localization.Get("s_twm_rule_text", LocalizationMgr.FormatServerHours([ConfigManager.misc.ArenaTodayResetTime])));

    /// <summary>The same window for the rules of the guild's mines.</summary>
    public void UpdateUnionMineRuleUI() => Fill("s_union_mine_rule_title", "s_union_mine_rule_text");

    private void Fill(string title, string text)
    {
        xLabel("title")!.SetTextKey(title);
        xLabel("rule_text")!.SetTextKey(text);
        // Comes last, since the frame is fitted to the text just set.
        FitFrame(xLabel("rule_text")!);
    }
}
