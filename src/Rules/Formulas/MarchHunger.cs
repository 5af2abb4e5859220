namespace Dravo.Rules;

/// <summary>On a march without snacks a win makes hungry.</summary>
public static class MarchHunger
{
    /// <returns>What it takes from a hero with so much health at most.</returns>
    public static int Of(GameTables tables, int mostHealth) => (int)MathF.Ceiling(tables.Formula.BloodBattleNightmareReduceHpPercent * mostHealth);
}
