namespace Dravo.Rules;

/// <summary>A single value that says how far a table leads names one of its rows: whoever came further would stand nowhere.</summary>
[DataCheck]
internal sealed class EndsAreThere : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        MiscValues misc = data.Tables.Misc;
        (string Name, int Value, string Table)[] ends =
        [
            ("max_nobility", misc.MaxNobility, "nobility"), ("babel_max_level", misc.BabelMaxLevel, "babel"), ("actor_max_level", misc.ActorMaxLevel, "actor_grow"),
            ("max_skill_level", misc.MaxSkillLevel, "skill_levelup"), .. TownBuilding.All.Select(building => ("world_build_max_level", misc.WorldBuildMaxLevel, building.Name)),
        ];
        foreach ((string name, int value, string table) in ends)
            if (data.Tables.Table(table).Count > 0 && data.Tables.Row(table, value) is null) report.Error("misc", name, $"is {value}, which table {table} lacks");
    }
}
