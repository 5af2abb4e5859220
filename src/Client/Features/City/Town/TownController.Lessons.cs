namespace Dravo.Client;

/// <summary>What is learned in the Wits College and in the Drill Hall.</summary>
public sealed partial class TownController
{
    /// <summary>Ids on the right side of a branch begin so far above that of its root.</summary>
    private const int RightSide = 100;

    public int collegePoint => m_psCtrl.GetInt("town.college.point");
    public bool canResetCollegePoint => m_psCtrl.GetInt("town.college.reset_times") > 0;
    public int collegeCDDiamond => m_psCtrl.GetInt("town.college.cd_diamond");
    public int storeCDDiamond => m_psCtrl.GetInt("town.store.cd_diamond");
    public JsonTree getCollegeResSkill => Branch("res");
    public JsonTree getCollegeWarSkill => Branch("war");

    public int battleWarHorn => m_psCtrl.GetInt("war_temple.war_horn");
    public bool isBattleTempleSkillUpgrade => m_psCtrl.GetBool($"{Study}.in_cd");
    public string getUpgradingSkill => m_psCtrl.GetString($"{Study}.skill_id");
    public DateTime upGradeBattleTempleSkillStartCD => m_psCtrl.GetTime($"{Study}.cd_start_time");
    public DateTime upGradeBattleTempleSkillCD => m_psCtrl.GetTime($"{Study}.cd");

    public void UpdateCollegeSkill(Action? cb, string skill_id)
    {
        if (collegePoint < 1) UIMgr.instance.ShowMessage("s_college_res_point_not_enough");
        else Server.Ask("/town/updateCollegeSkill", JsonTree.Create("skill_id", skill_id), () => cb?.Invoke());
    }

    public void ResetCollegeSkill(Action? cb) => Server.Ask("/town/resetCollegeSkill", new JsonTree(), () =>
    {
        UIMgr.instance.ShowMessage("s_reset_college_time_success");
        cb?.Invoke();
    });

    /// <summary>One side of a branch ("res" or "war"), without its root.</summary>
    public List<JsonTree> GetSkillList(string skillType, bool isRight)
    {
        List<JsonTree> all = [.. Branch(skillType).Values.OfType<JsonTree>()];
        if (all.Count == 0) return [];
        int middle = all[0].GetInt("id") + RightSide;
        return [.. all.Skip(1).Where(skill => isRight ? skill.GetInt("id") > middle : skill.GetInt("id") < middle)];
    }

    /// <summary>The root of a branch.</summary>
    public JsonTree PreposeSkill(string skillType) => Branch(skillType).Values.OfType<JsonTree>().FirstOrDefault() ?? new JsonTree();

    public List<JsonTree> GetAllSkill() => [.. getCollegeResSkill.Values.Concat(getCollegeWarSkill.Values).OfType<JsonTree>()];

    /// <summary>An empty record when there is no such lesson.</summary>
    public JsonTree GetSkillBySkillID(string skill_id) => GetAllSkill().Find(skill => skill.GetString("id") == skill_id) ?? new JsonTree();

    /// <summary>What a lesson gives at a level, as its texts name it.</summary>
    public static string GetSkillValue(JsonTree skill, int level)
    {
        if (ConfigManager.tables.Row<EffectRow>(skill.GetString("effect_id")) is { } effect)
            return PropertyFormatMgr.FormatPropValue(effect.NumericType, XEffect.GetEffectGrowValue(effect, level));
        (float start, float grow) = (skill.GetFloat("base_value"), skill.GetFloat("add_grow"));
        float value = start + grow * level;
        // Shares stay below one; whatever begins or grows by more is a time.
        return start > 1 || grow > 1 ? PropertyFormatMgr.FormatPropValue((int)value, "second") : PropertyFormatMgr.FormatPropValue(value, "percent");
    }

    /// <summary>What a lesson of work adds now, in whole percent.</summary>
    public int PercentOf(string lesson) =>
        ConfigManager.tables.Row<CollegeSkillRow>(lesson)?.PercentAt(GetSkillBySkillID(lesson).GetInt("level")) ?? 0;

    public JsonTree? GetBattleSkills() => m_psCtrl.GetSubJsonTree($"{Study}.skills");

    public int GetBattleSkillLevel(string skillID) => m_psCtrl.GetInt($"{Study}.skills.{skillID}.level");

    public static int GetBattleSkillMaxLevel(string skillID) => ConfigManager.tables.Row<WarTempleSkillRow>(skillID)?.UpgradeIds.Count ?? 0;

    /// <param name="cb">Gets the end of the drill as "cd".</param>
    public void UpgradeBattleSkillTemple(string skillID, Action<JsonTree>? cb) =>
        Server.Ask("war_temple/upgradeWarTempleSkill", JsonTree.Create("skill_id", skillID), reply => cb?.Invoke(JsonTree.Create("cd", reply.GetTime("cd"))));

    private JsonTree Branch(string skillType) => m_psCtrl.GetSubJsonTree($"town.college.{skillType}.skill") ?? JsonTree.Empty;
}
