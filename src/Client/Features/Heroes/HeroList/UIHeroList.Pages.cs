/*
 * Connects the tabs and buttons around the chosen hero with the screens they open. OnTabClick runs
 * on a click and also after a hero is chosen, so the open page follows m_hero. The button
 * listeners read m_hero when they are called, which lets BindButtons bind them once.
 * UpdateFuncBtnPointState separately shows which tabs call for attention and whether runes are
 * locked.
 */
namespace Dravo.Client;

/// <summary>The tabs and the buttons around the hero.</summary>
public sealed partial class UIHeroList
{
    private static readonly (string Tab, string Screen)[] s_pages =
    [
        ("Detail", "HeroDetailUI"), ("Skill", "SkillUI"), ("Memory", "MemoryUI"), ("Rune", "RuneUI"), ("Karma", "KarmaUI"), ("Strengthen", "StrengthenUI"),
    ];

    private static readonly (string Button, string Screen)[] s_growth = [("Evaluate", "EvaluateUI"), ("heroAwake", "HeroAwakeUI"), ("heroForm", "HeroFormUI")];

    private static FeatureController Features => GlobalManager.main_actor!.GetFeatureController()!;

    private void BindButtons()
    {
        xButton("allBtn")!.SetListener(UIHeroFilter.Show);
        xButton("handbook")!.SetListener(UIHeroHandbook.Show);
        xButton("level_up")!.SetListener(Feed);
        xButton("change_name")!.SetListener(() => UIChangeName.ShowHero(m_hero!.As<HeroRecord>().Uid));
        foreach ((string button, string screen) in s_growth) xButton(button)!.SetListener(() => OpenGrowth(screen));
    }

    private void Feed()
    {
        // The level at the click, before any meal; at the highest one the feeding window isn't
        // opened.
        m_heroLevelUp = m_hero!.As<HeroRecord>().Level;
        if (HeroController.IsHighestLevel(m_heroLevelUp)) UIMgr.instance.ShowMessage("s_max_level");
        else UIMgr.instance.ShowUI("SimpleLevelUpUI", JsonTree.Create("hero", m_hero));
    }

    private void OpenGrowth(string screen)
    {
        // Awakening is checked in order: a closed feature, then the highest star, each answered
        // with a message. Only a hero who passes both gets the window, by his Id; the other
        // screens receive his Uid as well.
        if (screen == "HeroAwakeUI" && !Features.IsFeatureOpen("awak")) UIMgr.instance.ShowMessage(Features.GetFeatureOpenStr("awak"));
        else if (screen == "HeroAwakeUI" && HeroController.GetHeroStar(m_hero!) >= ConfigManager.misc.HeroMaxStar) UIMgr.instance.ShowMessage("s_hero_max_star_tip");
        else if (screen == "HeroAwakeUI") UIHeroAwake.Show(m_hero!.As<HeroRecord>().Id);
        else UIMgr.instance.ShowUI(screen, JsonTree.Create("hero_id", m_hero!.As<HeroRecord>().Id, "hero_uid", m_hero.As<HeroRecord>().Uid));
    }

    private void OnTabClick()
    {
        if (m_hero is null || m_funcTab.currentTab is not { } tab) return;
        // These are closed before the tab is looked at, so they go even if the rune tab turns out
        // to be locked.
        foreach (string popup in (ReadOnlySpan<string>)["HeroIntroUI", "RefineFastUI"])
            if (UIMgr.instance.IsUIActive(popup)) UIMgr.instance.CloseUI(popup);
        if (tab.Name == "Rune" && !Features.IsFeatureOpen("RuneUI"))
        {
            // A locked rune tab falls back to the first one, and the return below keeps RuneUI
            // from being opened.
            m_funcTab.SetTab(FirstTab, true);
            UIMgr.instance.ShowMessage(Features.GetFeatureOpenStr("RuneUI"));
            return;
        }
        // Strengthen also needs the hero's open state and so bypasses the table. Other tab names
        // need a row in s_pages: without a match, Find gives a pair whose Screen is null.
        if (tab.Name == "Strengthen") UIStrengthen.Show(m_hero, UIStrengthen.OpenStateOf(m_hero));
        else UIMgr.instance.ShowUI(Array.Find(s_pages, page => page.Tab == tab.Name).Screen, m_hero);
    }

    private void UpdateFuncBtnPointState()
    {
        if (m_hero is null) return;
        string uid = m_hero.As<HeroRecord>().Uid;
        Mark("Memory", m_guideCtrl.IsHeroMemorysNeedHandle(uid));
        Mark("Skill", m_guideCtrl.IsHeroSkillNeedHandle(uid));
        Mark("Strengthen", m_guideCtrl.IsHeroAureoleNeedHandle(uid));
        m_funcTab.Object.FindSubObjectRecursive("lock")!.SetActive(!Features.IsFeatureOpen("RuneUI"));

        xSubObject("heroAwake")!.ShowGuidePoint(m_guideCtrl.IsNeedHandle($"actor.hero.{uid}.awake"));

        void Mark(string tab, bool on) => m_funcTab.Object.Find(tab)!.ShowGuidePoint(on);
    }
}
