/*
 * Explains the rules of moving and lets the player on to the list of nations only if the feature
 * is open and his own nation is older than Moving.LeastAge; otherwise a message is shown.
 */
namespace Dravo.Client;

/// <summary>What moving to another nation means.</summary>
[Screen("ImmigrationUI")]
public sealed class UIImmigration : XUI
{
    public UIImmigration() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    [Sample]
    public static void Show() => UIMgr.instance.ShowUI("ImmigrationUI");

    public override void OnStart()
    {
        base.OnStart();
        // The limits are kept in seconds and shown as whole days, so 100000 becomes 1.
        xLabel("RulesContent")!.Text = Localization.Get("s_immigration_rule_text", [.. ConfigManager.misc.ImmigrationIntervalTime2.Select(static object (age) => TimeSpan.FromSeconds(age).Days)]);
        xButton("SelectedNations").SetListener(() =>
        {
            FeatureController features = GlobalManager.main_actor!.GetFeatureController()!;
            if (!features.IsFeatureOpen("immigrant")) UIMgr.instance.ShowMessage(features.GetFeatureOpenStr("immigrant"));
            else if (Moving.OwnAge > Moving.LeastAge) UIImmigrationSelectServer.Show();
            else UIMgr.instance.ShowMessage("s_not_conform_immigration_rule");
        });
    }
}
