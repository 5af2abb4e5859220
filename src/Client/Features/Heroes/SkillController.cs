namespace Dravo.Client;

/// <summary>The heroes' skills.</summary>
public sealed partial class SkillController : XSmartBehaviour
{
    public static int GetSkillQuality(int level)
    {
        if (level < 1 || level > ConfigManager.misc.GetInt("max_skill_level", int.MaxValue)) return 1;
        return ConfigManager.GetConfig("skill_levelup", level)?.GetInt("quality", 1) ?? 1;
    }
}
