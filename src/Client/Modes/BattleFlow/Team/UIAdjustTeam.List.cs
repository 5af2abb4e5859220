/*
 * Fills the hero list of the team screen according to the filter tab that is lit. UpdateHeroList
 * is the way in, both when the screen is shown and when a tab is clicked: it works out the filter,
 * finds, sorts and draws the heroes, then refreshes the totals. The box of a drawn hero is kept by
 * uid, so that a change of the team can mark that box without drawing the list again. What keeps a
 * hero away, and his health and rage, come from m_hero_states, which must be read before anything
 * is drawn.
 */
namespace Dravo.Client;

/// <summary>The list of heroes to choose from, narrowed by class or element.</summary>
public sealed partial class UIAdjustTeam
{
    private const string All = "All";
    private const string Switch = "Switch";

    /// <summary>
    /// Boxes of the list as last drawn, by uid; a hero hidden by the filter has no entry.
    /// </summary>
    private readonly Dictionary<string, XViewBox> m_heroUIDVbMap = [];
    private List<SceneObject> talent_tabList = [], eType_tabList = [];

    /// <summary>The tabs show elements in place of classes.</summary>
    private bool m_switch;

    private bool m_selectAll = true;
    private HERO_TYPE m_type;
    /// <summary>
    /// Only one of m_talentType and m_eType counts at a time, chosen by m_switch; the other keeps
    /// its old value.
    /// </summary>
    private HERO_TALENT_TYPE m_talentType;
    private HERO_E_TYPE m_eType;

    public void UpdateHeroList()
    {
        if (m_heroCtrl is null) return;
        m_heroUIDVbMap.Clear();
        UpdateMyHeroList();
        ShowTotals();
    }

    private void UpdateMyHeroList()
    {
        string tab = m_heroFilterTab.currentTab?.Name ?? All;
        ChooseFilter(tab);
        List<JsonTree> heroes = FindHeroes();
        // Must come before IsNobodyFree, which looks at this field. When the opener gave no list,
        // the heroes found here become the given ones, and the other tabs narrow them without
        // asking the controller again.
        if (tab == All) m_avail_hero_list = heroes;
        bool isNobodyFree = IsNobodyFree();
        xSubObject("nobody_free")!.SetActive(isNobodyFree);
        xSubObject("places")!.SetActive(!isNobodyFree);
        // Under All this is the same list as m_avail_hero_list, so that gets sorted too.
        heroes.Sort(Compare);
        XList list = xWidget<XList>("MyHeroList")!;
        list.Resize(heroes.Count);
        for (int i = 0; i < heroes.Count; i++) DrawHero(list[i].Object, heroes[i]);
        ScrollView.At(xSubObject("heros_panel"))?.ResetPosition();
    }

    private void ChooseFilter(string tab)
    {
        // Switch is a tab that acts like a button: drawing the list while it is lit flips between
        // classes and elements and then shows all heroes.
        if (tab == Switch) m_switch = !m_switch;
        m_selectAll = tab is All or Switch;
        if (m_selectAll) UpdateTabState();
        // A name missing from the map gives the zero value. That does not matter under All and
        // Switch, where m_selectAll is looked at before the type.
        m_type = HeroController.s_heroType.GetValueOrDefault(tab);
        UpdateType();
    }

    /// <summary>Classes follow the elements in the filter's own numbers.</summary>
    private void UpdateType()
    {
        // An element keeps its number. A class is counted from POISON, so the entry at POISON + 2
        // becomes talent type 2.
        if (m_switch) m_eType = (HERO_E_TYPE)m_type;
        else m_talentType = (HERO_TALENT_TYPE)(m_type - HERO_TYPE.POISON);
    }

    private void UpdateTabState()
    {
        foreach (SceneObject tab in talent_tabList) tab.SetActive(!m_switch);
        foreach (SceneObject tab in eType_tabList) tab.SetActive(m_switch);
        xSubObject(Switch)!.GetWidget<Label>("Label")!.SetTextKey(m_switch ? "s_e_type" : "s_talent");
    }

    private List<JsonTree> FindHeroes()
    {
        // Heroes marked as used are left out only here; a list from the opener is taken as it is.
        if (m_avail_hero_list is not { } given) return m_heroCtrl!.GetOwnHeros(hero => !IsNotUsable(hero) && (m_selectAll || IsOfChosenType(hero)));
        return m_selectAll ? given : given.FindAll(IsOfChosenType);
    }

