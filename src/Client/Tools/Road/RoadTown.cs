/*
 * Asks for buildings, lessons and drills in turn and leaves it to the answers whether an upgrade
 * was possible; while the town feature is closed, nothing is asked.
 */
namespace Dravo.Client;

/// <summary>Keeps the castle's builders busy, the lowest building first, and learns whatever makes heroes stronger.</summary>
public static class RoadTown
{
    public static void Build()
    {
        if (!RoadHeroes.IsOpen(TownBuilding.Feature)) return;
        foreach (TownBuilding building in TownBuilding.All.OrderBy(static building => Orders.Record.GetInt(building.LevelPath))) Orders.Ask(building.UpgradeUrl);
        // Higher branches come first, and each lesson is repeated until it is refused.
        foreach (string lesson in ConfigManager.tables.Table<CollegeSkillRow>().Keys.OrderByDescending(static id => ConfigManager.tables.Row<CollegeSkillRow>(id)!.Branch))
            while (Orders.Ask("/town/updateCollegeSkill", "skill_id", lesson)) { }
        // The first accepted drill ends the pass, so one call raises one at most.
        foreach (string drill in ConfigManager.tables.Table<WarTempleSkillRow>().Keys)
            if (Orders.Ask("war_temple/upgradeWarTempleSkill", "skill_id", drill)) return;
    }
}
