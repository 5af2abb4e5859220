namespace Dravo.Rules;

/// <summary>The value of an effect at a level: what it starts from, and what each level adds.</summary>
public static class GrownValue
{
    /// <summary>Levels count from 0 up to the effect's highest.</summary>
    public static float At(EffectRow effect, int level)
    {
        int highest = effect.MaxLevel;
        level = level < 0 ? 0 : Math.Min(level, highest);
        return effect.BaseValueAdded + effect.LevelGrow * level;
    }

    /// <summary>The value at a skill's level, 1 when it has none; 0 for an unknown effect.</summary>
    public static float OfSkill(SkillRecord skill, string effect, GameTables tables) =>
        tables.Row<EffectRow>(effect) is { } row ? At(row, skill.EffectLevel) : 0;
}
