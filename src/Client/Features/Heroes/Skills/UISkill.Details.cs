using Dravo.Engine.Ui;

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
            JsonTree skill = skills[i];
            bool isUsable = skill.GetBool("usable");
            int level = skill.GetInt("level");
            XViewBox box = list[i].Object.GetComponentInChildren<XViewBox>()!;
            box.showTip = false;
            box.SetSkill(skill);
            box.SetGray(!isUsable);
            if (isUsable) box.SetRbText(level.ToString(CultureInfo.InvariantCulture));
            list[i].Object.FindSubObjectRecursive("CanAdd")!.SetActive(isUsable
                && !SkillController.IsSkillLevelEqualeMaxLevel(level) && level < m_hero.GetInt("level") && SkillController.IsCanLevelUpSkillByHeroQuality(m_hero, level));
            list[i].Object.Name = skill.GetString("skill_id");
            box.SetListener(skill, Select);
        }
    }

    private void Select(JsonTree skill)
    {
        m_cur_skill = skill;
        foreach (Widget element in xWidget<XList>("skill_list")!.children)
            element.Object.GetComponentInChildren<XViewBox>()!.SetSelected(element.Object.Name == skill.GetString("skill_id"));
        bool isUsable = skill.GetBool("usable");
        Label name = xLabel("name")!;
        name.Text = Localization.Get(skill.GetString("name")) + AttributeOf(skill);
        name.TextColour = isUsable ? XColorTable.QualityToColor(SkillController.GetSkillQuality(skill.GetInt("level"))) : XColorTable.NameToColor("gray");
        int type = skill.GetInt("skill_type");
        xLabel("skill_type")!.Text = type == (int)SKILL_TYPE.CD_SKILL ? string.Format(Localization.Get("s_skill_every"), skill.GetString("cd")) : Localization.Get($"s_skill_type_{type}_desc");
        XViewBox picture = xWidget<XViewBox>("skill_vb")!;
        picture.showTip = false;
        picture.SetSkill(skill);
        picture.SetGray(!isUsable);
        xLabel("desc")!.Text = TagParser.instance.ParseSkillDesc(skill, Localization.Get(skill.GetString("desc")));
        Label gain = xLabel("levelup_desc")!;
        float depth = skill.GetFloat("execute_depth");
        gain.Text = GainOf(skill) + (depth == 0 ? "" : $"\n{Localization.Get("s_skill_execute_depth")} {depth * 100:0}%");
        gain.TextColour = XColorTable.quality_green;
        xSubObject("HadActivate")!.SetActive(isUsable);
        xSubObject("NotActivate")!.SetActive(!isUsable);
        if (isUsable) ShowRaising(skill);
        else xLabel("Tips")!.Text = string.Format(Localization.Get("s_n_level_can_activate_skill"), skill.GetInt("activate_level"));
    }

    private void ShowRaising(JsonTree skill)
    {
        int level = skill.GetInt("level");
        SkillLevelupRow? row = SkillController.GetSkillLevelUpConfig(level);
        bool isHighest = SkillController.IsSkillLevelEqualeMaxLevel(level);
        bool hasCaughtUp = level >= m_hero.GetInt("level");
        bool canRise = !isHighest && !hasCaughtUp && SkillController.IsCanLevelUpSkillByHeroQuality(m_hero, row);
        SceneObject panel = xSubObject("HadActivate")!;
        panel.GetWidget<Label>("level")!.Text = WidgetEx.Level(level);
        panel.Find("CanAddArea")!.SetActive(canRise);
        panel.Find("CanNotAdd")!.SetActive(!canRise);
        panel.FindSubObjectRecursive("MaxLevelTips")!.SetActive(isHighest);
        panel.FindSubObjectRecursive("UpgradeSoulEquipQuality")!.SetActive(!isHighest);
        if (canRise)
        {
            panel.GetWidget<XMoneyNeed>("need_money")!.SetMoneyCount(row!.NeedMoney);
            panel.GetWidget<XMoneyNeed>("need_points")!.SetMoneyCount("skill_points", row.NeedSkillPoints, show_cur_count: true);
            panel.GetWidget<Button>("level_up")!.SetListener(() => RaiseOnce(skill));
            panel.GetWidget<Button>("AddSkillMax")!.SetListener(() => RaiseMost(skill));
        }
        else if (!isHighest)
        {
            string quality = HeroController.QualityLevelToName(row?.NeedHeroQualityLevel ?? 1, true);
            panel.GetWidget<Label>("title")!.Text =
                hasCaughtUp ? Localization.Get("s_skill_needs_hero_level") : string.Format(Localization.Get("s_skill_needs_quality"), quality);
        }
    }

    private static string AttributeOf(JsonTree skill) => skill.GetInt("skill_attr") switch
    {
        1 => Localization.Get("s_skill_attr_physical"),
        2 => Localization.Get("s_skill_attr_magical"),
        _ => "",
    };

    private static string GainOf(JsonTree skill) => skill.GetString("levelup_desc") is { Length: > 0 } key
        ? TagParser.instance.ParseSkillDesc(skill, Localization.Get(key)) : "";
}
