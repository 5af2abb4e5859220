using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Introduces a hero whom the player may not have yet, and invites him when there are enough invitations.</summary>
[Screen("HeroIntroUI")]
public sealed class UIHeroIntro : XUI
{
    private JsonTree m_hero = JsonTree.Empty;

    public UIHeroIntro()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        animationMode = ANIMATION_MODE.NONE;
    }

    public static void Show(JsonTree hero) => UIMgr.instance.ShowUI("HeroIntroUI", hero);

    [Sample]
    private static void OpenSample() => Show(ConfigManager.tables.Row<ObjectRow>("101")!);

    public override void OnStart()
    {
        base.OnStart();
        xButton("activate_hero").SetListener(() =>
        {
            GlobalManager.main_actor!.GetHeroController()!.ActivateHero(m_hero.GetString("id"));
            CloseUI();
        });
        xSubObject("gather_progress")!.SetListener(() => UIItemOutput.ShowItemOutputUI(m_hero.GetString("fragment_id")));
        Road("karma_hero", "KarmaIntroUI");
        xButton("display").SetListener(() =>
        {
            GlobalManager.main_actor!.GetSkillController()!.StartHeroSkillPreview(m_hero.GetString("id"));
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero = e.ps;
        if (m_hero.Count == 0) return;
        UpdateUI();
    }

    public override void OnClickScreen() => CloseUI();

    private void UpdateUI()
    {
        XModelPreviewer model = xWidget<XModelPreviewer>("ModelPreviewer")!;
        model.prefixAnimName = "Win";
        model.PreviewModel(m_hero.GetString("res_path"), 1, "");
        xLabel("HeroName")!.SetHeroName(m_hero);
        xWidget<SpriteWidget>("TalentIcon")!.SetSpriteName(HeroController.GetTalentSpriteName(m_hero));
        xLabel("position_desc")!.Text = HeroController.DescribePosition(m_hero);
        xLabel("hero_intro")!.SetTextKey(m_hero.GetString("desc"));
        int have = GlobalManager.main_actor?.GetItemController()?.GetItemCount(m_hero.GetString("fragment_id")) ?? 0;
        int need = m_hero.GetInt("activate_item_count");
        SceneObject progress = xSubObject("gather_progress")!;
        progress.GetWidget<Label>("gathered")!.Text = $"{have}/{need}";
        progress.GetComponentInChildren<Slider>()!.Value = need > 0 ? Math.Min(1, (float)have / need) : 1;
        xButton("activate_hero")!.IsInteractable = have >= need;
        ShowSkills();
        xWidget<XStarLevel>("star_list")!.SetStarLevel(m_hero.GetInt("star"), "");
    }

    private void ShowSkills()
    {
        List<JsonTree> skills = [.. (m_hero.GetSubJsonTree("skill")?.GetKeysArray() ?? []).Select(static id => ConfigManager.tables.Row<SkillRow>(id))
            .OfType<JsonTree>().Where(static skill => skill.GetInt("skill_type") != 1)];
        xWidget<XList>("Skills")!.ShowSkills(skills);
    }

    private void Road(string button, string screen)
    {
        xSubObject(button)!.SetActive(UiTemplates.Has(screen));
        xButton(button)?.SetListener(() => UIMgr.instance.ShowUI(screen, m_hero));
    }
}
