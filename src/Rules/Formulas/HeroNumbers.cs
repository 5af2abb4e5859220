namespace Dravo.Rules;

/// <summary>
/// What a hero's level, quality and stars make of him, and the one number that ranks him. Client and server both ask
/// here. Single precision in a fixed order throughout: the result must not depend on who reckons.
/// </summary>
public static class HeroNumbers
{
    public const int HighestSkillLevel = 100;

    /// <summary>Growth of each property for one level at a quality: the row's growth, raised by every step up to there.</summary>
    public static JsonTree QualityGrowth(JsonTree objectRow, JsonTree memoryTable, int quality, int subQuality)
    {
        var raised = new JsonTree();
        foreach (var (_, value) in memoryTable)
        {
            if (value is not JsonTree step || !IsUpTo(step, quality, subQuality)) continue;
            foreach (var (name, share) in Numbers(step.GetSubJsonTree("n_cp_grow")))
                raised[name] = Math.Max(0f, raised.GetFloat(name, 0) + share);
        }

        var growth = new JsonTree();
        foreach (var (name, value) in Numbers(objectRow.GetSubJsonTree("n_cp_grow"))) growth[name] = value;
        foreach (var (name, share) in Numbers(raised)) growth[name] = growth.GetFloat(name, 0) * (share + 1);
        return growth;
    }

    /// <summary>A hero's properties without anything he wears: the row's own, and the growth of all his levels.</summary>
    public static JsonTree Properties(JsonTree objectRow, JsonTree growth, int level, float starFactor)
    {
        var properties = new JsonTree();
        foreach (var (name, value) in Numbers(objectRow.GetSubJsonTree("n_cp"))) properties[name] = value;
        foreach (var (name, value) in Numbers(growth))
            properties[name] = Math.Max(0f, properties.GetFloat(name, 0) + value * level * starFactor);
        return properties;
    }

    /// <summary>The number by which heroes, teams and monsters are ranked.</summary>
    public static int CombatPower(JsonTree properties, JsonTree? skills, JsonTree propertyTable, JsonTree skillLevelTable)
    {
        var power = 0f;
        foreach (var (name, value) in Numbers(properties))
        {
            var unit = propertyTable.GetFloat($"{name}.combat_power_unit", 0);
            if (unit != 0) power += propertyTable.GetFloat($"{name}.combat_power_conversion", 0) * value / unit;
        }

        var ofSkills = 0f;
        foreach (var (_, value) in skills ?? new JsonTree())
        {
            if (value is not JsonTree skill || !skill.GetBool("usable", false)) continue;
            ofSkills += skillLevelTable.GetFloat($"{Math.Min(skill.GetInt("level", 0), HighestSkillLevel)}.level2power", 0);
        }
        return (int)MathF.Round(power + ofSkills, MidpointRounding.ToEven);
    }

    private static bool IsUpTo(JsonTree step, int quality, int subQuality)
    {
        var reached = step.GetInt("quality", 0);
        return reached < quality || (reached == quality && step.GetInt("sub_quality", 0) <= subQuality);
    }

    private static IEnumerable<(string Name, float Value)> Numbers(JsonTree? tree)
    {
        if (tree is null) yield break;
        foreach (var (name, value) in tree)
            if (value is int or long or float or double) yield return (name, Convert.ToSingle(value));
    }
}
