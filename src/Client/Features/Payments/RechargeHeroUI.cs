/*
 * Gives pages that advertise with a hero a button to the recharge shop, and ShowHero to fill in
 * model, stars and name.
 */
namespace Dravo.Client;

/// <summary>A page on which a hero waits for a purchase.</summary>
public abstract class RechargeHeroUI : XUI
{
    protected RechargeHeroUI() => isNeedGoBack = true;

    public override void OnStart()
    {
        base.OnStart();
        xButton("recharge").SetListener(() =>
        {
            CloseUI();
            UIRechargeShop.Show();
        });
    }

    /// <returns>The hero's name.</returns>
    protected string ShowHero(ObjectRow hero, string stars)
    {
        XModelPreviewer model = xWidget<XModelPreviewer>("ModelPreviewer")!;
        model.prefixAnimName = "Win";
        model.PreviewHero(hero.Tree, 1);
        xWidget<XList>(stars)!.Resize(hero.Star);
        // The assignment yields the text it sets, so label and return value agree.
        return xLabel("hero_name")!.Text = $"{Localization.Get(hero.Name)}-{Localization.Get(hero.Name2)}";
    }
}
