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

    // Everybody reads a column by its property, so that a misspelt one fails the build.
    private const string ByProperty = "Read a column by its property: row.Level. For a name that is put together ask row.Tree.";

    [Obsolete(ByProperty, true)] public new int GetInt(string path, int def = 0) => Tree.GetInt(path, def);
    [Obsolete(ByProperty, true)] public new float GetFloat(string path, float def = 0) => Tree.GetFloat(path, def);
    [Obsolete(ByProperty, true)] public new bool GetBool(string path, bool def = false) => Tree.GetBool(path, def);
    [Obsolete(ByProperty, true)] public new string GetString(string path, string def = "") => Tree.GetString(path, def);
    [Obsolete(ByProperty, true)] public new List<string> GetStringList(string path) => Tree.GetStringList(path);
    [Obsolete(ByProperty, true)] public new List<int> GetIntList(string path, bool keep = false) => Tree.GetIntList(path, keep);
    [Obsolete(ByProperty, true)] public new JsonTree? GetSubJsonTree(string path, JsonTree? def = null) => Tree.GetSubJsonTree(path, def);
    [Obsolete(ByProperty, true)] public new bool HaveProperty(string path) => Tree.HaveProperty(path);
}
