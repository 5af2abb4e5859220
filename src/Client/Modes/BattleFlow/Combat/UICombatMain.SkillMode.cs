/*
 * Turns the combat screen into a stage for one hero's skills. ShowSkillMode shows or hides the
 * area and, in this mode, lets __update_skill_edit_ui set the texts, buttons and listeners for
 * Main_hero. A click on a skill box goes to Cast or, for a passive skill, straight to
 * SetSkillDesc. A newly chosen team restarts the preview through Skills. Meanwhile SmartUpdate
 * calls WaitForChoice, which pauses the battle while one of the choice windows is open and
 * remembers that in m_isHeld.
 */
namespace Dravo.Client;

/// <summary>A hero shows his skills: one box for each, which uses it at a click, and ways to change who fights.</summary>
public sealed partial class UICombatMain
{
    private const float CastPause = 4;
    private const string ShownBorder = "hero_quality_orange_4";

    /// <summary>Where the player chooses who is shown.</summary>
    private static readonly string[] s_choices = ["ChangeHeroUI", "AdjustTeamUI", "EditTeamUI"];

    /// <summary>
    /// Tells whether the last full pass of WaitForChoice saw a choice window open. Resume is called
    /// only then, so a pause that began elsewhere is not undone here.
    /// </summary>
    private bool m_isHeld;

    internal static bool IsChoosing => Array.Exists(s_choices, UIMgr.instance.IsUIActive);

    private static SkillController Skills => GlobalManager.main_actor!.GetSkillController()!;

    /// <summary>Only tells which parts of the screen belong to this mode.</summary>
    private void ShowSkillMode(bool isOn)
    {
        xSubObject("skill_edit_area")!.SetActive(isOn);
        if (isOn) __update_skill_edit_ui(SkillController.Main_hero);
    }

    /// <summary>The show waits while the player chooses: its end would send him home.</summary>
    private void WaitForChoice()
    {
        if (Battle is not { name: GlobalManager.SN_SKILL, battleState: BATTLE_STATE.START } show) return;
        if (IsChoosing) show.Pause();
        else if (m_isHeld) show.Resume();
        m_isHeld = IsChoosing;
    }

    private void __update_skill_edit_ui(HeroRecord main_hero)
    {
        xSubObject("SkillBtnList")!.SetActive(false);
        xSubObject("buffBook")!.SetActive(true);
        xLabel("tip")!.Text = $"[79D1FA]{Localization.Get(main_hero.Name2)}[-]\n\n{Localization.Get(main_hero.Desc)}";
        xLabel("levelup_desc")!.Text = "";
        // Here the player decides when the great skill comes.
        m_a_form_ctrl!.SetTeamAutoUseActiveSkill(false);
        XViewBox box = xWidget<XViewBox>("a_hero_box")!;
        box.showTip = false;
        box.SetHero(main_hero);
        box.SetBorder(ShownBorder);
        box.SetListener(null, _ => UIChangeHero.Show(main_hero, SkillController.A_team, SkillController.B_team));
        // Each of the two buttons replaces one team and reads the other from SkillController when
        // the callback runs, not when the listener is set.
        xButton("change_a_team").SetListener(() => ChangeTeam(SkillController.A_team, ids => Skills.StartHeroSkillPreview(main_hero, ids, SkillController.B_team)));
        xButton("change_b_team").SetListener(() => ChangeTeam(SkillController.B_team, ids => Skills.StartHeroSkillPreview(main_hero, SkillController.A_team, ids)));
        xSubObject("play_record")!.SetActive(GlobalManager.main_actor!.GetMainActorController()!.IsTester);
        xButton("play_record").SetListener(static () => PlaybackMgr.instance.StartPlayback(PlaybackRecorder.instance.GetPlaybackData()));
        // If the hero is not in the formation, the skill list is not refilled and keeps its former
        // boxes.
        if (m_a_form_ctrl.GetHeroByUID(main_hero.Uid) is { } hero) __update_skill_btn_skillmode(hero);
        __update_a_hp_bar();
        foreach (SceneObject fighter in m_a_form_ctrl.GetCurrentHeroList(HERO_FILTER.EXCLUDE_SUMMONED))
            fighter.GetEventController()!.SetEventListener("property_change.hp", this, _ => __update_a_hp_bar(), false);
    }

