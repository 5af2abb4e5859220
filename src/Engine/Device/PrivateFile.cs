namespace Dravo.Engine;

/// <summary>Files that only the user who runs the program can read, and that are either the old or the new one, never half.</summary>
internal static class PrivateFile
{
    private const int ReadTries = 40;
    private const int WriteTries = 8;
    private const int Pause = 25;

    /// <summary>None where there is no such file. One that stays closed throws: its owner must not write over it.</summary>
    public static byte[]? Read(string path) => Patiently(ReadTries, () => File.Exists(path) ? File.ReadAllBytes(path) : null);

    public static void Write(string path, byte[] bytes) => Patiently(WriteTries, () =>
    {
        Replace(path, bytes);
        return true;
    });

    /// <summary>Virus scanners and backups close a file for a moment, most of all one that was just written.</summary>
    private static T Patiently<T>(int tries, Func<T> work)
    {
        while (true)
        {
            try
            {
                return work();
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException && --tries > 0)
            {
#pragma warning disable RS0030 // A late picture costs less than a forgotten player.
                Thread.Sleep(Pause);
#pragma warning restore RS0030
            }
        }
    }

    private static void Replace(string path, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string draft = path + ".new";
        File.Delete(draft);
        FileStreamOptions options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (FileStream stream = new FileStream(draft, options))
        {
            stream.Write(bytes);
            stream.Flush(flushToDisk: true);
        }
        File.Move(draft, path, overwrite: true);
    }
}