    private bool IsOfChosenType(JsonTree hero) =>
        m_switch ? HeroController.GetHeroEType(hero) == m_eType : HeroController.GetHeroTalentType(hero) == m_talentType;

    // Whoever can't come stands behind those who can: the strongest are often on the wall.
    private int Compare(JsonTree a, JsonTree b)
    {
        // False sorts before true and death weighs more than absence: first those with (false,
        // false), then the absent with (false, true), then the dead. Equals fall through to the
        // usual order of hero lists.
        int byState = (IsDead(a), IsStartOut(a)).CompareTo((IsDead(b), IsStartOut(b)));
        return byState != 0 ? byState : HeroController.CompareInLists(a, b);
    }

    private void DrawHero(SceneObject element, HeroRecord hero)
    {
        XViewBox box = element.GetComponentInChildren<XViewBox>()!;
        element.Name = box.Object.Name = hero.Id;
        box.showTip = false;
        box.SetHero(hero);
        element.GetWidget<Label>("name")!.SetHeroName(hero);
        m_heroUIDVbMap[hero.Uid] = box;
        DrawMarker(box, hero);
        DrawBars(element, hero);
        box.SetListener(hero, OnClickHero);
        element.SetListener(() => OnClickHero(hero));
    }

    private void DrawMarker(XViewBox box, HeroRecord hero)
    {
        string state = GetHeroState(hero);
        if (!HeroStates.IsKept(state))
        {
            Mark(box, IsInTeam(hero));
            return;
        }
        box.SetGray(true);
        // The state's own word completes the key, so a hero kept by "guarding" reads
        // s_hero_guarding here and s_free_guarding in the tip.
        box.SetMidText(Localization.Get("s_hero_" + state));
        // At home a fainted hero can be helped; elsewhere the mark says it all.
        if (state != HeroStates.Dead || StateOf(hero)!.ContainsKey("defense")) Explain(box.Object, "s_free_" + state);
    }

    /// <summary>How a hero comes free: a quick click must be enough to read it, so it stays until the mouse goes on.</summary>
    private static void Explain(SceneObject box, string text)
    {
        box.SetTipListener(isShown =>
        {
            if (isShown) UITip.ShowTextTip(Localization.Get(text));
        });
        box.SetHoverListener(static (_, isOver) =>
        {
            if (!isOver) UITip.Close();
        });
    }

    private void DrawBars(SceneObject element, HeroRecord hero)
    {
        // Class and bars share the room: any tree of states, even an empty one, brings the bars
        // and hides the class.
        element.FindSubObjectRecursive("class")!.SetActive(m_hero_states is null);
        element.GetWidget<Label>("class")?.SetTextKey(HeroController.GetClassName(hero.Talent));
        foreach (string name in (ReadOnlySpan<string>)["hp", "rage"]) element.FindSubObjectRecursive(name)!.SetActive(m_hero_states is not null);
        if (m_hero_states is null) return;
        float health = HeroStates.HealthOf(m_hero_states, hero);
        XSmoothSlideBar hp = element.GetWidget<XSmoothSlideBar>("hp")!;
        hp.SetBarColor(HeroStates.IsLow(health) ? "Red" : "Green");
        hp.SetTargetValue(health);
        // The dead show no rage, whatever their state says, and a hero without a state starts at
        // 0.
        element.GetWidget<XSmoothSlideBar>("rage")!.SetTargetValue(IsDead(hero) ? 0 : StateOf(hero)?.GetFloat("rage_percent") ?? 0);
    }

    private static void Mark(XViewBox? box, bool isChosen)
    {
        box?.SetTick(isChosen);
        box?.SetSelected(isChosen);
    }

    /// <summary>
    /// Needs m_heroFilterTab, so OnStart sets that first. A name without a tab would leave a null
    /// in the list, on which UpdateTabState fails.
    /// </summary>
    private List<SceneObject> GetTabList(params ReadOnlySpan<string> names)
    {
        List<SceneObject> tabs = new List<SceneObject>();
        foreach (string name in names) tabs.Add(m_heroFilterTab.Object.Find(name)!);
        return tabs;
    }
}
