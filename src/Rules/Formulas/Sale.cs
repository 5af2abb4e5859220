namespace Dravo.Rules;

/// <summary>What items are worth to those who take them: columns "sale_get_…" of the table "item".</summary>
public static class Sale
{
    public const int MostBoxesAtOnce = 1000;

    /// <summary>Whole things that are made of their pieces.</summary>
    public const int MostWholesAtOnce = 100;

    /// <summary>The amounts that an item can give.</summary>
    public static IReadOnlyList<string> Amounts { get; } = ["money", "diamond", "stamina", "energy", "wood", "water", "crystal"];
}
