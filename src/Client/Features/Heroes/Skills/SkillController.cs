/*
 * Judges which skills can wake or rise, asks the server to raise them and keeps a red prompt for
 * each hero. OnStart fetches the neighbouring controllers, listens for changes of heroes, skill
 * points and money, and checks all heroes once; each such change repeats the check. The check goes
 * through GetSkillList and applies the two rules, IsSkillCanAddActivatePoint for sleeping skills
 * and IsSkillCanAddPoint for those awake. Raising a skill changes nothing here by itself: the
 * methods only send a request.
 */
namespace Dravo.Client;

/// <summary>The heroes' skills: which there are, which can rise, and raising them.</summary>
[ActorComponent(15)]
public sealed partial class SkillController : XActorBehaviour
{
    /// <summary>Fewer points are kept for a skill that is about to wake.</summary>
    private const int PointsWorthATrip = 2;

    private PropController m_psCtrl = null!;
    private HeroController m_heroCtrl = null!;
    private GuideController m_guideCtrl = null!;

    private static int MostLevels => ConfigManager.misc.MaxSkillLevel;

    /// <summary>
    /// Gives null for levels outside 1 to the maximum, and callers rely on that in place of a range
    /// check of their own.
    /// </summary>
    public static SkillLevelupRow? GetSkillLevelUpConfig(int level) => level < 1 || level > MostLevels ? null : ConfigManager.tables.Row<SkillLevelupRow>(level);

    public static int GetSkillQuality(int level) => GetSkillLevelUpConfig(level)?.Quality ?? 1;

    /// <summary>The ids of the skills that a hero is still too young for.</summary>
    public static List<string> Asleep(HeroRecord hero) =>
        [.. (hero.Skill ?? JsonTree.Empty).Values.OfType<JsonTree>().Where(static skill => !skill.As<SkillRecord>().Usable).Select(static skill => skill.As<SkillRecord>().SkillId)];

    public static bool IsSkillLevelEqualeMaxLevel(int level) => level >= MostLevels;

    /// <summary>
    /// Without a row the demanded quality level counts as 0, so a caller who needs the row must
    /// test for it, as IsSkillCanAddPoint does.
    /// </summary>
    public static bool IsCanLevelUpSkillByHeroQuality(HeroRecord hero, SkillLevelupRow? levelUp) =>
        HeroController.QualityToQualityLevel(hero) >= (levelUp?.NeedHeroQualityLevel ?? 0);

    public static bool IsCanLevelUpSkillByHeroQuality(HeroRecord hero, int skill_level) => IsCanLevelUpSkillByHeroQuality(hero, GetSkillLevelUpConfig(skill_level));

    /// <summary>Whether a skill can rise by a level for that many coins. It never passes its hero.</summary>
    public static bool IsSkillCanAddPoint(HeroRecord hero, SkillRecord skill, int had_money)
    {
        // The row of the present level holds the price and the demands of the next step. A skill
        // of level 10 cannot rise while its hero is at 10; at 11 it can, if money and quality
        // suffice.
        int level = skill.Level;
        return skill.Usable && GetSkillLevelUpConfig(level) is { } row && had_money >= row.NeedMoney
            && !IsSkillLevelEqualeMaxLevel(level) && level < hero.Level && IsCanLevelUpSkillByHeroQuality(hero, row);
    }

    public override void OnStart()
    {
        base.OnStart();
        m_psCtrl = Object.GetPropController()!;
        m_heroCtrl = Object.GetHeroController()!;
        m_guideCtrl = Object.GetGuideController()!;
        // The controllers must be set before this, because the check uses all three.
        m_psCtrl.SetPropertyChangeEventListener(["hero", "skill_points", "money"], this, CheckAllHerosNeedHandle);
        CheckAllHerosNeedHandle();
    }

    public List<JsonTree> GetSkillList(JsonTree hero) => GetSkillList(hero, false);

    public List<JsonTree> GetSkillList(HeroRecord hero, bool includingCommonAttack)
    {
        List<JsonTree> skills = new List<JsonTree>();
        foreach ((string id, object? value) in hero.Skill ?? JsonTree.Empty)
        {
            // Entries that are not trees are passed over.
            if ((value as JsonTree)?.As<SkillRecord>() is not { } skill) continue;
            if (!skill.Tree.frozen) skill.Tree.prototype ??= ConfigManager.tables.Row<SkillRow>(id);
            if (includingCommonAttack || skill.SkillType != (int)SKILL_TYPE.NORMAL_ATTACK) skills.Add(skill);
        }
        return skills;
    }

    /// <summary>Skills wake in their order, each at its level.</summary>
    public bool IsSkillCanAddActivatePoint(HeroRecord hero, SkillRecord skill)
    {
        if (skill.Usable || hero.Level < skill.ActivateLevel) return false;
        // The walk ends at the skill's own tree. If the first skill is usable and the next two
        // sleep, the second may wake but the third may not. A tree that is not in the list means
        // that all skills are tested.
        return GetSkillList(hero, true).TakeWhile(each => each != skill.Tree).All(static each => each.GetBool("usable"));
    }

    /// <summary>
    /// The callback runs with the server's answer and may be null.
    /// </summary>
    public void UpgradeSkill(string heroUID, string skillID, Action? cb) =>
        Server.Ask("skill/upgradeSkill", JsonTree.Create("hero_uid", heroUID, "skill_id", skillID), () => cb?.Invoke());

    /// <summary>
    /// The same request as for a single level, with the number of levels in "times".
    /// </summary>
    public void UpgradeMaxLevel(string heroUID, string skillID, int count, Action? cb) =>
        Server.Ask("skill/upgradeSkill", JsonTree.Create("hero_uid", heroUID, "skill_id", skillID, "times", count), () => cb?.Invoke());

    private void CheckAllHerosNeedHandle()
    {
        foreach (HeroRecord hero in m_heroCtrl) CheckSkillIsNeedHandle(hero);
    }

    private void CheckSkillIsNeedHandle(HeroRecord hero)
    {
        (int points, int money) = (m_psCtrl.GetInt("skill_points"), m_psCtrl.GetInt("money"));
        // One skill is enough for the prompt. The list leaves out the normal attack, though the
        // waking rule still counts it among the earlier skills. With 1 skill point a sleeping
        // skill gives no prompt, with 2 it does.
        bool canRise = GetSkillList(hero).Exists(skill =>
            (points >= PointsWorthATrip && IsSkillCanAddActivatePoint(hero, skill)) || IsSkillCanAddPoint(hero, skill, money));
        // Written when false as well, so that the prompt goes out once nothing is left to do.
        m_guideCtrl.SetRedPromptState($"actor.hero.{hero.Uid}.skill", canRise);
    }
}

public static partial class SceneObjectComponentEx
{
    public static SkillController? GetSkillController(this SceneObject o) => o.GetComponent<SkillController>();
}
