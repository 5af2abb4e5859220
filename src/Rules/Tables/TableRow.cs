namespace Dravo.Rules;

/// <summary>
/// A row of a table. Each table has a class in Rows/, which tells its columns: their names in code and content, what they
/// hold, and to which table they refer.
/// </summary>
public abstract class TableRow : JsonTree
{
    /// <summary>The name under which the row stands in its table.</summary>
    public string Id { get; private set; } = "";

    /// <summary>The row as a document, for names that are put together: <c>row.Tree.GetInt($"price_{size}")</c>.</summary>
    public JsonTree Tree => this;

    internal void BecomeRow(string id, JsonTree read)
    {
        TakeOver(read);
        Id = id;
        frozen = true;
    }
}
