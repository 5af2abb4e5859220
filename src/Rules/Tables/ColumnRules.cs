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
