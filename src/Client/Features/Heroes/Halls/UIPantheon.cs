/*
 * Shows the hero groups, the members of the chosen one and what it gives. OnShow fetches the hero
 * controller and calls UpdateUI, which redraws everything from m_cur_collect; a click on a group
 * changes that field and calls UpdateUI again. The rows of members must be filled before
 * StartTalking, which hangs its listeners on them.
 */
namespace Dravo.Client;

/// <summary>The Hall of Friends: groups of heroes who gain together once all of them are here, and who like to talk.</summary>
[Screen("PantheonUI")]
public sealed partial class UIPantheon : XUI
{
    private HeroController m_heroCtrl = null!;
    private HeroCollectionRow? m_cur_collect;

    public UIPantheon()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    private List<string> Members => m_cur_collect!.Heros;

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor) return;
        m_heroCtrl = actor.GetHeroController()!;
        UpdateUI();
    }

    private void UpdateUI()
    {
        List<HeroCollectionRow> groups = [.. ConfigManager.tables.Rows<HeroCollectionRow>()];
        // The first group is only a start; a choice made earlier is kept when the screen is drawn
        // again.
        m_cur_collect ??= groups[0];
        xLabel("titleLbl")!.SetTextKey("s_pantheon_desc");
        xWidget<XList>("temples_list")!.Fill(groups, ShowGroup);
        ShowMembers();
        ShowGain();
        StartTalking();
    }

    private void ShowGroup(Widget row, HeroCollectionRow group)
    {
        List<string> members = group.Heros;
        List<JsonTree> here = [.. members.Select(m_heroCtrl.GetHeroByID).OfType<JsonTree>()];
        Label name = row.GetWidget<Label>("temple_lbl")!;
        name.SetTextKey(group.Name);
        // A complete group takes the colour of its lowest member. The first test keeps an empty
        // group, where 0 equals 0, from counting as complete.
        name.TextColour = here.Count > 0 && here.Count == members.Count ? WidgetEx.ColourOf(here.Min(static hero => QualityStep.Of(hero))) : null;
        row.GetWidget<Label>("members")!.Text = Localization.Get("s_hall_members", here.Count, members.Count);
        row.IsSelected = group == m_cur_collect;
        row.Object.SetListener(() =>
        {
            m_cur_collect = group;
            UpdateUI();
        });
    }

    private void ShowMembers() => xWidget<XList>("hero_view_list")!.Fill(Members, (row, id) =>
    {
        HeroRecord? hero = m_heroCtrl.GetHeroByID(id);
        XHeroView view = row.Object.GetComponent<XHeroView>()!;
        // A row that showed somebody missing has its power hidden, and must be whole before it is filled.
        view.SetGray(false);
        // A missing hero is drawn from his table row alone, and turned grey afterwards.
        view.hero = hero ?? new JsonTree { prototype = ConfigManager.tables.Row<ObjectRow>(id) };
        view.SetGray(hero is null);
    });

    /// <summary>What the group gives now, and what it takes to give more.</summary>
    private void ShowGain()
    {
        // A missing member counts as level 0 and so holds the whole group down.
        List<int> levels = Members.ConvertAll(id => m_heroCtrl.GetHeroByID(id)?.As<HeroRecord>() is { } hero ? QualitySteps.LevelOf(QualityStep.Of(hero), ConfigManager.tables) : 0);
        // The weakest member decides. With a start of 3, a lowest of 2 gives -1 and no effect yet,
        // 3 gives effect level 0, and 5 gives 2.
        int lowest = levels.DefaultIfEmpty().Min(), start = m_cur_collect!.StartQLevel, level = lowest - start;
        string effect = m_cur_collect.EffectId;
        xLabel("lbl_info")!.Text = level >= 0 ? XEffect.GetEffectDesc(effect, level) : Localization.Get("s_hall_nothing");
        xLabel("now_way")!.Text = Localization.Get(lowest == 0 ? "s_hall_waits" : lowest == QualitySteps.HighestLevel ? "s_hall_all" : "");
        xSubObject("next")!.SetActive(lowest < QualitySteps.HighestLevel);
        if (lowest == QualitySteps.HighestLevel) return;
        // The next goal is never below the start: with a start of 3, a lowest of 0 aims at 3 and a
        // lowest of 4 at 5. The effect level shown below matches it, 0 and 2.
        int target = Math.Max(lowest + 1, start), reached = levels.Count(one => one >= target);
        xLabel("next_gain")!.Text = XEffect.GetEffectDesc(effect, Math.Max(0, level + 1));
        xLabel("next_way")!.Text = Localization.Get("s_collect_level_prompt", HeroController.QualityLevelToName(target, true), reached, levels.Count);
        xWidget<Slider>("next_share")!.Value = (float)reached / Math.Max(1, levels.Count);
    }
}
