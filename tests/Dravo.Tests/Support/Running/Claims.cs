namespace Dravo.Tests.Support;

/// <summary>
/// Which process runs which class: a file for each in a folder that ./test names. ".runs" beside it becomes ".done" in the end,
/// with how many tests passed and failed. At which place a class runs hangs on its name alone, so that each run is like the last one.
/// </summary>
internal static class Claims
{
    private static readonly string? s_folder = Environment.GetEnvironmentVariable("DRAVO_TEST_CLAIMS");

    /// <summary>Where this process is: "2 of 6".</summary>
    private static readonly int[] s_place = [.. (Environment.GetEnvironmentVariable("DRAVO_TEST_PLACE") ?? "0 of 1").Split(" of ").Select(int.Parse)];

    /// <summary>Without a folder this process runs everything.</summary>
    public static bool Take(string name)
    {
        if (PlaceOf(name, s_place[1]) != s_place[0]) return false;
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

    /// <summary>A string's own hash code differs from run to run.</summary>
    private static int PlaceOf(string name, int places) => (int)(name.Aggregate(2166136261, static (hash, letter) => (hash ^ letter) * 16777619) % (uint)places);
}
