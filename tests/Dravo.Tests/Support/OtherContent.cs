namespace Dravo.Tests.Support;

/// <summary>The game's content as somebody who runs a server has changed it.</summary>
internal static class OtherContent
{
    private static readonly GameData s_data = GameData.Load(ContentFolder.At());

    /// <summary>All of it with one value renewed, in a folder below the given one; returns its path.</summary>
    /// <param name="from">What has been changed before; null for the game's own.</param>
    public static string With(string folder, string file, string old, string renewed, string? from = null) => Change(folder, file, text =>
    {
        Assert.Contains(old, text);
        return text.Replace(old, renewed);
    }, from);

    /// <summary>All of it with a row changed.</summary>
    public static string WithRow(string folder, string table, string row, Action<JsonTree> change) =>
        WithRows(folder, table, row, rows => change(rows.GetSubJsonTree(row)!));

    /// <summary>All of it with a change in the file that has this row.</summary>
    public static string WithRows(string folder, string table, string row, Action<JsonTree> change) => Change(folder, s_data.FileOf(table, row), text =>
    {
        JsonTree rows = JsonTree.Parse(text)!;
        change(rows);
        return rows.ToString();
    });

    private static string Change(string folder, string file, Func<string, string> change, string? from = null)
    {
        string there = Path.Combine(folder, $"content-{Guid.NewGuid():N}"), here = from ?? ContentFolder.At(), to = there;
        Directory.CreateDirectory(to);
        foreach (string step in file.Split('/'))
        {
            foreach (string other in Directory.EnumerateFileSystemEntries(here).Where(other => Path.GetFileName(other) != step))
                Directory.CreateSymbolicLink(Path.Combine(to, Path.GetFileName(other)), other);
            (here, to) = (Path.Combine(here, step), Path.Combine(to, step));
            if (Directory.Exists(here)) Directory.CreateDirectory(to);
        }
        File.WriteAllText(to, change(File.ReadAllText(here)));
        return there;
    }
}
