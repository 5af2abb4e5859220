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
[AttributeUsage(AttributeTargets.Property)]
public abstract class RefersAttribute(string table) : Attribute
{
    public string Table => table;

    /// <summary>In a list: 2 for "id, count, id, count", 3 for "id, count, weight".</summary>
    public int Every { get; init; } = 1;

    /// <summary>Players give these things away, or use them up; all others are given to them.</summary>
    public bool IsPrice { get; init; }
}

/// <inheritdoc/>
public sealed class RefersAttribute<T>() : RefersAttribute(TableClasses.TableOf<T>()) where T : TableRow;
