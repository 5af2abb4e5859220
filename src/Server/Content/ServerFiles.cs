using Dravo.Server.Accounts;

namespace Dravo.Server.Content;

/// <summary>What lies in content/server, as it is written there.</summary>
internal sealed class ServerFiles
{
    private readonly string _folder;

    /// <param name="content">The content folder.</param>
    public ServerFiles(string content)
    {
        _folder = FolderIn(content);
        Settings = Read("server.json");
        RedeemCodes = Read("redeem.json");
        RoleNames = Read("role_names.json");
        Village = Read("village.json");
        Road = Read("road.json");
        Features = Directory.GetFiles(Path.Combine(_folder, "features"), "*.json").Order(StringComparer.Ordinal)
            .Select(static file => $"features/{Path.GetFileName(file)}").ToDictionary(static name => name, Read);
    }

    public JsonTree Settings { get; }

    /// <summary>Gifts by code.</summary>
    public JsonTree RedeemCodes { get; }

    /// <summary>Parts of players' names by language.</summary>
    public JsonTree RoleNames { get; }

    public JsonTree Village { get; }
    public JsonTree Road { get; }

    /// <summary>What features lay down for themselves, by file.</summary>
    public IReadOnlyDictionary<string, JsonTree> Features { get; }

    /// <summary>Another one for other files.</summary>
    public string Mark => Secrets.Digest($"{Settings}{RedeemCodes}{RoleNames}{Village}{Road}{string.Concat(Features.Values)}");

    public static string FolderIn(string content) => Path.Combine(content, "server");

    private JsonTree Read(string name) => WrittenFile.Read(Path.Combine(_folder, name), $"server/{name}").FreezeAll();
}
