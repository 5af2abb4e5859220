/*
 * Fills the rules text once, at the start, with two numbers taken from SpareOffers rather than
 * written into the text.
 */
namespace Dravo.Client;

/// <summary>How the Spare Shelf works.</summary>
[Screen("MaterialRuleUI")]
public sealed class UIMaterialRule : XUI
{
    public static void Show() => UIMgr.instance.ShowUI("MaterialRuleUI");

    public override void OnStart()
    {
        base.OnStart();
        xLabel("rules")!.Text = Localization.Get("s_spare_rule_text", SpareOffers.Count, SpareOffers.Hours.Count);
    }
}
