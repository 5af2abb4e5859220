/*
 * Shows the player's invitation codes on two tabs, one listing invited users with their rebates,
 * the other listing levels with their rewards. Each choice of a tab asks ShareController again,
 * and the panel is filled from the controller's property only once the reply has come. Both panels
 * start with ShowCode, which writes the code and its count.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>The codes that bring friends into the game: one for a share of what they buy, one for the levels that they reach.</summary>
[Screen("ShareUI")]
public sealed class UIShare : XUI
{
    private const int NobilityTarget = 30;

    public UIShare() => isNeedGoBack = true;

    private static ShareController Codes => GlobalManager.main_actor!.GetShareController()!;

    private UIToggleEx Tabs => xWidget<UIToggleEx>("Category")!;

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Tabs.SetListener(ShowPanel);
        // The listener has to be in place before this, since the first panel is filled from there.
        Tabs.SetTab("Luxury", true);
    }

    private void ShowPanel()
    {
        if (Tabs.currentTab!.Object.Name == "Luxury") Codes.GetLuxuryInfo(new JsonTree(), () => IfOpen(UpdateLuxuryReward));
        else Codes.GetNobilityInfo(new JsonTree(), () => IfOpen(UpdateNobilityReward));
    }

    private void IfOpen(Action update)
    {
        // The reply may come after the player has closed the screen, and then there are no widgets
        // left to write to.
        if (Object.IsAlive()) update();
    }

    private void UpdateLuxuryReward()
    {
        JsonTree info = Codes.LuxuryInifo;
        SceneObject panel = ShowCode("LuxuryPanel", info);
        panel.GetWidget<Label>("Total_Value")!.Text = info.GetString("total_rebate");
        panel.GetWidget<Label>("Local_Value")!.Text = $"{info.GetString("local_rebate")}/{info.GetString("max_local_rebate")}";
        int i = 0;
        foreach ((_, object? member) in info.GetSubJsonTree("user_list") ?? JsonTree.Empty)
        {
            // The number goes up only for members that are trees, and before the row is written:
            // the first user gets UserWidget0 and is shown as number 1. Users for whom there is no
            // row are left out.
            if (member is not JsonTree user || panel.FindSubObjectRecursive($"UserWidget{i++}") is not { } row) continue;
            row.SetActive(true);
            row.GetWidget<Label>("UserIndex")!.Text = Localization.Get("s_activate_invite_code", i);
            row.GetWidget<Label>("UserID")!.Text = user.GetString("user_id");
            row.GetWidget<Label>("UserName")!.Text = MarkedText.Escape(user.GetString("user_name"));
            row.GetWidget<Label>("UserLevel")!.Text = WidgetEx.LevelOf(user.GetString("user_level"));
            row.GetWidget<Label>("TotalRebate")!.Text = user.GetString("total_rebate");
        }
    }

    private void UpdateNobilityReward()
    {
        JsonTree info = Codes.NobilityInfo;
        SceneObject panel = ShowCode("NobilityPanel", info);
        JsonTree levels = info.GetSubJsonTree("level_list") ?? JsonTree.Empty;
        int i = 0;
        foreach (string level in levels.GetKeysArray())
        {
            if (panel.FindSubObjectRecursive($"LevelWidget{i++}") is not { } row) continue;
            row.SetActive(true);
            row.GetWidget<Label>("Level")!.Text = WidgetEx.LevelOf(level);
            row.GetWidget<Label>("RewardNum")!.Text = $"({WidgetEx.Share(levels.GetInt(level), NobilityTarget)})";
            // The keys of level_list are levels as text. One that is no number becomes 0, for
            // which there is no letter and so no reward.
            row.GetWidget<XRewardRow>("RewardList")!.SetRewards(Codes.GetMailReward(int.TryParse(level, out int at) ? at : 0));
        }
    }

    private SceneObject ShowCode(string name, JsonTree info)
    {
        SceneObject panel = xSubObject(name)!;
        panel.GetComponentInChildren<ScrollView>()?.ResetPosition();
        panel.GetWidget<Label>("Code_Value")!.Text = info.GetString("code");
        panel.GetWidget<Label>("Num_Value")!.Text = WidgetEx.Share(info.GetInt("times"), info.GetInt("max_times"));
        return panel;
    }
}
