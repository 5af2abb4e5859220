namespace Dravo.Rules;

/// <summary>Three stand in front. Whoever reaches only the next row waits behind them until one falls, so no fight has more of those.</summary>
[DataCheck(IsForTests = true)]
internal sealed class FoesReachHeroes : IDataCheck
{
    private const int InFront = 3;

    public void Run(GameData data, Report report)
    {
        foreach (SpawnRow wave in data.Tables.Rows<SpawnRow>())
            if (wave.Heros.Count(foe => data.Tables.Row<ObjectRow>(foe)?.FormationRow <= 1) is var close and > InFront)
                report.Error("spawn", wave.Id, $"has {close} foes who strike only from the front row, where {InFront} stand");
    }
}
