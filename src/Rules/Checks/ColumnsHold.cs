namespace Dravo.Rules;

/// <summary>Every row has only columns that the class of its table knows, and in them what the class says.</summary>
[DataCheck]
public sealed class ColumnsHold : IDataCheck
{
    private const string Id = "id";

    public void Run(GameData data, Report report)
    {
        foreach (string table in data.TableNames)
        {
            List<JsonTree> rows = [.. TableColumn.RowsOf(data.Tables.Table(table))];
            if (rows.Count == 0) continue;
            if (TableClasses.Of(table) is not { } type)
            {
                report.Error($"tables/{table}: has no class in src/Rules/Tables/Rows");
                continue;
            }
            Dictionary<string, TableColumn> columns = TableColumn.Of(type);
            foreach (TableRow row in rows.Select(static row => ((TableRow.Kept)row).Row))
                // Where a table is one row, its columns are what files have.
                foreach ((string column, string fault) in TextsMissing(data, row).Concat(FaultsOf(data, row, columns))) report.Error(table, row.Id == table ? column : row.Id, fault);
        }
    }

    /// <summary>Looks through what isn't in a table, such as a gift within a row.</summary>
    /// <param name="others">Columns of somebody else.</param>
    public static IEnumerable<(string Column, string Fault)> FaultsOf<T>(GameData data, JsonTree row, IReadOnlySet<string>? others = null) where T : TableRow, new() =>
        FaultsOf(data, row.As<T>(), TableColumn.Of(typeof(T)), others);

    private static IEnumerable<(string Column, string Fault)> FaultsOf(GameData data, TableRow row, Dictionary<string, TableColumn> columns, IReadOnlySet<string>? others = null)
    {
        foreach (string name in row.Tree.Keys)
        {
            if (!columns.ContainsKey(name) && name != Id && others?.Contains(name) != true) yield return (name, $"has a column {name}, which {row.GetType().Name} lacks");
            else if (name == Id && row.Tree.GetString(Id) != row.Id) yield return (name, "has another id than its name");
        }
        foreach (TableColumn column in columns.Values)
        {
            if (row.Tree.TryGetValue(column.Name, out object? value) && column.MissedIn(value) is { } missed) yield return (column.Name, $"{column.Name} is {JsonText.SerializeObject(value)}, no {missed}");
            else foreach (string fault in column.Rules.SelectMany(rule => rule.FaultsOf(data, row, column))) yield return (column.Name, $"{column.Name} {fault}");
        }
    }

    private static IEnumerable<(string Column, string Fault)> TextsMissing(GameData data, TableRow row) =>
        from column in row.Tree
        from key in TextsIn(column.Value)
        where !data.Texts.Contains(key)
        select (column.Key, $"no English text for {key}");

    /// <summary>Whatever begins with "s_" is the key of a text, wherever it stands.</summary>
    private static IEnumerable<string> TextsIn(object? value) => value switch
    {
        string text => text.StartsWith("s_", StringComparison.Ordinal) ? [text] : [],
        JsonTree tree => tree.Values.SelectMany(TextsIn),
        IEnumerable<string> list => list.SelectMany(TextsIn),
        _ => [],
    };
}
