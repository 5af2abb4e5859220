namespace Dravo.Server.Features;

/// <summary>The whole pot becomes more every day, and what is added are diamonds.</summary>
[DataCheck]
internal sealed class PotHoldsDiamonds : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        string box = data.Tables.Row<JackpotRow>("0")?.Box ?? "";
        if (data.Tables.Row<ItemGroupRow>(box) is { } pot && pot.Items is not [ItemRow.Diamonds, _, _]) report.Error("item_group", box, $"is the whole Lucky Pot, which holds nothing but {ItemRow.Diamonds}");
    }
}
