namespace Dravo.Rules;

/// <summary>
/// The one number by which heroes, teams and monsters are ranked. Single precision in a fixed order, so that client and
/// server always agree.
/// </summary>
public static class CombatPower
{
    public const int HighestSkillLevel = 100;

    private const int StateSkill = 4;

    /// <summary>What the record says, else what its properties and skills are worth.</summary>
    public static int Of(HeroRecord hero, GameTables tables)
    {
        int told = hero.TCp;
        return told != 0 ? told : Reckon(hero, tables);
    }

    public static int Reckon(HeroRecord hero, GameTables tables)
    {
        JsonTree? properties = PropertiesOf(hero);
        return JsonTree.IsNullOrEmpty(properties) ? 0 : Reckon(properties, hero, tables);
    }

    /// <summary>The power of a hero's skills with properties that need not be in his record yet.</summary>
    public static int Reckon(JsonTree properties, HeroRecord hero, GameTables tables) =>
        (int)MathF.Round(OfProperties(properties, tables) + OfSkills(hero.Skill, tables));

    public static int OfMonster(string id, int level, JsonTree? factor, GameTables tables)
    {
        HeroRecord monster = JsonTree.Create("level", level, "id", id, "monster_factor", factor);
        MonsterNumbers.Complete(monster, tables);
        return Of(monster, tables);
    }

    /// <summary>The server's map of properties, else the plain one.</summary>
    public static JsonTree? PropertiesOf(HeroRecord hero) => hero.Cp ?? hero.NCp;

    /// <summary>What the usable lasting skills add to properties: amounts above 1, and shares up to 1.</summary>
    public static (JsonTree Amounts, JsonTree Shares) SkillBonuses(HeroRecord hero, GameTables tables)
    {
        (JsonTree amounts, JsonTree shares) = (new JsonTree(), new JsonTree());
        foreach (SkillRecord skill in hero.SkillList)
        {
            skill.Tree.prototype ??= tables.Row<SkillRow>(skill.SkillId);
            if (!skill.Usable || skill.SkillType != StateSkill) continue;
            foreach (string effect in skill.SkillEffectId)
            {
                string property = tables.Row<EffectRow>(effect)?.NumericType ?? "";
                float value = GrownValue.OfSkill(skill, effect, tables);
                if (value != 0 && IsShown(property, tables)) (value > 1 ? amounts : shares).AddFloat(property, value, keepPositiveInt: true);
            }
        }
        return (amounts, shares);
    }

    /// <summary>What a map of properties is worth by itself.</summary>
    public static float OfProperties(JsonTree properties, GameTables tables)
    {
        float power = 0;
        foreach (string name in properties.GetKeysArray())
        {
            if (tables.Row<PropertyDescRow>(name) is not { } row || row.CombatPowerUnit is not (var unit and not 0)) continue;
            power += row.CombatPowerConversion * properties.GetFloat(name) / unit;
        }
        return power;
    }

    private static float OfSkills(JsonTree? skills, GameTables tables)
    {
        float power = 0;
        foreach ((_, object? value) in skills ?? JsonTree.Empty)
        {
            if ((value as JsonTree)?.As<SkillRecord>() is not { } skill || !skill.Usable) continue;
            power += tables.Row<SkillLevelupRow>(Math.Min(skill.Level, HighestSkillLevel))?.Level2power ?? 0;
        }
        return power;
    }

    private static bool IsShown(string property, GameTables tables) =>
        tables.Row<PropertyDescRow>(property) is { } row && (row.CombatPowerConversion != 0 || property == "attack_speed");
}
