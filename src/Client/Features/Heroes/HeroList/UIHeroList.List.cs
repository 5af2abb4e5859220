/*
 * Fills the hero list from two lists laid end to end, owned heroes first, and keeps cards, columns
 * and the selection mark up to date. SortHeroList sets a fresh order and has to run before the
 * first UpdateHeroList, which only merges changes into the order it finds. UpdateHeroList then
 * tells each virtual element whose card it is, and the draw callback paints those that are shown.
 * The selection mark relies on that link, so UpdateSelectedVB runs last.
 */
namespace Dravo.Client;

/// <summary>The list on the left: owned heroes, then those who have not come yet.</summary>
public sealed partial class UIHeroList
{
    private const string OwnBox = "hero_viewbox";
    private const string OtherBox = "other_hero_viewbox";
    private const int LeastColumns = 3, ColumnWidth = 153, Scrollbar = 15, RoomForChosen = 820;

    private const float FreeAboveFigure = 0.8f;

    private List<JsonTree> m_myHeroes = [];
    private List<ObjectRow> m_noActivateHeros = [];
    private JsonTree? m_broughtIntoView;

    /// <summary>A high window has more room around the figure, which would hide behind its own gear otherwise.</summary>
    private void FitFigure() => m_modelPreviewer.Margin = new Edges(0, MathF.Max(0, UIMgr.desktopFullSize.Y - UiRoot.DesignSize.Y) * FreeAboveFigure, 0, 0);

    /// <summary>A wide window shows more heroes; the chosen one and his page need no more room than they have.</summary>
    private void FitColumns()
    {
        // The cast drops what is left of a column: a width of 1600 leaves 780 beside the room for
        // the chosen one, which makes 5 columns; 1000 would make 1 and is raised to 3.
        int columns = Math.Max(LeastColumns, (int)((UIMgr.desktopFullSize.X - RoomForChosen) / ColumnWidth));
        if (columns == m_heroListCtrl.m_columns) return;
        m_heroListCtrl.m_columns = columns;
        Widget area = xWidget<Widget>("heroes")!;
        area.FixedWidth = columns * ColumnWidth + Scrollbar;
        area.InvalidateLayout();
    }

    private void SortHeroList()
    {
        m_myHeroes = m_heroCtrl!.GetOwnHeros(IsShown);
        m_myHeroes.Sort(static (a, b) => HeroController.CompareInLists(a, b));
        m_noActivateHeros = m_heroCtrl.GetNoActivateHeros(IsShown);
        // b stands before a to sort downwards, by share and then by star: 30 of 60 fragments (0.5)
        // come before 10 of 50 (0.2).
        m_noActivateHeros.Sort((a, b) => (ShareOfInvitations(b), b.Star).CompareTo((ShareOfInvitations(a), a.Star)));
    }

    /// <summary>While the player works with the list everybody stays where he is; who is new comes last.</summary>
    private void KeepHeroList()
    {
        m_myHeroes = InOrderOf(m_myHeroes, m_heroCtrl!.GetOwnHeros(IsShown), static hero => hero.As<HeroRecord>().Uid);
        m_noActivateHeros = InOrderOf(m_noActivateHeros, m_heroCtrl.GetNoActivateHeros(IsShown), static hero => hero.Id);
    }

    /// <summary>
    /// Sorts now by the places in before. Ids without a place get int.MaxValue and, as OrderBy is
    /// stable, keep their own order at the end: A, B, C before and D, C, A now give A, C, D.
    /// </summary>
    private static List<T> InOrderOf<T>(List<T> before, List<T> now, Func<T, string> id)
    {
        Dictionary<string, int> places = [];
        foreach (T hero in before) places[id(hero)] = places.Count;
        return [.. now.OrderBy(hero => places.GetValueOrDefault(id(hero), int.MaxValue))];
    }

    private bool IsShown(JsonTree hero) => m_selectAll || HeroController.GetHeroTalentType(hero) == m_talentType;

    /// <summary>
    /// Max keeps a need of 0 from dividing by zero. The share isn't capped, so 90 of 60 gives 1.5
    /// and stands above 60 of 60.
    /// </summary>
    private float ShareOfInvitations(ObjectRow hero) =>
        (float)m_itemCtrl.GetItemCount(hero.FragmentId) / Math.Max(1, hero.ActivateItemCount);

