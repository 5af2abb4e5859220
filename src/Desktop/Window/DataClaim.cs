namespace Dravo.Desktop.Window;

/// <summary>Keeps a data folder to one running game: two would write over each other's settings, passwords and records.</summary>
public static class DataClaim
{
    /// <returns>What holds the folder until it is disposed of or the program dies; null if another game has it.</returns>
    public static FileStream? Take(string folder)
    {
        Directory.CreateDirectory(folder);
        try
        {
            return new FileStream(Path.Combine(folder, "in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            return null;
        }
    }
}
