using System.Collections;
using System.Globalization;

namespace Dravo.Rules;

/// <summary>
/// On a column without whose value the game can't go on. No server opens with a row that breaks it, so put it only where players would lose
/// something or stand still.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public abstract class ColumnRuleAttribute : Attribute
{
    /// <summary>What is wrong with the column in a row, to be read after its name.</summary>
    internal abstract IEnumerable<string> FaultsOf(GameData data, TableRow row, TableColumn column);
}

/// <summary>Something has to stand there: a text, a list with members, a number that isn't 0.</summary>
public sealed class NeededAttribute : ColumnRuleAttribute
{
    /// <summary>How many members a list has, such as 2 for "from, to", or letters a text; any number unless it is told.</summary>
    public int Members { get; init; }

    internal override IEnumerable<string> FaultsOf(GameData data, TableRow row, TableColumn column) => column.ValueIn(row) switch
    {
        ICollection list when Members > 0 => list.Count == Members ? [] : [$"has {list.Count} members, and must have {Members}"],
        string text when Members > 0 => text.Length == Members ? [] : [$"has {text.Length} letters, and must have {Members}"],
        string { Length: > 0 } or ICollection { Count: > 0 } or JsonTree { Count: > 0 } => [],
        int and not 0 or float and not 0 => [],
        DateTime time when time > DateTime.MinValue => [],
        bool when row.Tree.ContainsKey(column.Name) => [],
        _ => ["must be there and not 0"],
    };
}

/// <summary>The number, or each one that a list or a tree holds, lies between two others.</summary>
public class WithinAttribute(double least, double most = double.PositiveInfinity) : ColumnRuleAttribute
{
    internal override IEnumerable<string> FaultsOf(GameData data, TableRow row, TableColumn column)
    {
        IEnumerable numbers = column.ValueIn(row) switch { null => Array.Empty<int>(), JsonTree tree => tree.Values, IEnumerable list => list, var number => new[] { number } };
        foreach (object? one in numbers)
            if (!TableColumn.IsNumber(one) || Convert.ToDouble(one, CultureInfo.InvariantCulture) is var number && !(number >= least && number <= most))
                yield return string.Create(CultureInfo.InvariantCulture, $"is {one}, and must be {least} {(double.IsInfinity(most) ? "at least" : $"to {most}")}");
    }
}

/// <summary>Players pay so much. It may be nothing.</summary>
public sealed class PriceAttribute() : WithinAttribute(0);

/// <summary>The list says something about each member of another one of its row, place by place. It may say more.</summary>
/// <param name="other">The property of the other column.</param>
public sealed class AsLongAsAttribute(string other) : ColumnRuleAttribute
{
    internal override IEnumerable<string> FaultsOf(GameData data, TableRow row, TableColumn column)
    {
        TableColumn twin = new TableColumn(row.GetType().GetProperty(other)!);
        int here = ((ICollection)column.ValueIn(row)!).Count, there = ((ICollection)twin.ValueIn(row)!).Count;
        if (here < there) yield return $"has {here} members, and {twin.Name} {there}";
    }
}

/// <summary>A tree with columns of its own stands there, such as a gift.</summary>
public sealed class HoldsAttribute<T> : ColumnRuleAttribute where T : TableRow, new()
{
    /// <summary>Each member is such a tree.</summary>
    public bool IsMany { get; init; }

    internal override IEnumerable<string> FaultsOf(GameData data, TableRow row, TableColumn column)
    {
        IEnumerable there = column.ValueIn(row) switch { JsonTree tree => IsMany ? tree.Values : new[] { tree }, List<JsonTree> list => list, _ => Array.Empty<object>() };
        foreach (object? one in there)
            foreach (string fault in one is JsonTree tree ? ColumnsHold.FaultsOf<T>(data, tree).Select(static found => found.Fault) : [$"{one} is no object"]) yield return $"- {fault}";
    }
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
        List<int> numbers = [.. list.Where((_, i) => i % Every != 0).Select(static text => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : -1)];
        if (list.Count % Every != 0 || !numbers.TrueForAll(static number => number >= 0)) return false;
        return numbers.Where((_, i) => i % (Every - 1) == 0).All(static count => count > 0) && (Every == 2 || list.Count == 0 || numbers.Where(static (_, i) => i % 2 == 1).Any(static weight => weight > 0));
    }
}

/// <inheritdoc/>
public sealed class RefersAttribute<T>() : RefersAttribute(TableClasses.TableOf<T>()) where T : TableRow;
