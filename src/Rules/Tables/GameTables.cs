using System.Globalization;

namespace Dravo.Rules;

/// <summary>
/// Read access to the configuration tables, wherever they come from: the client's packs or the server's folder. All
/// formulas take it, so that both sides reckon with the same rows. Rows are frozen.
/// </summary>
public sealed class GameTables(Func<string, JsonTree?> source)
{
    /// <summary>A whole table; an empty one when there is none of that name.</summary>
    public JsonTree Table(string name) => source(name) ?? JsonTree.Empty;

    public IEnumerable<JsonTree> Rows(string table)
    {
        foreach ((_, object? value) in Table(table))
            if (value is JsonTree row) yield return row;
    }

    public JsonTree? Row(string table, string id) => source(table)?.GetSubJsonTree(id);

    public JsonTree? Row(string table, int id) => Row(table, id.ToString(CultureInfo.InvariantCulture));

    /// <summary>For rows that the rules can't do without.</summary>
    public JsonTree Need(string table, string id) => Row(table, id) ?? throw new KeyNotFoundException($"table {table} has no row {id}");

    /// <summary>A number out of the table of single values.</summary>
    public int Misc(string name, int otherwise = 0) => Table("misc").GetInt(name, otherwise);
}
