/*
 * Fills one card for each bond of the hero passed to OnShow, and draws them again whenever the
 * main actor's "hero" property changes.
 */
namespace Dravo.Client;

/// <summary>The page of the hero list about a hero's friends.</summary>
[Screen("KarmaUI")]
public sealed class UIKarma : XUI
{
    public UIKarma() => m_mutexGroup = "Hero";

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("KarmaUI", GlobalManager.main_actor!.GetHeroController()!.First());

    private HeroRecord? m_hero;

    public override void OnStart()
    {
        base.OnStart();
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["hero"], this, UpdateUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero = e.ps;
        UpdateUI();
    }

    private void UpdateUI()
    {
        // The listener is set in OnStart, so a change can arrive while no hero has been given yet;
        // then there is nothing to draw.
        if (m_hero is not { } hero) return;
        xWidget<XGivesNow>("gives_now")!.Show(nameof(Dravo.Rules.Bonds), hero);
        xWidget<XList>("fetter_list")!.Fill(FetterController.GetFetterListByHeroID(hero.Id), (row, bond) =>
        {
            row.Object.GetComponent<XBond>()!.Show(bond, hero);
            string friend = bond.GetString("trigger_hero_id");
            // The level is looked up at the click, not when the row is filled.
            row.Object.SetListener(() => UIFetterDetail.Show(hero.Id, bond, FetterController.GetActivateFetterLevel(hero, friend)));
        });
    }
}
