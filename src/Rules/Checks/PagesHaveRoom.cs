namespace Dravo.Rules;

/// <summary>Where a page has a fixed number of places, there is neither more to show nor less.</summary>
[DataCheck]
internal sealed class PagesHaveRoom : IDataCheck
{
    private const int PotTiers = 5;

    public void Run(GameData data, Report report)
    {
        if (data.Tables.Table<JackpotRow>() is { Count: > 0 and not PotTiers } tiers) report.Error("jackpot", tiers.Keys[^1], $"the Lucky Pot has places for {PotTiers} prizes, not for {tiers.Count}");
    }
}
