/*
 * Puts one face on two kinds of job, so that the speed-up screens needn't tell them apart for
 * times, texts, prices and requests. The type number given at construction settles which one it
 * is: IsDrill compares it with the drill's type, and the other members branch on that. UseItems
 * and Pay both go through Send, which tells other screens of the change before it runs the
 * caller's callback.
 */
namespace Dravo.Client;

/// <summary>What the player wants to have sooner: a building that grows, or the drill that runs.</summary>
internal sealed class SpeedUpTarget
{
    private readonly TownController m_town = GlobalManager.main_actor!.GetTownController()!;
    private readonly int m_type;

    /// <param name="ps">"type", with "buildIndex" for a building.</param>
    public SpeedUpTarget(JsonTree ps) => m_type = ps.GetInt("type", (int)SPEED_UP_TYPE.STORE_UPGRADE);

    /// <summary>
    /// Whatever isn't the drill's type is taken for a building, and its number goes unchanged to
    /// the town's building methods as their index.
    /// </summary>
    public bool IsDrill => m_type == (int)SPEED_UP_TYPE.BATTLE_SKILL_STUDY_UPGRADE;

    public bool IsRunning => IsDrill ? m_town.isBattleTempleSkillUpgrade : m_town.GetBuildInUpgradeCD(m_type);

    public DateTime Start => IsDrill ? m_town.upGradeBattleTempleSkillStartCD : m_town.GetBuildUpgradeStartCD(m_type);

    /// <summary>
    /// Asked of the town at the time of the call and not kept, so it follows what the town holds
    /// after a speed-up.
    /// </summary>
    public DateTime End => IsDrill ? m_town.upGradeBattleTempleSkillCD : m_town.GetBuildUpgradeEndCD(m_type);

    public string Icon => IsDrill ? Drill.Icon : TownController.GetBuildName(m_type);

    public string Name => IsDrill ? Drill.Name : $"s_{TownController.GetBuildName(m_type)}";

    /// <summary>Items that help here.</summary>
    public string ItemKind => IsDrill ? "10" : "9";

    public string Question => IsDrill ? "s_speed_level_up_castle_skill" : "s_speed_upgrade_build_need_diamond_tip";

    public string Thanks => IsDrill ? "s_tech_speed_success" : "s_build_speed_success";

    public string Finished => IsDrill ? "s_tech_upgrade_speed_success" : "s_build_upgrade_speed_success";

    /// <summary>
    /// With no drill under way the lookup may find no row; an empty one keeps Name and Icon from
    /// failing on null.
    /// </summary>
    private WarTempleSkillRow Drill => ConfigManager.tables.Row<WarTempleSkillRow>(m_town.getUpgradingSkill) ?? new();

    public int PriceOf(int seconds) => IsDrill ? TownController.GetUpgradeSkillNeedDiamond(seconds) : TownController.CalUpgradeNeedDiamonds(seconds);

    public void CheckFinish(Action cb)
    {
        if (IsDrill) m_town.BattleSkillCheckFinish(cb);
        else m_town.BuildUpgradeFinish(m_type, cb);
    }

    public void UseItems(string item, int count, Action cb) => Send(1, JsonTree.Create("item_id", item, "item_count", count), cb);

    public void Pay(int diamonds, Action cb) => Send(2, JsonTree.Create("diamond", diamonds), cb);

    private void Send(int cost, JsonTree with, Action cb) =>
        m_town.SpeedUpgrade(JsonTree.Create("speed_up_type", m_type, "cost_type", cost, "params", with), () =>
        {
            // Other screens hear of the change before the callback, which may close the screen
            // that asked.
            TellScreens();
            cb();
        });

    private void TellScreens()
    {
        if (!IsDrill)
        {
            TownController.UpdateBuild(m_type);
            return;
        }
        UIMgr.instance.OnEvent("BattleSkillStudyUI", "UpdateSkillArea", null);
        UIMgr.instance.OnEvent("BattleSkillUI", "UpdateUI", null);
        UIMgr.instance.OnEvent("BattleTempleUI", "UpdateUI", null);
    }
}
