/*
 * Runs a game server on its own until the process is asked to end by SIGTERM, SIGINT or SIGQUIT.
 * Run is the entry for a host that brings its own fight program, while Main passes none. Both go
 * through TryRead, which lays the arguments over the usual options, and the server starts only if
 * all of them were understood. The result is the exit code: 0 after a requested end, 1 for a
 * refused start or bad game data, 2 for unreadable arguments.
 */
using System.Runtime.InteropServices;

namespace Dravo.Server;

/// <summary>
/// The server alone: "./play server --port 41730 --data FOLDER", or without the game "dotnet run --project src/Server -- --fights COMMAND …".
/// </summary>
public static class ServerProgram
{
    /// <summary>The packed game goes without it.</summary>
    private const string Manual = "src/Server/KEEPING.md";

    private static Task<int> Main(string[] arguments) => Run(arguments, fights: null);

    /// <param name="fights">The command line of the program that fights its battles, unless the arguments name another one.</param>
    public static async Task<int> Run(string[] arguments, IReadOnlyList<string>? fights)
    {
        using EndRequest end = new EndRequest(PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGQUIT);
        // The server is disposed on leaving this block and the signal handling only after it, so
        // that still stands while the server shuts down. Options are read inside too, so a
        // GameDataException from there also ends with 1.
        try
        {
            if (!TryRead(arguments, new ServerOptions { Port = 41730, DataFolder = DefaultDataFolder, FightProgram = fights, FightsGiveWay = true, ServesTexts = true }, out ServerOptions options))
            {
                Console.Error.WriteLine("usage: [--port N] [--data FOLDER] [--content FOLDER] [--testers NAME,NAME|*] [--neighbours N] [--settings FILE] [--fights COMMAND]");
                return 2;
            }
            using GameServer server = GameServer.Start(options);
            Console.WriteLine($"Dravo server at {server.Url}, records in {options.DataFolder}");
            // The manual's path is relative, so it is found only when the working directory is the
            // root of the sources.
            Console.WriteLine($"Only this machine reaches it{(File.Exists(Manual) ? $". {Manual} tells how others get in, and whatever else a keeper wants to do" : "; a proxy on it lets others in")}.");
            if (options.FightProgram is null) Console.WriteLine("No program fights its battles, so what players say of theirs is only checked for being possible. \"./play server\" has one.");
            if (server.News.Length > 0) Console.WriteLine(server.News);
            await end.Made;
            return 0;
        }
        catch (Exception refused) when (refused is CannotStart or GameDataException)
        {
            Console.Error.WriteLine(refused.Message);
            return 1;
        }
    }

    /// <summary>
    /// On false, options holds what was read before the pair that failed, so it's only to be used
    /// on true.
    /// </summary>
    private static bool TryRead(string[] arguments, ServerOptions usual, out ServerOptions options)
    {
        options = usual;
        for (int i = 0; i + 1 < arguments.Length; i += 2)
        {
            string value = arguments[i + 1];
            switch (arguments[i])
            {
                case "--port" when int.TryParse(value, out int port): options = options with { Port = port }; break;
                case "--data": options = options with { DataFolder = Path.GetFullPath(value) }; break;
                case "--content": options = options with { ContentFolder = value }; break;
                // Blanks and empty names are dropped: "Anna, ,Ben" gives Anna and Ben.
                case "--testers": options = options with { Testers = value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries) }; break;
                case "--neighbours" when int.TryParse(value, out int neighbours): options = options with { Neighbours = neighbours }; break;
                case "--settings": options = options with { Configuration = WrittenFile.Read(value, value), SettingsFile = value }; break;
                // Replaces the host's program. The value is cut at each blank, so no single part
                // can contain one, even in quotes.
                case "--fights": options = options with { FightProgram = value.Split(' ', StringSplitOptions.RemoveEmptyEntries) }; break;
                default: return false;
            }
        }
        // An odd count means an option without its value, which the loop has passed over.
        return arguments.Length % 2 == 0;
    }

    /// <summary>
    /// DoNotVerify gives the path even where the folder doesn't exist, and nothing is created here.
    /// </summary>
    private static string DefaultDataFolder => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "dravo", "server");
}
