/*
 * Checks each hero, master and monster for its skills, for four properties above 0 and for a
 * formation row. Objects of other types are passed over. Each failing point is an error of its
 * own, so one fighter can have several.
 */
namespace Dravo.Rules;

/// <summary>A hero brings a basic attack, two skills, an ultimate and a passive; a monster at least the first.</summary>
[DataCheck]
internal sealed class FightersCanFight : IDataCheck
{
    private const int Basic = 1, Cooldown = 2, Ultimate = 3, Passive = 4;
    private static readonly string[] s_needed = ["attack", "max_hp", "max_rage", "move_speed"];

    public void Run(GameData data, Report report)
    {
        foreach (ObjectRow fighter in data.Tables.Rows<ObjectRow>())
        {
            string type = fighter.Type;
            if (type is not ("hero" or "master" or "monster")) continue;
            // A master is held to the same full kit as a hero.
            CheckKit(data, report, fighter.Id, fighter, type != "monster");
            foreach (string property in s_needed)
            {
                if (fighter.Tree.GetFloat($"n_cp.{property}") <= 0) report.Error("object", fighter.Id, $"n_cp.{property} must be above 0");
            }
            // Without a row a fighter reaches nobody.
            if (fighter.FormationRow < 1) report.Error("object", fighter.Id, "formation_row must be at least 1");
        }
    }

    private static void CheckKit(GameData data, Report report, string id, ObjectRow fighter, bool isHero)
    {
        // A skill without a row counts as type 0, which spoils a hero's kit but not a monster's.
        List<int> types = [.. (fighter.Skill ?? JsonTree.Empty).Keys.Select(skill => data.Tables.Row<SkillRow>(skill)?.SkillType ?? 0)];
        // Sorting makes the order of skills irrelevant: 4, 2, 1, 3, 2 becomes 1, 2, 2, 3, 4 and
        // passes. The expected list must stay ascending, and one skill too many fails.
        bool whole = isHero ? types.Order().SequenceEqual([Basic, Cooldown, Cooldown, Ultimate, Passive]) : types.Contains(Basic);
        if (!whole) report.Error("object", id, isHero ? "a hero needs one basic attack, two skills, an ultimate and a passive" : "no basic attack");
    }
}
