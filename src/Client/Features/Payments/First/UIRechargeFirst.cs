using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Who comes along with a player's first purchase.</summary>
[Screen("ReChargeFirst")]
public sealed class UIRechargeFirst : XUI
{
    public UIRechargeFirst() => isNeedGoBack = true;

    [Road("ReChargeFirst")]
    public static void Show() => Server.Ask("/activity/getActivity", JsonTree.Create("id", "1"), static reply => UIMgr.instance.ShowUI("ReChargeFirst", reply));

    [Sample]
    private static void OpenSample()
    {
        JsonTree activity = ConfigManager.GetConfig("activity", "1")!;
        UIMgr.instance.ShowUI("ReChargeFirst", JsonTree.Create("activity", activity, "mail", activity.GetSubJsonTree("mail_reward")!.Values.First()));
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("recharge").SetListener(() =>
        {
            CloseUI();
            UIRechargeShop.Show();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        string id = e.ps!.GetString("activity.model_id");
        JsonTree hero = ConfigManager.GetConfig("object", id)!;
        XModelPreviewer model = xWidget<XModelPreviewer>("ModelPreviewer")!;
        model.prefixAnimName = "Win";
        model.PreviewHero(hero, 1);
        xWidget<XViewBox>("skill_vb")!.SetSkill(ConfigManager.GetConfig("skill", id + "2")!);
        string name = $"{Localization.Get(hero.GetString("name"))}-{Localization.Get(hero.GetString("name2"))}";
        xLabel("hero_name")!.Text = name;
        xLabel("hero_name2")!.Text = name;
        int diamonds = e.ps.GetInt("mail.diamond");
        xSubObject("diamond")!.SetActive(diamonds > 0);
        Object.GetWidget<Label>("diamond")!.Text = "X " + WidgetEx.Digits(diamonds);
        xWidget<XList>("star_list")!.Resize(hero.GetInt("star"));
    }
}
