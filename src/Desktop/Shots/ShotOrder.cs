namespace Dravo.Desktop.Shots;

/// <summary>What the command line asks for: <c>[NAME …] DIR [--size 1920x1080]</c>.</summary>
public sealed record ShotOrder(IReadOnlyList<string> Names, string Folder, int Width, int Height)
{
    public const string Usage = "./shots [NAME ...] DIR [--size 1920x1080]   saves pictures of screens and sheets; without names all of them";

    /// <returns>Null if the words make no order.</returns>
    public static ShotOrder? Read(IEnumerable<string> words)
    {
        List<string> rest = [.. words];
        (int width, int height) = (1280, 800);
        int size = rest.IndexOf("--size");
        if (size >= 0)
        {
            string[] sides = size + 1 < rest.Count ? rest[size + 1].Split('x') : [];
            if (sides.Length != 2 || !int.TryParse(sides[0], out width) || !int.TryParse(sides[1], out height))
            {
                return null;
            }
            rest.RemoveRange(size, 2);
        }
        return rest.Count == 0 ? null : new ShotOrder(rest[..^1], rest[^1], width, height);
    }
}
