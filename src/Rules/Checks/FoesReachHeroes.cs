namespace Dravo.Rules;

/// <summary>Three stand in front. Whoever reaches only the next row waits behind them until one falls, so no level has more of those.</summary>
[DataCheck]
internal sealed class FoesReachHeroes : IDataCheck
{
    private const int InFront = 3;

    public void Run(GameData data, Report report)
    {
        foreach (LevelsRow level in data.Tables.Rows<LevelsRow>())
            if ((data.Tables.Row<SpawnRow>(level.SpawnId)?.Heros ?? []).Count(foe => data.Tables.Row<ObjectRow>(foe)?.FormationRow <= 1) is var close and > InFront)
                report.Error("levels", level.Id, $"has {close} foes who strike only from the front row, where {InFront} stand");
    }
}
