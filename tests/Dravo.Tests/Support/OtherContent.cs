namespace Dravo.Tests.Support;

/// <summary>The game's content as somebody who runs a server has changed it.</summary>
internal static class OtherContent
{
    /// <summary>Copies all of it into a folder, with one value renewed; returns the copy's path.</summary>
    public static string With(string folder, string file, string old, string renewed)
    {
        string here = ContentFolder.At(), there = Path.Combine(folder, "content");
        foreach (string known in Directory.EnumerateFiles(here, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(there, Path.GetRelativePath(here, known));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(known, copy);
        }
        string path = Path.Combine(there, file), text = File.ReadAllText(path);
        Assert.Contains(old, text);
        File.WriteAllText(path, text.Replace(old, renewed));
        return there;
    }
}
