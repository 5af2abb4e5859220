namespace Dravo.Tests.Support;

/// <summary>
/// Which process runs which class: a file for each in a folder that ./test names. ".runs" beside it becomes ".done" in the end,
/// with how many tests passed and failed.
/// </summary>
internal static class Claims
{
    private static readonly string? s_folder = Environment.GetEnvironmentVariable("DRAVO_TEST_CLAIMS");

    /// <summary>Without a folder this process runs everything.</summary>
    public static bool Take(string name)
    {
        if (string.IsNullOrEmpty(s_folder)) return true;
        try
        {
            using FileStream claim = new FileStream(Path.Combine(s_folder, name), FileMode.CreateNew);
            File.Create(Path.Combine(s_folder, name + ".runs")).Dispose();
            return true;
        }
        catch (IOException)
        {
            return false; // somebody else was first
        }
    }

    public static void Finish(string name, int passed, int failed)
    {
        if (string.IsNullOrEmpty(s_folder)) return;
        string running = Path.Combine(s_folder, name + ".runs");
        File.WriteAllText(running, $"{passed} {failed}\n");
        File.Move(running, Path.Combine(s_folder, name + ".done"));
    }
}
