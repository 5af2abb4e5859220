namespace Dravo.Rules;

/// <summary>On the class of a table's rows: the table's folder in content/tables.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class TableAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>The table has no rows: its members are single values.</summary>
    public bool IsOneRow { get; init; }
}

/// <summary>On a column with ids of another table: one, a list of them, or the names of a tree's members.</summary>
public abstract class RefersAttribute(string table) : ColumnRuleAttribute
{
    public string Table => table;

    /// <summary>In a list: 2 for "id, count, id, count", 3 for "id, count, weight".</summary>
    public int Every { get; init; } = 1;

    /// <summary>Players give these things away, or use them up; all others are given to them.</summary>
    public bool IsPrice { get; init; }

    internal override IEnumerable<string> FaultsOf(GameData data, TableRow row, TableColumn column)
    {
        JsonTree rows = data.Tables.Table(table);
        foreach (string named in column.NamedBy(row.Tree))
            if (named.Length > 0 && !rows.ContainsKey(named)) yield return $"names {named}, which table {table} lacks";
        if (Every > 1 && !IsWhole(row.Tree.GetStringList(column.Name))) yield return $"is no list of {(Every == 2 ? "id, count" : "id, count, weight")}";
    }

    /// <summary>Each count is above 0. What has no weight is never drawn, but something has to be.</summary>
    private bool IsWhole(List<string> list)
    {
        List<int> numbers = [.. list.Where((_, i) => i % Every != 0).Select(static text => int.TryParse(text, System.Globalization.CultureInfo.InvariantCulture, out int number) ? number : -1)];
        if (list.Count % Every != 0 || !numbers.TrueForAll(static number => number >= 0)) return false;
        return numbers.Where((_, i) => i % (Every - 1) == 0).All(static count => count > 0) && (Every == 2 || list.Count == 0 || numbers.Where(static (_, i) => i % 2 == 1).Any(static weight => weight > 0));
    }
}

/// <inheritdoc/>
public sealed class RefersAttribute<T>() : RefersAttribute(TableClasses.TableOf<T>()) where T : TableRow;
