using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>The Hall of Friends: groups of heroes who gain together once all of them are here, and who like to talk.</summary>
[Screen("PantheonUI")]
public sealed partial class UIPantheon : XUI
{
    private HeroController m_heroCtrl = null!;
    private JsonTree? m_cur_collect;

    public UIPantheon()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    private List<string> Members => m_cur_collect!.GetStringList("heros");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor) return;
        m_heroCtrl = actor.GetHeroController()!;
        UpdateUI();
    }

    private void UpdateUI()
    {
        List<JsonTree> groups = [.. ConfigManager.tables.Rows("hero_collection")];
        m_cur_collect ??= groups[0];
        xLabel("titleLbl")!.SetTextKey("s_pantheon_desc");
        xWidget<XList>("temples_list")!.Fill(groups, ShowGroup);
        ShowMembers();
        ShowGain();
        StartTalking();
    }

    private void ShowGroup(Widget row, JsonTree group)
    {
        List<string> members = group.GetStringList("heros");
        List<JsonTree> here = [.. members.Select(m_heroCtrl.GetHeroByID).OfType<JsonTree>()];
        Label name = row.GetWidget<Label>("temple_lbl")!;
        name.SetTextKey(group.GetString("name"));
        name.TextColour = here.Count == members.Count ? XColorTable.QualityToColor(here.Min(static hero => hero.GetInt("quality"))) : null;
        row.GetWidget<Label>("members")!.Text = string.Format(Localization.Get("s_hall_members"), here.Count, members.Count);
        row.IsSelected = group == m_cur_collect;
        row.Object.SetListener(() =>
        {
            m_cur_collect = group;
            UpdateUI();
        });
    }

    private void ShowMembers() => xWidget<XList>("hero_view_list")!.Fill(Members, (row, id) =>
    {
        JsonTree? hero = m_heroCtrl.GetHeroByID(id);
        XHeroView view = row.Object.GetComponent<XHeroView>()!;
        // A row that showed somebody missing has its power hidden, and must be whole before it is filled.
        view.SetGray(false);
        view.hero = hero ?? new JsonTree { prototype = ConfigManager.GetConfig("object", id) };
        view.SetGray(hero is null);
    });

    /// <summary>What the group gives now, and what it takes to give more.</summary>
    private void ShowGain()
    {
        List<int> levels = Members.ConvertAll(id => m_heroCtrl.GetHeroByID(id) is { } hero ? QualitySteps.LevelOf(QualityStep.Of(hero), ConfigManager.tables) : 0);
        int lowest = levels.Min(), start = m_cur_collect!.GetInt("start_q_level"), level = lowest - start;
        string effect = m_cur_collect.GetString("effect_id");
        List<string> lines = [];
        if (lowest == 0) lines.Add(Localization.Get("s_hall_waits"));
        if (level >= 0) lines.Add(string.Format(Localization.Get("s_hall_now"), XEffect.GetEffectDesc(effect, level)));
        if (lowest < QualitySteps.HighestLevel)
        {
            int target = lowest >= start ? lowest + 1 : start;
            lines.Add(string.Format(Localization.Get("s_collect_level_prompt"), HeroController.QualityLevelToName(target, true), levels.Count(one => one >= target), levels.Count));
            lines.Add(string.Format(Localization.Get("s_hall_next"), XEffect.GetEffectDesc(effect, level + 1)));
        }
        xLabel("lbl_info")!.Text = string.Join("\n", lines);
    }
}
