/*
 * Draws the skill page: the list of a hero's skills and the details of the chosen one.
 * UpdateSkillsList fills one box for each skill and lets a click lead to Select, which keeps the
 * choice in m_cur_skill, marks its box and fills the details. A usable skill goes on to
 * ShowRaising, which decides whether it can rise and ties the buttons to RaiseOnce and RaiseMost.
 * The list has to be filled before Select runs, because Select finds the box by the name given
 * there.
 */
namespace Dravo.Client;

/// <summary>What the page shows.</summary>
public sealed partial class UISkill
{
    private void UpdateSkillsList()
    {
        List<JsonTree> skills = m_skillCtrl.GetSkillList(m_hero);
        XList list = xWidget<XList>("skill_list")!;
        list.Resize(skills.Count);
        for (int i = 0; i < skills.Count; i++)
        {
            SkillRecord skill = skills[i];
            bool isUsable = skill.Usable;
            int level = skill.Level;
            XViewBox box = list[i].Object.GetComponentInChildren<XViewBox>()!;
            box.showTip = false;
            box.SetSkill(skill);
            box.SetGray(!isUsable);
            if (isUsable) box.SetRbText(level.ToString(CultureInfo.InvariantCulture));
            // The mark needs a usable skill below the highest level and below the hero's own, and
            // a hero of sufficient quality. A skill of level 20 on a hero of level 20 has none.
            // Money and points are not looked at, so the mark may stand on a skill that cannot be
            // paid for yet.
            list[i].Object.FindSubObjectRecursive("CanAdd")!.SetActive(isUsable
                && !SkillController.IsSkillLevelEqualeMaxLevel(level) && level < m_hero.Level && SkillController.IsCanLevelUpSkillByHeroQuality(m_hero, level));
            // Select compares this name with the chosen SkillId to decide which box is lit.
            list[i].Object.Name = skill.SkillId;
            box.SetListener(skill, skill => Select(skill));
        }
    }

    private void Select(SkillRecord skill)
    {
        m_cur_skill = skill;
        foreach (Widget element in xWidget<XList>("skill_list")!.children)
            element.Object.GetComponentInChildren<XViewBox>()!.SetSelected(element.Object.Name == skill.SkillId);
        bool isUsable = skill.Usable;
        Label name = xLabel("name")!;
        name.Text = Localization.Get(skill.Name) + AttributeOf(skill);
        name.TextColour = isUsable ? XColorTable.QualityToColor(SkillController.GetSkillQuality(skill.Level)) : XColorTable.NameToColor("gray");
        int type = skill.SkillType;
        // Types other than CD_SKILL build their text key from the number, so a new type needs a
        // text "s_skill_type_N_desc" of its own.
        xLabel("skill_type")!.Text = type == (int)SKILL_TYPE.CD_SKILL ? Localization.Get("s_skill_every", skill.Cd) : Localization.Get($"s_skill_type_{type}_desc");
        XViewBox picture = xWidget<XViewBox>("skill_vb")!;
        picture.showTip = false;
        picture.SetSkill(skill);
        picture.SetGray(!isUsable);
        xLabel("desc")!.Text = TagParser.instance.ParseSkillDesc(skill, Localization.Get(skill.Desc));
        Label gain = xLabel("levelup_desc")!;
        float depth = skill.ExecuteDepth;
        gain.Text = GainOf(skill) + (depth == 0 ? "" : $"\n{Localization.Get("s_skill_execute_depth")} {LocalizationMgr.Habits.Percent(depth)}");
        gain.TextColour = XColorTable.quality_green;
        xSubObject("HadActivate")!.SetActive(isUsable);
        xSubObject("NotActivate")!.SetActive(!isUsable);
        // Hidden for every choice and turned on again by ShowNextLevel; otherwise the preview of
        // the skill chosen before would stay beside one that cannot rise.
        xSubObject("next_level")!.SetActive(false);
        if (isUsable) ShowRaising(skill);
        else xLabel("Tips")!.Text = Localization.Get("s_n_level_can_activate_skill", skill.ActivateLevel);
    }

