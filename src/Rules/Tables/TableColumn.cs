using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Dravo.Rules;

/// <summary>A column as the class of its table tells it.</summary>
internal sealed record TableColumn(string Name, PropertyInfo Property)
{
    private const byte LoadString = 0x72, StringToken = 0x70;

    private static readonly ConcurrentDictionary<Type, Dictionary<string, TableColumn>> s_known = new();

    public TableColumn(PropertyInfo property) : this(NameIn(property)!, property) { }

    /// <summary>What its values have to be like.</summary>
    public IReadOnlyList<ColumnRuleAttribute> Rules { get; } = [.. Property.GetCustomAttributes<ColumnRuleAttribute>()];

    public RefersAttribute? Refers => Rules.OfType<RefersAttribute>().SingleOrDefault();

    public static Dictionary<string, TableColumn> Of(Type row) => s_known.GetOrAdd(row, static row => row
        .GetProperties(BindingFlags.Public | BindingFlags.Instance)
        .Where(property => property.DeclaringType!.IsSubclassOf(typeof(TableRow)))
        .Select(property => new TableColumn(property))
        .ToDictionary(column => column.Name));

    /// <summary>The rows that a table has; itself when it is one.</summary>
    public static IEnumerable<JsonTree> RowsOf(JsonTree table) => table is TableRow.Kept ? [table] : table.Values.OfType<JsonTree>();

    /// <summary>What the program reads there, also where nothing stands.</summary>
    public object? ValueIn(TypedTree row) => Property.GetValue(row);

    /// <summary>What the program looks for there and doesn't find in a value; null where it can read it. No text is no whole number, either.</summary>
    public string? MissedIn(object? value) => Type.GetTypeCode(Property.PropertyType) switch
    {
        TypeCode.Int32 => IsNumber(value) ? null : "number",
        TypeCode.Single => IsNumber(value) || value is "" ? null : "number",
        _ when Property.PropertyType == typeof(List<int>) || Property.PropertyType == typeof(List<float>) =>
            value is IEnumerable list and not (string or JsonTree) && list.Cast<object?>().All(IsNumber) ? null : "list of numbers",
        TypeCode.Boolean => value is bool ? null : "true or false",
        TypeCode.DateTime => value is string time && DateTime.TryParse(time, CultureInfo.InvariantCulture, out _) ? null : "time such as 2026-12-31T06:00:00Z",
        _ when Property.PropertyType == typeof(List<JsonTree>) => value is IEnumerable list and not (string or JsonTree) && list.Cast<object?>().All(static one => one is JsonTree) ? null : "list of objects",
        _ => Property.PropertyType != typeof(JsonTree) || value is JsonTree ? null : "object",
    };

    /// <summary>The ids of the other table that a row has here.</summary>
    public IEnumerable<string> NamedBy(JsonTree row)
    {
        if (Property.PropertyType == typeof(JsonTree)) return row.GetSubJsonTree(Name)?.Keys ?? [];
        return row.IsArray(Name) ? row.GetStringList(Name).Where((_, i) => i % Refers!.Every == 0) : [row.GetString(Name)];
    }

    /// <summary>The name in quotes within <c>Tree.GetInt("need_money")</c>, so that nobody has to write it a second time.</summary>
    public static string? NameIn(PropertyInfo property)
    {
        byte[] code = property.GetMethod!.GetMethodBody()!.GetILAsByteArray()!;
        int at = Enumerable.Range(0, Math.Max(0, code.Length - 4)).FirstOrDefault(i => code[i] == LoadString && code[i + 4] == StringToken, -1);
        return at < 0 ? null : property.Module.ResolveString(BitConverter.ToInt32(code, at + 1));
    }

    /// <summary>A number may be written as a text.</summary>
    public static bool IsNumber(object? value) => ObjectEx.IsNumber(value) || (value is string text && double.TryParse(text, CultureInfo.InvariantCulture, out _));
}
