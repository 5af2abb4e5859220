using Dravo.Server;

namespace Dravo.Tests.Items;

/// <summary>A keeper has left fewer things for the Spare Shelf than it has places.</summary>
public sealed class ShortShelfTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData(2, 6)]
    [InlineData(0, 0)]
    public async Task Whoever_comes_finds_what_there_is(int things, int offers)
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 0, ContentFolder = ContentWith(things) });
        using ServerClient client = await ServerClient.InWorld(server);
        Assert.Equal(offers, client.Record.GetSubJsonTree("res_exchange.package")?.Count ?? 0);
    }

    private string ContentWith(int things)
    {
        string here = ContentFolder.At(), tables = Path.Combine(_folder, "tables"), group = Path.Combine(tables, "item_group");
        Directory.CreateDirectory(group);
        foreach (string part in Directory.GetDirectories(here).Where(static part => !part.EndsWith("tables", StringComparison.Ordinal))) Link(part, _folder);
        foreach (string table in Directory.GetDirectories(Path.Combine(here, "tables")).Where(static table => !table.EndsWith("item_group", StringComparison.Ordinal))) Link(table, tables);
        foreach (string file in Directory.GetFiles(Path.Combine(here, "tables", "item_group")))
        {
            JsonTree rows = JsonTree.Parse(File.ReadAllText(file))!;
            if (rows.GetSubJsonTree("spare_shelf") is { } shelf) shelf["items"] = shelf.GetStringList("items").Take(3 * things).ToList();
            File.WriteAllText(Path.Combine(group, Path.GetFileName(file)), rows.ToString());
        }
        return _folder;
    }

    private static void Link(string folder, string to) => Directory.CreateSymbolicLink(Path.Combine(to, Path.GetFileName(folder)), folder);
}
