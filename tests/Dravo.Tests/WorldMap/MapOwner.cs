/*
 * Makes ready players for the map tests and wraps the requests of a march: Enter gives a client,
 * March returns the uid of the march, and Win ends its battle with the report_uid from
 * attackStart.
 */
using Dravo.Server;

namespace Dravo.Tests.WorldMap;

/// <summary>Somebody of level 45 with all heroes, who fights as testers may: he says how it has ended.</summary>
internal static class MapOwner
{
    public static async Task<ServerClient> Enter(GameServer server, string name)
    {
        ServerClient client = await ServerClient.InWorld(server, name);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 45));
        await client.Do("test/execCmd", ("name", "activateAllHeros"));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "GD"), ("count", 500));
        await client.Do("castle/castleInit");
        return client;
    }

    /// <summary>
    /// Teams of one hero each, taken from the hero list in order: first 2 and count 2 give team 0
    /// the hero at index 2 and team 1 the one at index 3. The player needs at least first + count
    /// heroes, or the index fails.
    /// </summary>
    public static JsonTree Teams(ServerClient player, int first = 0, int count = 1)
    {
        JsonTree teams = new JsonTree();
        for (int team = 0; team < count; team++) teams[$"{team}"] = Trees.Of((player.Record.GetSubJsonTree("hero")!.Keys[first + team], new JsonTree()));
        return teams;
    }

    public static async Task<string> March(ServerClient player, string place, JsonTree? teams = null) =>
        (await player.Do("castle/startOutCastle", ("castle_uid", place), ("teams", teams ?? Teams(player)))).GetString("relation_uid");

    /// <param name="isOver">Whether that was the last battle of all.</param>
    public static Task<JsonTree> Win(ServerClient player, string march, string report, bool isOver = true) =>
        player.Do("castle/endOneBattle", ("relation_uid", march), ("report_uid", report), ("result", "success"), ("all_over", isOver), ("hero_state", new JsonTree()));
}
