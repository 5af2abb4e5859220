using System.Collections.Concurrent;
using Dravo.Rules;

namespace Dravo.Server.Content;

/// <summary>The content folder as the server uses it: tables for the rules, packs for the client, settings for both.</summary>
internal sealed class GameContent
{
    // Content doesn't change while the program runs, so all servers of a test run share what was read.
    private static readonly ConcurrentDictionary<string, GameContent> Known = new();

    private readonly Lazy<ClientPacks> _packs;

    private GameContent(string folder)
    {
        Folder = folder;
        Tables = new GameTables(Path.Combine(folder, "tables"));
        Settings = JsonTree.Parse(File.ReadAllText(Path.Combine(folder, "server", "server.json")))
            ?? throw new InvalidDataException("content/server/server.json is no JSON object");
        _packs = new Lazy<ClientPacks>(() => new ClientPacks(folder, Tables));
    }

    public string Folder { get; }
    public GameTables Tables { get; }

    /// <summary>The server configuration as far as it doesn't depend on the address, with the keys of the wire encoding.</summary>
    public JsonTree Settings { get; }

    /// <summary>What the client downloads; made on first use.</summary>
    public ClientPacks Packs => _packs.Value;

    public static GameContent At(string? folder) =>
        Known.GetOrAdd(Path.GetFullPath(folder ?? Find()), path => new GameContent(path));

    private static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var content = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(Path.Combine(content, "server"))) return content;
        }
        throw new DirectoryNotFoundException($"no folder 'content' at or above {AppContext.BaseDirectory}");
    }
}
