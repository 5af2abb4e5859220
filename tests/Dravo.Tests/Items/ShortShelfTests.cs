/*
 * Starts a server whose content names just six items for the spare shelf, and checks that a player
 * who enters the world is offered six packages, so a short list is offered as it is.
 */
using Dravo.Server;

namespace Dravo.Tests.Items;

/// <summary>A keeper has left fewer things for the Spare Shelf than it has places.</summary>
public sealed class ShortShelfTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Whoever_comes_finds_what_there_is()
    {
        string content = OtherContent.WithRow(_folder, "item_group", "spare_shelf", shelf => shelf["items"] = shelf.GetStringList("items").Take(3 * 2).ToList());
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 0, ContentFolder = content });
        using ServerClient client = await ServerClient.InWorld(server);
        // Six is the 3 * 2 entries that Take left in the row.
        Assert.Equal(6, client.Record.GetSubJsonTree("res_exchange.package")!.Count);
    }
}
