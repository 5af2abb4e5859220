namespace Dravo.Tests.Support;

/// <summary>A row that no table has, for a test that puts it into one.</summary>
public static class MadeRow
{
    public static T Of<T>(string id, params object?[] columns) where T : TableRow
    {
        JsonTree read = JsonTree.Create(id, JsonTree.Create(["id", id, .. columns]));
        return new GameTables(name => TableClasses.Apply(name, read)).Need<T>(id);
    }
}
