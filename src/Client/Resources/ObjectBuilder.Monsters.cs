/*
 * Turns a bare monster record into a complete one, in place. CalMonsterProp looks up the object
 * row, has the numbers worked out from base, growth and factors, adds the skills, and rates the
 * result. A missing object or skill row throws there, while an unknown property name among the
 * factors is only logged and skipped.
 */
namespace Dravo.Client;

/// <summary>Makes complete fighters of bare monster records.</summary>
public sealed partial class ObjectBuilder
{
    private const int MostSkillLevel = 100;

    /// <summary>Adds properties, skills and combat power to {"id", "level", "monster_factor"}.</summary>
    public void CalMonsterProp(JsonTree prop)
    {
        string id = prop.GetString("id");
        JsonTree row = ConfigManager.GetConfig("object", id) ?? throw new KeyNotFoundException($"the object table has no row {id}");
        JsonTree? factors = prop.GetSubJsonTree("monster_factor");
        prop.prototype ??= row;
        __CalHeroProp_V2(prop, factors);
        prop["skill"] = SkillsOf(row, prop.GetInt("level"));
        // Comes last, because the rating is given the record with its numbers and skills already
        // in it.
        prop.SetInt("t_cp", HeroController.GetCombatPower(prop));
    }

    /// <summary>Base values and growth; a factor multiplies a property's growth, or is the growth of one that has none.</summary>
    public void __CalHeroProp_V2(JsonTree prop, JsonTree? p_factor)
    {
        // Level plays no part in this sum: base 100 with growth 20 and factor 3 gives 100 + 60 =
        // 160. A missing row counts as empty, which leaves only what the factors bring.
        JsonTree row = ConfigManager.GetConfig("object", prop.GetString("id")) ?? JsonTree.Empty;
        var n = new JsonTree();
        n.AddNumberic(row.GetSubJsonTree("n_cp"), true);
        var growth = new JsonTree();
        growth.AddNumberic(row.GetSubJsonTree("n_cp_grow"), true);
        foreach ((string name, object? _) in p_factor ?? JsonTree.Empty)
        {
            float unit = growth.GetFloat(name);
            // Without growth the factor itself counts, in the property's unit: 300 becomes 0.03
            // for type 2 and stays 300 for other types.
            if (unit == 0) unit = UnitOf(name);
            if (unit != 0) growth.SetFloat(name, p_factor!.GetFloat(name) * unit);
        }
        n.AddNumberic(growth, true);
        prop["n_cp"] = n;
    }

    private static JsonTree SkillsOf(JsonTree row, int level)
    {
        var skills = new JsonTree();
        foreach ((string id, object? _) in row.GetSubJsonTree("skill") ?? JsonTree.Empty)
        {
            JsonTree skill = ConfigManager.GetConfig("skill", id) ?? throw new KeyNotFoundException($"the skill table has no row {id}");
            // A skill above the monster's level is listed too, but not usable. Only the stored
            // level is capped: level 120 is compared as 120 and stored as 100.
            skills[id] = JsonTree.Create(
                "skill_id", id, "usable", level >= skill.GetFloat("activate_level"), "level", Math.Min(MostSkillLevel, level));
        }
        // This is logged and not thrown, so the monster is still made, with an empty skill list.
        if (skills.IsEmpty())
            GlobalManager.LogException(new InvalidDataException($"monster id {row.GetString("id")} has not any usable skill"));
        return skills;
    }

    /// <summary>0 for a name that is no property.</summary>
    private static float UnitOf(string name)
    {
        if (ConfigManager.GetConfig("property_desc", name) is { } desc) return desc.GetInt("type") == 2 ? 0.0001f : 1;
        Log.Error("bad property name" + name);
        return 0;
    }
}