    private static void ChangeTeam(List<string> team, Action<List<string>> restart) => UIAdjustTeam.ShowAdjustTeamBySkillPreview(team, _ =>
    {
        // The ids are read while the window is still open, and the preview restarts only after the
        // window has been told to close.
        List<string> ids = UIAdjustTeam.GetTeamIds();
        UIMgr.instance.CloseUI("AdjustTeamUI");
        restart(ids);
    });

    private void __update_skill_btn_skillmode(SceneObject hero)
    {
        CombatController combat = hero.GetCombatController()!;
        // An id without a skill object or record drops out at OfType, so the list holds no null.
        // Normal attacks get no box either.
        List<SkillRecord> skills = [.. combat.GetSkillIDList().Select(id => combat.GetSkillObject(id)?.skillProp).OfType<SkillRecord>()
            .Where(static skill => skill.SkillType != (int)SKILL_TYPE.NORMAL_ATTACK)];
        xWidget<XList>("skill_list")!.Fill(skills, (element, skill) =>
        {
            element.Object.Name = skill.Id;
            XViewBox box = element.GetWidget<XViewBox>("vb")!;
            box.showTip = false;
            box.SetSkillDisplay(skill, false);
            box.SetSelected(false);
            element.GetWidget<XSkillCD>("skill_cd")!.Init();
            bool isPassive = skill.SkillType == (int)SKILL_TYPE.STATE_SKILL;
            box.SetGray(isPassive);
            element.GetWidget<Label>("kind")!.Text = isPassive ? Localization.Get("s_passive_skill") : "";
            box.SetListener(skill, isPassive ? _ => SetSkillDesc(skill) : _ => Cast(element, skill, combat));
        });
    }

    /// <summary>
    /// The description appears even while the box cools down. An accepted click starts the same
    /// pause of 4 whatever the skill's own Cd is, and starts it even when the hero is dead and
    /// nothing is cast.
    /// </summary>
    private void Cast(Widget element, SkillRecord skill, CombatController hero)
    {
        SetSkillDesc(skill);
        XSkillCD pause = element.GetWidget<XSkillCD>("skill_cd")!;
        if (pause.isColding)
        {
            UIMgr.instance.ShowMessage("s_in_skill_cd");
            return;
        }
        pause.StartCD(CastPause);
        if (!hero.Object.IsNullOrDead()) hero.ForceUseSkill(skill.Id);
    }

    private void SetSkillDesc(SkillRecord skill)
    {
        int type = skill.SkillType;
        // Only CD_SKILL puts its Cd into the text. Other types are looked up by their number, so
        // type n reads the key s_skill_type_n_desc.
        string kind = type == (int)SKILL_TYPE.CD_SKILL ? Localization.Get("s_skill_every", skill.Cd) : Localization.Get($"s_skill_type_{type}_desc");
        string attribute = skill.SkillAttr switch
        {
            1 => Localization.Get("s_skill_attr_physical"),
            2 => Localization.Get("s_skill_attr_magical"),
            _ => "",
        };
        xLabel("tip")!.Text = $"[79D1FA]{Localization.Get(skill.Name)}[-]{attribute}   [FFFF00]{kind}[-]\n\n"
            + TagParser.instance.ParseSkillDesc(skill, Localization.Get(skill.Desc));
        // A depth of exactly 0 leaves out the extra line below the level-up text.
        float depth = skill.ExecuteDepth;
        Label gain = xLabel("levelup_desc")!;
        gain.Text = TagParser.instance.ParseSkillDesc(skill, Localization.Get(skill.LevelupDesc))
            + (depth == 0 ? "" : $"\n{Localization.Get("s_skill_execute_depth")} {LocalizationMgr.Habits.Percent(depth, "0.##")}");
        gain.TextColour = XColorTable.NameToColor("green");
    }
}
