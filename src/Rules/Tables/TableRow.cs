namespace Dravo.Rules;

/// <summary>
/// A row of a table, or a record that lies over one. Each table has a class in Rows/, which tells its columns: their names in
/// code and content, what they hold, and to which table they refer.
/// </summary>
public abstract class TableRow : TypedTree
{
    private string? _name;

    /// <summary>The name under which the row stands in its table.</summary>
    public string Id => _name ?? Tree.GetString("id");

    /// <summary>A row as its table keeps it: frozen, and with its class at hand.</summary>
    internal sealed class Kept : JsonTree
    {
        public Kept(TableRow row, string name, JsonTree read)
        {
            TakeOver(read);
            frozen = true;
            (Row, row._name, row.Tree) = (row, name, this);
        }

        public TableRow Row { get; }
    }
}
