using Dravo.Server;

namespace Dravo.Desktop.Window;

/// <summary>Keeps a data folder to one running game: two would write over each other's settings, passwords and records.</summary>
public static class DataClaim
{
    private const int LockedOnLinux = 11;
    private const int LockedOnMac = 35;
    private const int LockedOnWindows = unchecked((int)0x80070020);

    /// <returns>What holds the folder until it is disposed of or the program dies; null if another game has it.</returns>
    /// <exception cref="UnauthorizedAccessException">Nothing can be written there. Linux lets a disk only be read after an error.</exception>
    public static FileStream? Take(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            return new FileStream(Path.Combine(folder, "in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException taken) when (taken.HResult is LockedOnLinux or LockedOnMac or LockedOnWindows)
        {
            return null;
        }
        catch (IOException closed) when (!CannotStart.IsDiskFull(closed))
        {
            throw new UnauthorizedAccessException(closed.Message, closed);
        }
    }
}
