/*
 * Shows the entries under "hire_hero_list" and lets the player collect his brokerage. UpdateUI
 * reads both afresh from FriendController, so it serves for opening the screen and as the callback
 * after collecting.
 */
namespace Dravo.Client;

/// <summary>Heroes that others have borrowed today, and what they have earned.</summary>
[Screen("FriendHireHeroListUI")]
public sealed class UIFriendHireHeroList : XUI
{
    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        FriendController friends = GlobalManager.main_actor!.GetFriendController()!;
        List<(string Uid, JsonTree Hire)> hires = FriendRow.Of(friends.GetHireHeroList());
        xLabel("HireInfo")!.Text = WidgetEx.Share(hires.Count, ConfigManager.misc.FriendBrokerageDailyCount);
        xLabel("brokerage")!.SetInt(friends.brokerage);
        Button collect = xButton("collect")!;
        collect.IsInteractable = friends.brokerage > 0;
        collect.SetListener(() => friends.TakeBrokerage(UpdateUI));
        xSubObject("EmptyTip")!.SetActive(hires.Count == 0);
        xSubObject("HireHeroList")!.SetActive(hires.Count > 0);
        // With no entries the list is hidden already and is not filled.
        if (hires.Count > 0) xWidget<XList>("HireHeroList")!.Fill(hires, FillRow);
    }

    private static void FillRow(Widget row, (string Uid, JsonTree Hire) hire)
    {
        XViewBox box = row.GetWidget<XViewBox>("vb")!;
        box.showTip = false;
        // The hero is one of the player's own, found by the uid inside the entry; the key of the
        // entry, hire.Uid, is not used here.
        if (GlobalManager.main_actor!.GetHeroController()!.GetHeroByUID(hire.Hire.GetString("uid"))?.As<HeroRecord>() is { } hero) box.SetHero(hero);
        row.GetWidget<Label>("money")!.Text = hire.Hire.GetString("brokerage");
    }
}
