/*
 * Buys the VIP packages of ranks 1 and 2 on a server whose VIP table names hero 101 where
 * package_hero_id was empty, and compares what each brings. OtherContent.With prepares the altered
 * content with a temporary folder that belongs to this instance, and Dispose deletes it after the
 * test. The player's rank and diamonds are set on the server first, since the purchases themselves
 * go through the client's ordinary request.
 */
using Dravo.Server;

namespace Dravo.Tests.Payments;

/// <summary>Whoever runs a server may put a hero into the parcels of the VIP ranks.</summary>
public sealed class VipPackageTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task A_hero_in_two_parcels_comes_once_and_brings_pieces_then()
    {
        using GameServer server = GameServer.Start(new ServerOptions
        {
            ContentFolder = OtherContent.With(_folder, "tables/vip/vip.json", "\"package_hero_id\": \"\"", "\"package_hero_id\": \"101\""),
            PasswordRounds = 10,
            Seed = 1,
            ZoneMinutes = 0,
            Neighbours = 0,
        });
        using ServerClient client = await ServerClient.InWorld(server);
        await server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", static call =>
        {
            call.Player.Set("vip_level", 2);
            call.Player.Set("diamond", 1000);
        });
        Assert.Equal(("hero", "101"), await Buy(1));
        // The order of the two purchases matters: hero 101 has come with the first package, so the
        // second gives the same id as hero_stone.
        Assert.Equal(("hero_stone", "101"), await Buy(2));

        async Task<(string Kind, string Id)> Buy(int level)
        {
            JsonTree hero = (await client.Do("vip/buyVipPackage", ("vip_level", level))).GetSubJsonTree("rewards.hero")!;
            return (hero.GetString("type"), hero.GetString("id"));
        }
    }
}
