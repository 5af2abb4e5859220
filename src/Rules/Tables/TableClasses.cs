using System.Reflection;

namespace Dravo.Rules;

/// <summary>On the class of a table's rows: the table's folder in content/tables.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class TableAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>The table has no rows: its members are single values.</summary>
    public bool IsOneRow { get; init; }
}

/// <summary>Which class the rows of a table have.</summary>
public static class TableClasses
{
    private static readonly Dictionary<string, (Type Class, bool IsOneRow)> s_classes = typeof(TableRow).Assembly.GetTypes()
        .Select(type => (Type: type, Table: type.GetCustomAttribute<TableAttribute>()))
        .Where(one => one.Table is not null)
        .ToDictionary(one => one.Table!.Name, one => (one.Type, one.Table!.IsOneRow));

    /// <summary>None for a table that nobody has described.</summary>
    public static Type? Of(string table) => s_classes.TryGetValue(table, out (Type Class, bool) known) ? known.Class : null;

    public static string TableOf<T>() where T : TableRow => NameOf<T>.Table;

    /// <summary>Gives a table that was just read its classes.</summary>
    public static JsonTree Apply(string table, JsonTree read)
    {
        if (!s_classes.TryGetValue(table, out (Type Class, bool IsOneRow) known)) return read;
        if (known.IsOneRow) return Make(known.Class, table, read);
        foreach ((string id, object? row) in read.ToArray())
            if (row is JsonTree tree) read.Store(id, JsonValue.OfReference(Make(known.Class, id, tree)));
        return read;
    }

    private static JsonTree Make(Type type, string id, JsonTree read) =>
        read as TableRow.Kept ?? new TableRow.Kept((TableRow)Activator.CreateInstance(type)!, id, read);

    private static class NameOf<T>
    {
        public static readonly string Table = typeof(T).GetCustomAttribute<TableAttribute>()!.Name;
    }
}
