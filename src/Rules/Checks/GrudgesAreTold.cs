namespace Dravo.Rules;

/// <summary>Only the page of a campaign level says before the battle whom a foe is after. Anywhere else he would stop whoever has brought that hero.</summary>
[DataCheck(IsForTests = true)]
internal sealed class GrudgesAreTold : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        HashSet<string> told = [.. data.Tables.Rows<LevelsRow>().Select(static level => level.SpawnId)];
        foreach (SpawnRow spawn in data.Tables.Rows<SpawnRow>().Where(spawn => !told.Contains(spawn.Id)))
            foreach (string id in spawn.Heros.Append(spawn.MonsterId).Distinct())
                if (data.Tables.Row<ObjectRow>(id) is { } foe && Grudges.HeroesOf(foe, data.Tables).Any())
                    report.Error("spawn", spawn.Id, $"has {id}, who is after a certain hero, and only the page of a campaign level tells that");
    }
}
