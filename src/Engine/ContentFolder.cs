namespace Dravo.Engine;

/// <summary>Where the data files are: the folder named by DRAVO_CONTENT, else beside the program, else in the sources above it.</summary>
public static class ContentFolder
{
    public static string Path { get; } = Find();

    /// <summary>The full path of a file or folder in it.</summary>
    public static string At(params ReadOnlySpan<string> parts) => System.IO.Path.Combine([Path, .. parts]);

    private static string Find()
    {
        if (Environment.GetEnvironmentVariable("DRAVO_CONTENT") is { Length: > 0 } named) return named;
        for (string? at = AppContext.BaseDirectory; at is not null; at = System.IO.Path.GetDirectoryName(at))
        {
            string folder = System.IO.Path.Combine(at, "content");
            if (Directory.Exists(folder)) return folder;
        }
        throw new DirectoryNotFoundException("no content folder beside the program or above it; set DRAVO_CONTENT");
    }
}
