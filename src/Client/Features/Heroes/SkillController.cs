/*
 * Reads skills straight from a hero's tree: it grades a level by the table, lists the skills and
 * tells whether one may wake. The waking rule depends on GetSkillList keeping the order of the
 * tree.
 */
namespace Dravo.Client;

/// <summary>The heroes' skills.</summary>
[ActorComponent(15)]
public sealed partial class SkillController : XActorBehaviour
{
    private const int NormalAttack = 1;

    public static int GetSkillQuality(int level)
    {
        // Levels below 1 or above the configured maximum count as quality 1, and so does a level
        // without a row.
        if (level < 1 || level > ConfigManager.misc.GetInt("max_skill_level", int.MaxValue)) return 1;
        return ConfigManager.GetConfig("skill_levelup", level)?.GetInt("quality", 1) ?? 1;
    }

    public List<JsonTree> GetSkillList(JsonTree hero) => GetSkillList(hero, false);

    public List<JsonTree> GetSkillList(JsonTree hero, bool includingCommonAttack)
    {
        var skills = new List<JsonTree>();
        foreach ((string id, object? value) in hero.GetSubJsonTree("skill") ?? JsonTree.Empty)
        {
            if (value is not JsonTree skill) continue;
            if (!skill.frozen) skill.prototype ??= ConfigManager.GetConfig("skill", id);
            if (includingCommonAttack || skill.GetInt("skill_type") != NormalAttack) skills.Add(skill);
        }
        return skills;
    }

    /// <summary>Skills wake in their order, each at its level.</summary>
    public bool IsSkillCanAddActivatePoint(JsonTree hero, JsonTree skill)
    {
        if (skill.GetBool("usable") || hero.GetInt("level") < skill.GetInt("activate_level")) return false;
        // Every skill before this one must be usable, the common attack included.
        return GetSkillList(hero, true).TakeWhile(each => each != skill).All(static each => each.GetBool("usable"));
    }
}
