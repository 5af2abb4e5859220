using System.Globalization;

namespace Dravo.Rules;

/// <summary>Monsters have no record on the server: an id, a level and a spawn's factors make a whole fighter.</summary>
public static class MonsterNumbers
{
    /// <summary>Properties stored in ten-thousandths.</summary>
    private const int RateProperty = 2;

    /// <summary>Fills in properties, skills and power. Throws when the tables lack the monster or one of his skills.</summary>
    public static void Complete(HeroRecord monster, GameTables tables)
    {
        string id = monster.Id;
        ObjectRow row = tables.Need<ObjectRow>(id);
        monster.Tree.prototype ??= row;
        monster.Tree["n_cp"] = Properties(row, monster.MonsterFactor, tables);
        JsonTree skills = Skills(row, monster.Level, tables);
        monster.Tree["skill"] = skills;
        if (skills.IsEmpty()) RulesHost.LogError($"monster id {id} has not any usable skill");
        monster.Tree["t_cp"] = CombatPower.Of(monster, tables);
    }

    /// <summary>The row's properties and its growth once, scaled by the factors of the spawn.</summary>
    public static JsonTree Properties(ObjectRow row, JsonTree? factors, GameTables tables)
    {
        JsonTree properties = new JsonTree();
        properties.AddNumberic(row.NCp, keepPositiveInt: true);
        JsonTree growth = new JsonTree();
        growth.AddNumberic(row.NCpGrow, keepPositiveInt: true);
        foreach ((string name, object? value) in factors ?? JsonTree.Empty)
        {
            float factor = Convert.ToSingle(value, CultureInfo.InvariantCulture);
            float own = growth.GetFloat(name);
            if (own == 0)
            {
                if (tables.Row<PropertyDescRow>(name) is not { } description)
                {
                    RulesHost.LogError($"bad property name{name}");
                    continue;
                }
                own = description.Type == RateProperty ? 0.0001f : 1;
            }
            growth.SetFloat(name, factor * own);
        }
        properties.AddNumberic(growth, keepPositiveInt: true);
        return properties;
    }

    private static JsonTree Skills(ObjectRow row, int level, GameTables tables)
    {
        JsonTree skills = new JsonTree();
        foreach (string id in row.Skill?.Keys ?? [])
        {
            bool usable = level >= tables.Need<SkillRow>(id).ActivateLevel;
            skills[id] = JsonTree.Create("skill_id", id, "usable", usable, "level", Math.Min(CombatPower.HighestSkillLevel, level));
        }
        return skills;
    }
}
