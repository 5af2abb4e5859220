/*
 * Presents a hero, usually from a table row, with model, position, skills and the invitations
 * gathered so far. OnStart sets the listeners once, and OnShow then stores the hero in m_hero,
 * which they read when they fire. ShowGathered runs both on showing and when the player's items
 * change, so the button to invite follows the count.
 */
namespace Dravo.Client;

/// <summary>Introduces a hero whom the player may not have yet, and invites him when there are enough invitations.</summary>
[Screen("HeroIntroUI")]
public sealed class UIHeroIntro : XUI
{
    /// <summary>
    /// Starts as an empty tree, so a change of items before the first showing finds a record to
    /// read and not null.
    /// </summary>
    private HeroRecord m_hero = JsonTree.Empty;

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
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items"], this, ShowGathered);
        xButton("activate_hero").SetListener(() =>
        {
            // The request is sent and this window closes without waiting; the screen for the new
            // hero opens with the reply.
            GlobalManager.main_actor!.GetHeroController()!.ActivateHero(m_hero.Id);
            CloseUI();
        });
        xSubObject("gather_progress")!.SetListener(() => UIItemOutput.ShowItemOutputUI(m_hero.FragmentId));
        xButton("karma_hero").SetListener(() => UIMgr.instance.ShowUI("KarmaIntroUI", m_hero));
        xButton("display").SetListener(() =>
        {
            GlobalManager.main_actor!.GetSkillController()!.StartHeroSkillPreview(m_hero.Id);
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero = e.ps;
        // An event without data leaves the screen as it was.
        if (m_hero.Tree.Count == 0) return;
        UpdateUI();
    }

    public override void OnClickScreen() => CloseUI();

    private void UpdateUI()
    {
        XModelPreviewer model = xWidget<XModelPreviewer>("ModelPreviewer")!;
        model.prefixAnimName = "Win";
        model.PreviewModel(m_hero.ResPath, 1, "");
        xLabel("HeroName")!.SetHeroName(m_hero);
        xWidget<SpriteWidget>("TalentIcon")!.SetSpriteName(HeroController.GetTalentSpriteName(m_hero));
        xLabel("position_desc")!.Text = HeroController.DescribePosition(m_hero);
        xLabel("hero_intro")!.SetTextKey(m_hero.Desc);
        ShowGathered();
        ShowSkills();
        xWidget<XStarLevel>("star_list")!.SetStarLevel(m_hero.Star, "");
    }

    private void ShowGathered()
    {
        // Without an item controller the count is taken as 0.
        int have = GlobalManager.main_actor?.GetItemController()?.GetItemCount(m_hero.FragmentId) ?? 0;
        int need = m_hero.ActivateItemCount;
        SceneObject progress = xSubObject("gather_progress")!;
        progress.GetWidget<Label>("gathered")!.Text = WidgetEx.Share(have, need);
        // The cast avoids integer division: 30 of 80 gives 0.375, and 90 of 80 is capped at 1. A
        // need of 0 shows a full bar instead of dividing by it.
        progress.GetComponentInChildren<Slider>()!.Value = need > 0 ? Math.Min(1, (float)have / need) : 1;
        // With a need of 0 the button is enabled even when nothing has been gathered.
        xButton("activate_hero")!.IsInteractable = have >= need;
    }

    private void ShowSkills()
    {
        // Ids without a row in the skill table are dropped by OfType, and so are skills of type 1
        // by the last condition. A hero without skills gives an empty list.
        List<JsonTree> skills = [.. (m_hero.Skill?.GetKeysArray() ?? []).Select(static id => ConfigManager.tables.Row<SkillRow>(id))
            .OfType<SkillRow>().Where(static skill => skill.SkillType != 1)];
        xWidget<XList>("Skills")!.ShowSkills(skills);
    }
}
