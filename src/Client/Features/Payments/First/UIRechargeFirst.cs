/*
 * Presents the hero, skill and diamonds that come with activity "1". Show opens the screen with
 * the server's reply, and OnShow reads "activity" and "mail" from it, so OpenSample builds a tree
 * with the same two keys.
 */
namespace Dravo.Client;

/// <summary>Who comes along with a player's first purchase.</summary>
[Screen("ReChargeFirst")]
public sealed class UIRechargeFirst : RechargeHeroUI
{
    [Road("ReChargeFirst")]
    public static void Show() => Server.Ask("/activity/getActivity", JsonTree.Create("id", "1"), static reply => UIMgr.instance.ShowUI("ReChargeFirst", reply));

    [Sample]
    private static void OpenSample()
    {
        ActivityRow activity = ConfigManager.tables.Row<ActivityRow>("1")!;
        UIMgr.instance.ShowUI("ReChargeFirst", JsonTree.Create("activity", activity, "mail", activity.MailReward!.Values.First()));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        string id = e.ps!.GetString("activity.model_id");
        // The skill's id is the hero's id with the digit 2 appended as text: "301" gives "3012".
        SkillRow skill = ConfigManager.tables.Row<SkillRow>(id + "2")!;
        xWidget<XViewBox>("skill_vb")!.SetSkill(skill.Tree);
        xLabel("skill_name")!.SetTextKey(skill.Name);
        xLabel("hero_name2")!.Text = ShowHero(ConfigManager.tables.Row<ObjectRow>(id)!, "star_list");
        int diamonds = e.ps.GetInt("mail.diamond");
        // Without diamonds the whole part is hidden, so the "X 0" written below isn't seen.
        xSubObject("diamond")!.SetActive(diamonds > 0);
        Object.GetWidget<Label>("diamond")!.Text = "X " + WidgetEx.Digits(diamonds);
    }
}
