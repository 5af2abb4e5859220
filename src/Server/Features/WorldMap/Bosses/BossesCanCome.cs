namespace Dravo.Server.Features;

/// <summary>A boss is a single monster, with a strength of his own.</summary>
[DataCheck]
internal sealed class BossesCanCome : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        foreach (BossRow boss in data.Tables.Rows<WorldBossRow>().Concat<BossRow>(data.Tables.Rows<UnionBossRow>()))
            if (data.Tables.Row<SpawnRow>(boss.SpawnId) is { } spawn && (spawn.MonsterId.Length == 0 || spawn.MonsterFactor is null))
                report.Error("spawn", spawn.Id, $"needs monster_id and monster_factor: {boss.Id} is a boss");
    }
}
