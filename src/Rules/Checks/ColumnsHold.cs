using System.Globalization;

namespace Dravo.Rules;

/// <summary>Every row has only columns that the class of its table knows, and in them what the class says.</summary>
[DataCheck]
internal sealed class ColumnsHold : IDataCheck
{
    private const string Id = "id";

    public void Run(GameData data, Report report)
    {
        HashSet<string> texts = [.. GameTexts.ReadEnglishOfTables(data.Folder).Keys];
        foreach (string table in data.TableNames)
        {
            Type? type = TableClasses.Of(table);
            Dictionary<string, TableColumn> columns = type is null ? [] : TableColumn.Of(type);
            foreach (JsonTree row in TableColumn.RowsOf(data.Tables.Table(table)))
            {
                string id = (row as TableRow.Kept)?.Row.Id ?? "";
                if (type is null) report.Error($"tables/{table}: has no class in src/Rules/Tables/Rows");
                else foreach ((string name, object? value) in row)
                {
                    foreach (string key in TextsIn(value))
                        if (!texts.Contains(key)) report.Error(table, id, $"no English text for {key}");
                    if (columns.TryGetValue(name, out TableColumn? column)) Check(data, report, table, id, row, column, value);
                    else if (name != Id) report.Error(table, id, $"has a column {name}, which {type.Name} lacks");
                    else if (row.GetString(Id) != id) report.Error(table, id, "has another id than its name");
                }
            }
        }
    }

    private static void Check(GameData data, Report report, string table, string id, JsonTree row, TableColumn column, object? value)
    {
        if (column.IsNumber && !IsNumber(value)) report.Error(table, id, $"{column.Name} is {value}, no number");
        if (column.Refers is not { } refers) return;
        JsonTree rows = data.Tables.Table(refers.Table);
        foreach (string named in column.NamedBy(row))
            if (named.Length > 0 && !rows.ContainsKey(named)) report.Error(table, id, $"{column.Name} names {named}, which table {refers.Table} lacks");
    }

    /// <summary>Whatever begins with "s_" is the key of a text, wherever it stands.</summary>
    private static IEnumerable<string> TextsIn(object? value) => value switch
    {
        string text => text.StartsWith("s_", StringComparison.Ordinal) ? [text] : [],
        JsonTree tree => tree.Values.SelectMany(TextsIn),
        IEnumerable<string> list => list.SelectMany(TextsIn),
        _ => [],
    };

    /// <summary>A number may be written as a text, an empty one for none.</summary>
    private static bool IsNumber(object? value) => ObjectEx.IsNumber(value) || (value is string text && (text.Length == 0 || double.TryParse(text, CultureInfo.InvariantCulture, out _)));
}
