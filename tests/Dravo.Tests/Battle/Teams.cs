/*
 * Builds the data tree a battle starts from: Side equips heroes by id and level, and Battle joins
 * two sides with a seed and a time limit.
 */
using Dravo.Client;
using Dravo.Rules;

namespace Dravo.Tests.Battle;

/// <summary>Sides of a battle, made from the real tables.</summary>
internal static class Teams
{
    /// <summary>
    /// A row counts as a hero when main_actor is true or missing and talent lies between 1 and 6.
    /// The table is read when this field is initialised, so the configuration must be loaded by
    /// then.
    /// </summary>
    public static readonly string[] Heroes =
        [.. ConfigManager.GetConfig("object")!.Where(static row => row.Value is JsonTree hero && hero.GetBool("main_actor", true) && hero.GetInt("talent") is > 0 and < 7).Select(static row => row.Key)];

    public static JsonTree Side(string name, int level, params IEnumerable<string> ids)
    {
        var team = new JsonTree();
        foreach (string id in ids)
        {
            // The count before adding numbers the heroes from zero, so side "a" gets "a0", "a1"
            // and so on, even when an id occurs twice.
            string uid = $"{name}{team.Count}";
            JsonTree hero = JsonTree.Create("id", id, "uid", uid, "level", level);
            ObjectBuilder.instance.CalMonsterProp(hero);
            team[uid] = hero;
        }
        return JsonTree.Create("uid", name, "name", name, "level", level, "team", team);
    }

    public static JsonTree Battle(JsonTree a, JsonTree b, int seed = 1, int limit = 120) =>
        JsonTree.Create("a_player", a, "b_player", b, "seed", seed, "max_battle_time", limit, "combat_name", "test");
}
