namespace Dravo.Client;

/// <summary>One drill of the table with what the player has learned of it.</summary>
internal readonly record struct Drill(WarTempleSkillRow Row)
{
    public string Id => Row.Id;

    public int Level => GlobalManager.main_actor!.GetTownController()!.GetBattleSkillLevel(Id);

    public int MaxLevel => Row.UpgradeIds.Count;

    /// <summary>What the next level takes; none at the last one.</summary>
    public WarTempleSkillUpgradeRow? Next => Level < MaxLevel ? ConfigManager.tables.Row<WarTempleSkillUpgradeRow>(Row.UpgradeIds[Level]) : null;

    public string ValueAt(int level)
    {
        float value = ConfigManager.tables.Row<EffectRow>(Row.EffectId) is { } effect ? XEffect.GetEffectGrowValue(effect, level) : 0;
        return LocalizationMgr.Habits.Percent(value, "0.00");
    }

    public string EffectAt(int level) => Localization.Get(Row.LevelupDesc, ValueAt(level));

    /// <summary>Drills that have to come first, with the level they need.</summary>
    public static IEnumerable<(Drill Drill, int Level)> Before(WarTempleSkillUpgradeRow next) =>
        JsonTree.ToID_CountArray(next.PreId).Select(static one => (new Drill(ConfigManager.tables.Row<WarTempleSkillRow>(one.id) ?? new()), one.count));

    public static bool IsLocked(WarTempleSkillUpgradeRow next) => Before(next).Any(static need => need.Drill.Level < need.Level);
}
