using System.Reflection;

namespace Dravo.Rules;

/// <summary>A column as the class of its table tells it.</summary>
internal sealed record TableColumn(string Name, PropertyInfo Property)
{
    private const byte LoadString = 0x72, StringToken = 0x70;

    public RefersAttribute? Refers { get; } = Property.GetCustomAttribute<RefersAttribute>();
    public bool IsNumber => Property.PropertyType == typeof(int) || Property.PropertyType == typeof(float);

    public static Dictionary<string, TableColumn> Of(Type row) => row
        .GetProperties(BindingFlags.Public | BindingFlags.Instance)
        .Where(property => property.DeclaringType!.IsSubclassOf(typeof(TableRow)))
        .Select(property => new TableColumn(NameIn(property)!, property))
        .ToDictionary(column => column.Name);

    /// <summary>The rows that a table has; itself when it is one.</summary>
    public static IEnumerable<JsonTree> RowsOf(JsonTree table) => table is TableRow.Kept ? [table] : table.Values.OfType<JsonTree>();

    /// <summary>The ids of the other table that a row has here.</summary>
    public IEnumerable<string> NamedBy(JsonTree row)
    {
        if (Property.PropertyType == typeof(string)) return [row.GetString(Name)];
        if (Property.PropertyType == typeof(JsonTree)) return row.GetSubJsonTree(Name)?.Keys ?? [];
        return row.GetStringList(Name).Where((_, i) => i % Refers!.Every == 0);
    }

    /// <summary>The name in quotes within <c>Tree.GetInt("need_money")</c>, so that nobody has to write it a second time.</summary>
    public static string? NameIn(PropertyInfo property)
    {
        byte[] code = property.GetMethod!.GetMethodBody()!.GetILAsByteArray()!;
        int at = Enumerable.Range(0, Math.Max(0, code.Length - 4)).FirstOrDefault(i => code[i] == LoadString && code[i + 4] == StringToken, -1);
        return at < 0 ? null : property.Module.ResolveString(BitConverter.ToInt32(code, at + 1));
    }
}
