using System.Globalization;

namespace Dravo.Rules;

/// <summary>
/// Read access to the configuration tables, wherever they come from: the client's packs or the server's folder. All
/// formulas take it, so that both sides reckon with the same rows. Rows are frozen.
/// </summary>
public sealed class GameTables(Func<string, JsonTree?> source)
{
    /// <summary>The single values of the rules: <c>tables.Misc.HeroMaxStar</c>.</summary>
    public MiscValues Misc => OneRow<MiscValues>();

    public FormulaValues Formula => OneRow<FormulaValues>();

    /// <summary>A row by its class: <c>tables.Row&lt;ItemRow&gt;(id)?.Quality</c>.</summary>
    public T? Row<T>(string id) where T : TableRow => RowIn<T>(source(TableClasses.TableOf<T>())?.GetSubJsonTree(id));

    public T? Row<T>(int id) where T : TableRow => Row<T>(id.ToString(CultureInfo.InvariantCulture));

    /// <summary>For rows that the rules can't do without.</summary>
    public T Need<T>(string id) where T : TableRow => Need<T>(TableClasses.TableOf<T>(), id);

    public IEnumerable<T> Rows<T>() where T : TableRow => Rows(TableClasses.TableOf<T>()).Select(RowIn<T>).OfType<T>();

    /// <summary>A whole table, to count or name its rows.</summary>
    public JsonTree Table<T>() where T : TableRow => Table(TableClasses.TableOf<T>());

    // For whoever has the name of the table from elsewhere, such as that of a building.

    /// <summary>A whole table; an empty one when there is none of that name.</summary>
    public JsonTree Table(string name) => source(name) ?? JsonTree.Empty;

    public IEnumerable<JsonTree> Rows(string table)
    {
        foreach ((_, object? value) in Table(table))
            if (value is JsonTree row) yield return row;
    }

    public JsonTree? Row(string table, string id) => source(table)?.GetSubJsonTree(id);

    public JsonTree? Row(string table, int id) => Row(table, id.ToString(CultureInfo.InvariantCulture));

    public T? Row<T>(string table, string id) where T : TableRow => RowIn<T>(Row(table, id));

    public T? Row<T>(string table, int id) where T : TableRow => RowIn<T>(Row(table, id));

    public T Need<T>(string table, string id) where T : TableRow => Row<T>(table, id) ?? throw new KeyNotFoundException($"table {table} has no row {id}");

    private T OneRow<T>() where T : TableRow, new() => RowIn<T>(source(TableClasses.TableOf<T>())) ?? new T();

    private static T? RowIn<T>(JsonTree? tree) where T : TableRow => (tree as TableRow.Kept)?.Row as T;
}
