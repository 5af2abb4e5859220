/*
 * Starts one game server from command-line options and keeps the process alive until that server
 * ends. The arguments become a ServerOptions record first, beginning with defaults that each
 * option pair replaces; only then is the server started and its address printed. The exit code
 * tells how it went: 0 after a normal end, 1 when the start is refused with CannotStart, 2 for
 * arguments that can't be read.
 */
namespace Dravo.Server;

/// <summary>The server as a program of its own: "dotnet run --project src/Server -- --port 41730 --data folder".</summary>
internal static class Program
{
    private static async Task<int> Main(string[] arguments)
    {
        if (!TryRead(arguments, out ServerOptions? options))
        {
            Console.Error.WriteLine("usage: Dravo.Server [--port N] [--data FOLDER] [--content FOLDER] [--testers NAME,NAME|*] [--neighbours N] [--settings FILE]");
            return 2;
        }
        try
        {
            using GameServer server = GameServer.Start(options);
            Console.WriteLine($"Dravo server at {server.Url}, records in {options.DataFolder}");
            if (server.News.Length > 0) Console.WriteLine(server.News);
            await server.WaitForEnd();
            return 0;
        }
        catch (CannotStart refused)
        {
            Console.Error.WriteLine(refused.Message);
            return 1;
        }
    }

    private static bool TryRead(string[] arguments, out ServerOptions options)
    {
        // Each pair replaces one value of these defaults, so the later of two equal options wins,
        // and an empty command line is valid.
        options = new ServerOptions { Port = 41730, DataFolder = DefaultDataFolder };
        for (var i = 0; i + 1 < arguments.Length; i += 2)
        {
            var value = arguments[i + 1];
            switch (arguments[i])
            {
                case "--port" when int.TryParse(value, out var port): options = options with { Port = port }; break;
                case "--data": options = options with { DataFolder = Path.GetFullPath(value) }; break;
                case "--content": options = options with { ContentFolder = value }; break;
                case "--testers": options = options with { Testers = value.Split(',') }; break;
                case "--neighbours" when int.TryParse(value, out var neighbours): options = options with { Neighbours = neighbours }; break;
                // A missing file gives null, so the pattern doesn't match and the pair ends in
                // default, as does a port that is no number.
                case "--settings" when ReadSettings(value) is { } settings: options = options with { Configuration = settings }; break;
                default: return false;
            }
        }
        // The loop never sees a last argument without a partner: of "--port 5000 --data" it takes
        // the port, and the count of 3 makes this false.
        return arguments.Length % 2 == 0;
    }

    private static JsonTree? ReadSettings(string file) => File.Exists(file) ? JsonTree.Parse(File.ReadAllText(file)) : null;

    private static string DefaultDataFolder => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "dravo", "server");
}