    private void UpdateHeroList()
    {
        KeepHeroList();
        int total = m_myHeroes.Count + m_noActivateHeros.Count;
        xLabel("hero_count")!.Text = WidgetEx.Share(m_myHeroes.Count, total);
        // With 5 owned heroes, place 4 is the last of them and place 7 is m_noActivateHeros[2].
        JsonTree HeroAt(int place) => place < m_myHeroes.Count ? m_myHeroes[place] : m_noActivateHeros[place - m_myHeroes.Count];
        // A list that becomes shorter under who has scrolled down shows its first cards before it is told who stands where.
        m_heroListCtrl.SetDrawCallback((index, element, show, _) => __update_hero_vb(index, element, show, index < 0 ? null : HeroAt(index)));
        m_heroListCtrl.Resize(total);
        for (int i = 0; i < total; i++)
        {
            // FindVirtualElementByUserData looks heroes up by this, so it is set anew whenever the
            // order may have changed.
            m_heroListCtrl.VES[i].userdata = HeroAt(i);
            m_heroListCtrl.VES[i].virtual_element.Name = HeroAt(i).As<HeroRecord>().Id; // so that the guide's hand finds those out of sight, too
        }
        m_heroListCtrl.UpdateList();
        UpdateSelectedVB(m_last_hero, m_hero);
    }

    private void __update_hero_vb(int index, SceneObject element, bool show, HeroRecord? hero)
    {
        if (hero is null) return;
        element.Name = hero.Id;
        if (!show) return;
        // The place alone decides who is owned. Both boxes are switched each time, because the
        // card may have shown the other kind before.
        bool isOwn = index < m_myHeroes.Count;
        element.FindSubObjectRecursive(OwnBox)!.SetActive(isOwn);
        element.FindSubObjectRecursive(OtherBox)!.SetActive(!isOwn);
        element.GetWidget<Label>("name")!.SetHeroName(hero);
        Label talent = element.GetWidget<Label>("class")!;
        talent.SetTextKey(HeroController.GetClassName(hero.Talent));
        talent.TextColour = isOwn ? WidgetEx.ColourOf(QualityStep.Of(hero)) : XColorTable.QualityToColor(0);
        if (isOwn) DrawOwn(element, hero);
        else DrawOther(element, hero);
    }

    private void DrawOwn(SceneObject element, HeroRecord hero)
    {
        XViewBox box = element.GetWidget<XViewBox>(OwnBox)!;
        box.showTip = false;
        box.SetHero(hero);
        element.SetListener(() => OnSetCurrentHero(hero));
        box.SetGuidePoint(m_guideCtrl.IsHeroNeedHandle(hero.Uid));
        // A card drawn after scrolling gets its mark here; UpdateSelectedVB reaches only those
        // that have a real element.
        box.SetSelected(hero.Tree == m_hero);
    }

    private void DrawOther(SceneObject element, HeroRecord hero)
    {
        (int have, int need) = (m_itemCtrl.GetItemCount(hero.FragmentId), hero.ActivateItemCount);
        // With a need of 60, a hero with 59 fragments is grey with white figures; with 60 he is
        // highlighted and they turn yellow.
        bool isReady = have >= need;
        XViewBox box = element.GetWidget<XViewBox>(OtherBox)!;
        box.showTip = false;
        box.showLevel = false;
        box.SetHero(hero);
        box.SetGray(!isReady);
        element.FindSubObjectRecursive("hightLight")!.SetActive(isReady);
        Label progress = element.GetWidget<Label>("stone_progress")!;
        progress.Text = WidgetEx.Share(have, need);
        progress.TextColour = XColorTable.NameToColor(isReady ? "yellow" : "white");
        element.SetListener(() => UIHeroIntro.Show(hero));
        box.SetGuidePoint(m_guideCtrl.IsNeedHandle($"actor.hero.{hero.Id}.activate"));
    }

    private void UpdateSelectedVB(JsonTree? previous, JsonTree? current)
    {
        if (previous is not null && !ReferenceEquals(previous, current)) FindBox(previous)?.SetSelected(false);
        if (current is null) return;
        // Whoever has scrolled away from him since is left there.
        if (!ReferenceEquals(m_broughtIntoView, current) && m_heroListCtrl.FindVirtualElementByUserData(current) is { } cell)
        {
            ScrollView.At(m_heroListCtrl.Object)?.SetSceneObjectOnView(cell.virtual_element, true);
            // Set only once he was found, so a hero whom the filter hides is still scrolled to
            // when he is listed again.
            m_broughtIntoView = current;
        }
        FindBox(current)?.SetSelected(true);
    }

    /// <summary>
    /// Null for a hero who isn't listed or whose card has no living element; the mark is then left
    /// to DrawOwn.
    /// </summary>
    private XViewBox? FindBox(HeroRecord hero) =>
        m_heroListCtrl.FindVirtualElementByUserData(hero)?.real_element is { IsDestroyed: false } element ? element.GetWidget<XViewBox>(OwnBox) : null;
}
