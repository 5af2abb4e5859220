using Dravo.Client;
using Dravo.Engine;

namespace Dravo.Desktop;

/// <summary>This program without a window: it fights battles for the server of another one, until that one ends.</summary>
public static class FightProgram
{
    internal const string Word = "fights";

    private static readonly string s_name = typeof(FightProgram).Assembly.GetName().Name!;

    /// <summary>How a server starts it. A program started by "dotnet" must be started by it again: it may lie where no other finds it.</summary>
    public static IReadOnlyList<string> CommandLine =>
        Environment.ProcessPath is { } path && Path.GetFileNameWithoutExtension(path) == "dotnet"
            ? [path, Path.Combine(AppContext.BaseDirectory, $"{s_name}.dll"), Word]
            : [Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? $"{s_name}.exe" : s_name), Word];

    internal static void Run()
    {
        using StreamWriter results = new StreamWriter(Console.OpenStandardOutput());
        Console.SetOut(Console.Error); // only results go out there
        Log.Written += static (text, _, level) =>
        {
            if (level is LogLevel.Error or LogLevel.Exception) Console.Error.WriteLine($"fights: {text}");
        };
        FightWorker.Run(Console.In, results);
    }
}