    private void ShowRaising(SkillRecord skill)
    {
        int level = skill.Level;
        SkillLevelupRow? row = SkillController.GetSkillLevelUpConfig(level);
        bool isHighest = SkillController.IsSkillLevelEqualeMaxLevel(level);
        bool hasCaughtUp = level >= m_hero.Level;
        bool canRise = !isHighest && !hasCaughtUp && SkillController.IsCanLevelUpSkillByHeroQuality(m_hero, row);
        SceneObject panel = xSubObject("HadActivate")!;
        panel.GetWidget<Label>("level")!.Text = WidgetEx.Level(level);
        panel.Find("CanAddArea")!.SetActive(canRise);
        panel.Find("CanNotAdd")!.SetActive(!canRise);
        panel.FindSubObjectRecursive("MaxLevelTips")!.SetActive(isHighest);
        panel.FindSubObjectRecursive("UpgradeSoulEquipQuality")!.SetActive(!isHighest);
        if (canRise)
        {
            ShowNextLevel(skill);
            panel.GetWidget<XMoneyNeed>("need_money")!.SetMoneyCount(row!.NeedMoney);
            panel.GetWidget<XMoneyNeed>("need_points")!.SetMoneyCount("skill_points", row.NeedSkillPoints, show_cur_count: true);
            panel.GetWidget<Button>("level_up")!.SetListener(() => RaiseOnce(skill));
            panel.GetWidget<Button>("AddSkillMax")!.SetListener(() => RaiseMost(skill));
        }
        else if (!isHighest)
        {
            string quality = HeroController.QualityLevelToName(row?.NeedHeroQualityLevel ?? 1, true);
            // The hero's level is named before the quality: where both hold the skill back, the
            // player reads about the level first.
            panel.GetWidget<Label>("title")!.Text =
                hasCaughtUp ? Localization.Get("s_skill_needs_hero_level") : Localization.Get("s_skill_needs_quality", quality);
        }
    }

    /// <summary>What practising once will bring.</summary>
    private void ShowNextLevel(SkillRecord skill)
    {
        xSubObject("next_level")!.SetActive(true);
        // The rise is written into the copied hero, while m_hero supplies the power before it. The
        // comparison holds only as long as the two trees are separate.
        JsonTree raisedHero = m_hero.Tree.CopyTrees();
        raisedHero.AddInt($"skill.{skill.SkillId}.level", 1);
        SkillRecord raised = skill.Tree.CopyTrees();
        // A skill of level 4 is described here as level 5, with the text worked out from the
        // raised copy.
        raised.Level++;
        xLabel("next_desc")!.Text = Localization.Get("s_skill_next", raised.Level, WorthOf(raised));
        xWidget<XChange>("next_power")!.SetChange(HeroStrength.PowerOf(m_hero, ConfigManager.tables), HeroStrength.PowerOf(raisedHero, ConfigManager.tables));
    }

    private static string AttributeOf(SkillRecord skill) => skill.SkillAttr switch
    {
        1 => Localization.Get("s_skill_attr_physical"),
        2 => Localization.Get("s_skill_attr_magical"),
        _ => "",
    };

    /// <summary>What practice has added; where nobody counts that, all the skill does, even if it is no more than before.</summary>
    internal static string WorthOf(SkillRecord skill) =>
        GainOf(skill) is { Length: > 0 } gain ? gain : TagParser.instance.ParseSkillDesc(skill, Localization.Get(skill.Desc));

    /// <summary>
    /// Empty when the skill has no LevelupDesc. Select then shows no gain, while WorthOf falls back
    /// on the whole description.
    /// </summary>
    private static string GainOf(SkillRecord skill) => skill.LevelupDesc is { Length: > 0 } key
        ? TagParser.instance.ParseSkillDesc(skill, Localization.Get(key)) : "";
}
