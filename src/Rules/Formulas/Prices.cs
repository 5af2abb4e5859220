namespace Dravo.Rules;

/// <summary>What purchases cost and give that become dearer each time. The client shows it, the server charges it.</summary>
public static class Prices
{
    /// <summary>The prices after so many earlier purchases; those beyond the table's end cost what the last row says.</summary>
    public static BuyResourceRow? RowAfter(GameTables tables, int bought)
    {
        while (bought > 0 && tables.Row<BuyResourceRow>(bought) is null) bought--;
        return tables.Row<BuyResourceRow>(bought);
    }

    public static int Discounted(int price, float discount) => (int)MathF.Round(discount * price, MidpointRounding.ToEven);

    /// <summary>What so many sweeps cost in diamonds, where tickets are missing.</summary>
    public static int Sweeps(GameTables tables, int count) => checked(count * tables.Misc.SweepsOnceNeedDiamond);

    /// <summary>The way back to the first wave of the Pie Watch.</summary>
    public static int FirstWave(GameTables tables, int startWave) => (startWave + 1) * tables.Formula.ResetEndlessStartWaveDiamond;

    /// <summary>A move to another nation, after so many earlier ones.</summary>
    public static int Moving(GameTables tables, int moves) => checked((moves + 1) * tables.Misc.ImmigrationNeedDiamond);

    /// <summary>An amount and a share more of it, in whole pieces.</summary>
    public static int WithShare(int amount, float share) => (int)MathF.Round(amount * (1 + share));

    /// <summary>Coins for a won battle of the march.</summary>
    public static int MarchMoney(GameTables tables, int battle, int level)
    {
        FormulaValues formula = tables.Formula;
        float f1 = Factor(1), f2 = Factor(2), f3 = Factor(3);
        return f2 == 0 || f3 == 0 ? 0 : (int)MathF.Round((battle / f3 + 1) * (f1 * (level / f2 + 1)), MidpointRounding.ToEven);

        float Factor(int number) => formula.Tree.GetFloat($"blood_money_factor_{number}", 0);
    }

    /// <summary>How much money, wood, water or crystal the next purchase gives.</summary>
    public static int Amount(GameTables tables, string what, int level, int bought)
    {
        FormulaValues formula = tables.Formula;
        float f1 = Factor(1), f2 = Factor(2), f3 = Factor(3);
        return f2 == 0 || f3 == 0 ? 0 : (int)MathF.Round(f1 * (level / f2 + 1) * (bought / f3 + 1), MidpointRounding.ToEven);

        float Factor(int number) => formula.Tree.GetFloat($"buy_{what}_factor_{number}", 0);
    }
}
