/*
 * Lists the player's own heroes above those he can still gain, both narrowed by one class filter.
 * OnStart fetches the controllers and gives the tab a listener that sets the filter and calls
 * UpdateUI; OnShow only selects the "All" tab and leaves the filling to that listener. UpdateUI
 * passes IsShown to both queries, then sorts and fills both lists. Without a player the
 * controllers stay null, which OnShow and OnForeground check before they go on.
 */
namespace Dravo.Client;

/// <summary>All heroes there are: the player's own, and those he has not met yet.</summary>
[Screen("HeroHandbookUI")]
public sealed class UIHeroHandbook : XUI
{
    /// <summary>
    /// Tab names in the order of HERO_TALENT_TYPE, counted from 1; moving one would make its tab
    /// filter for another class.
    /// </summary>
    private static readonly string[] s_classes = ["Tank", "Mage", "Warrior", "Archer", "Assassin", "Priest"];

    private HeroController m_heroCtrl = null!;
    private ItemController m_itemCtrl = null!;
    private UIToggleEx m_heroFilterTab = null!;
    private HERO_TALENT_TYPE m_talentType;
    private bool m_selectAll = true;

    public UIHeroHandbook()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        isNeedGoBack = true;
    }

    public static void Show() => UIMgr.instance.ShowUI("HeroHandbookUI");

    public override void OnStart()
    {
        base.OnStart();
        m_heroFilterTab = xWidget<UIToggleEx>("HeroFilterTab")!;
        if (GlobalManager.main_actor is not { } actor) return;
        m_heroCtrl = actor.GetHeroController()!;
        m_itemCtrl = actor.GetItemController()!;
        m_heroFilterTab.SetListener(() =>
        {
            // A name that is not in the list, such as "All", gives -1 + 1 = 0 and switches the
            // filter off; "Mage" gives 2.
            int number = Array.IndexOf(s_classes, m_heroFilterTab.currentTab!.Name) + 1;
            (m_selectAll, m_talentType) = (number == 0, (HERO_TALENT_TYPE)number);
            UpdateUI();
            // Only a change of tab goes back to the top; OnForeground leaves the list where the
            // player had scrolled it.
            ScrollView.At(xSubObject("ownHeroList"))?.ResetPosition();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (m_heroCtrl is not null) m_heroFilterTab.SetTab("All", true);
    }

    /// <summary>Whoever has looked at one hero goes on with the next; the one may have come to him meanwhile.</summary>
    public override void OnForeground()
    {
        base.OnForeground();
        if (m_heroCtrl is not null) UpdateUI();
    }

    /// <summary>
    /// Needs the controllers from OnStart, so callers must not come here without a player.
    /// </summary>
    public void UpdateUI()
    {
        List<JsonTree> own = m_heroCtrl.GetOwnHeros(IsShown);
        own.Sort(static (a, b) => HeroController.CompareInLists(a, b));
        xSubObject("noHeroDesc")!.SetActive(own.Count == 0);
        xWidget<XList>("ownHeroList")!.Fill(own, ShowOwn);
        // Those nearest to being complete come first, and among equals those with more stars.
        List<ObjectRow> others = [.. m_heroCtrl.GetNoActivateHeros(IsShown).OrderByDescending(ShareOf).ThenByDescending(static hero => hero.Star)];
        xLabel("hero_count")!.Text = WidgetEx.Share(own.Count, own.Count + others.Count);
        SceneObject area = xSubObject("noActivateWidget")!;
        area.SetActive(others.Count > 0);
        area.GetWidget<XList>("noActivateHeroList")!.Fill(others, ShowOther);
    }

    private bool IsShown(JsonTree hero) => m_selectAll || HeroController.GetHeroTalentType(hero) == m_talentType;

    /// <summary>
    /// With 30 of 80 fragments this is 0.375, with 120 it is 1.5: the order uses the surplus, while
    /// the slider in ShowOther cuts it at 1. The cast avoids whole-number division, and Math.Max a
    /// division by zero.
    /// </summary>
    private float ShareOf(ObjectRow hero) => (float)m_itemCtrl.GetItemCount(hero.FragmentId) / Math.Max(1, hero.ActivateItemCount);

    private void ShowOwn(Widget element, JsonTree hero)
    {
        ShowHero(element, hero, "name2");
        element.GetWidget<Label>("name")!.TextColour = WidgetEx.ColourOf(QualityStep.Of(hero));
        element.GetWidget<Label>("power")!.SetInt(HeroController.GetCombatPower(hero));
        element.Object.SetListener(() =>
        {
            CloseUI();
            UIMgr.instance.ShowUI("HeroListUI", JsonTree.Create("hero", hero));
        });
    }

    private void ShowOther(Widget element, ObjectRow hero)
    {
        ShowHero(element, hero.Tree, "name");
        (int have, int need) = (m_itemCtrl.GetItemCount(hero.FragmentId), hero.ActivateItemCount);
        SceneObject progress = element.Object.FindSubObjectRecursive("activate")!;
        progress.GetComponentInChildren<Slider>()!.Value = Math.Min(1, ShareOf(hero));
        progress.GetWidget<Label>("lbl")!.Text = WidgetEx.Share(have, need);
        element.Object.FindSubObjectRecursive("hightLight")!.SetActive(have >= need);
        element.Object.SetListener(() => UIHeroIntro.Show(hero));
    }

    /// <summary>
    /// The last argument names the field of the record that holds the text key, not the label,
    /// which is "name" for both lists.
    /// </summary>
    private static void ShowHero(Widget element, HeroRecord hero, string name)
    {
        element.Object.Name = hero.Id;
        XViewBox box = element.GetWidget<XViewBox>("vb")!;
        box.showTip = false;
        box.SetHero(hero);
        element.GetWidget<SpriteWidget>("talent")!.SetSpriteName(HeroController.GetTalentSpriteName(hero));
        element.GetWidget<Label>("name")!.SetTextKey(hero.Tree.GetString(name));
    }
}
