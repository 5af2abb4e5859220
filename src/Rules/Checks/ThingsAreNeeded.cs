namespace Dravo.Rules;

/// <summary>Whatever players can buy or win is good for something, and whatever they have to bring can be had.</summary>
[DataCheck(IsForTests = true)]
internal sealed class ThingsAreNeeded : IDataCheck
{
    private const int Consumable = 1;
    private const int Material = 3;

    /// <summary>What the rules ask for without a table: dust for runes, beans for the Lucky Pot.</summary>
    private static readonly string[] s_byRules = [Runes.Dust, "ticket_luck"];

    public void Run(GameData data, Report report)
    {
        HashSet<string> needed = [.. s_byRules], given = [];
        int highest = data.Tables.Rows<EnchantCostRow>().Select(static row => row.MaxEnchantLevel).DefaultIfEmpty(int.MaxValue).Max();
        foreach (string table in data.TableNames)
        {
            if (TableClasses.Of(table) is not { } type) continue;
            foreach (TableColumn column in TableColumn.Of(type).Values)
            {
                if (column.Refers?.Table != TableClasses.TableOf<ItemRow>()) continue;
                foreach (JsonTree row in TableColumn.RowsOf(data.Tables.Table(table)))
                    // Nothing leads on from the highest level.
                    if (row is not TableRow.Kept { Row: EnchantGrowRow enchanted } || enchanted.EnchantLevel < highest) (column.Refers.IsPrice ? needed : given).UnionWith(column.NamedBy(row));
            }
        }
        foreach (ItemRow thing in data.Tables.Rows<ItemRow>())
        {
            if (given.Contains(thing.Id) && !needed.Contains(thing.Id) && !HasUse(thing)) report.Error("item", thing.Id, "can be bought or won, and nothing needs it");
            if (needed.Contains(thing.Id) && !given.Contains(thing.Id) && !IsMade(thing)) report.Error("item", thing.Id, "is asked for, and nobody ever gets one");
        }
    }

    private static bool IsMade(ItemRow thing) => thing.NeedItem.Count > 0 || thing.Type is Gems.ItemType or Runes.ItemType;

    /// <summary>Worn, set, fed, opened or sold.</summary>
    private static bool HasUse(ItemRow thing) => thing.Type is not (Consumable or Material) || thing.SubType.Length > 0 || thing.Exp > 0 || thing.CanSale;
}
