/*
 * Shows a hero's present step beside the next one and lets the player take it. OnShow keeps the
 * record and listens for changes to heroes; all drawing goes through UpdateUI, which works the
 * step out afresh each time. Taking a step runs through MemoryController.ActivateMemory, whose
 * callback redraws this page and then the hero list.
 */
namespace Dravo.Client;

/// <summary>The page of the hero list where a hero takes his next step of quality.</summary>
[Screen("MemoryUI")]
public sealed class UIMemory : XUI
{
    private HeroRecord m_hero = JsonTree.Empty;

    public UIMemory() => m_mutexGroup = "Hero";

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("MemoryUI", GlobalManager.main_actor!.GetHeroController()!.First());

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero = e.ps;
        if (m_hero.Tree.Count == 0 || GlobalManager.main_actor is not { } actor) return;
        actor.GetPropController()!.SetPropertyChangeEventListener("hero", this, OnHeroesChanged);
        UpdateUI();
    }

    private void OnHeroesChanged(XEvent e)
    {
        // A change that comes while the page is hidden can be skipped, because OnShow draws
        // everything again.
        if (IsActive()) UpdateUI();
    }

    private void UpdateUI()
    {
        // At the top the out values are the hero's own step, so the parts for the next one are
        // hidden and not filled.
        bool hasNext = MemoryController.GetNextQuality(m_hero, out int quality, out int sub);
        foreach (string part in (string[])["next", "next_step"]) xSubObject(part)!.SetActive(hasNext);
        ShowStep("cur_quality", m_hero.Quality, m_hero.SubQuality);
        if (hasNext) ShowStep("next_quality", quality, sub);
        // The memory is looked up when the action runs, not when the page is drawn, so it fits the
        // hero's step at that moment. It relies on there being a next step.
        xWidget<XGrowth>("growth")!.Show(MemoryController.NextStep(m_hero), () => GlobalManager.main_actor!.GetMemoryController()!.ActivateMemory(m_hero, MemoryController.GetNextMemoryNeedActivate(m_hero)!.Id, () =>
        {
            UpdateUI();
            UIMgr.instance.OnEvent("HeroListUI", "UpdateHeroView", null);
        }));
    }

    private void ShowStep(string name, int quality, int sub_quality)
    {
        XViewBox box = xWidget<XViewBox>(name)!;
        box.SetHero(m_hero);
        box.SetBorder(XViewBox.GetHeroQualityBorder(MemoryController.GetQualitySN(m_hero.Id, quality, sub_quality)));
        xLabel("lbl_" + name)!.ShowQualityStep(quality, sub_quality);
    }
}
