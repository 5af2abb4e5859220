/*
 * Fills a server's data folder with many players at little cost. Settle plays a few models to
 * different stages through a running server, closes it, lets Copy multiply their rows straight in
 * the database file, and starts a server again to give the copies their places on the ladder. The
 * order matters: Copy works on the file only between the two servers, with the trees that were
 * read while the first one ran.
 */
using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Storage;

namespace Dravo.Bench.Server;

/// <summary>
/// A world in which thousands have made a role, some got far, and most of them no longer come. A few of them are made by playing, the
/// others are copies under names of their own.
/// </summary>
internal static class Crowd
{
    private const string Nation = "1";

    /// <summary>
    /// One model is played for each stage, and the copies are spread evenly over them.
    /// </summary>
    private static readonly string[] s_stages = ["3", "8", "14", "20", "28", "42"];

    /// <returns>Everybody's uid.</returns>
    public static async Task<List<string>> Settle(ServerOptions options, int count)
    {
        var file = Path.Combine(options.DataFolder!, "records.db");
        Dictionary<string, string> models = [];
        using (GameServer server = GameServer.Start(options))
        {
            foreach (var (number, stage) in s_stages.Index())
            {
                LoadPlayer player = await LoadPlayer.Enter(server, $"Model {number}");
                await player.Grow(stage);
                // The tree is turned into text under the world's lock, so that it does not change
                // meanwhile.
                lock (server.World.Gate) models.Add(player.Uid, server.World.Records.Get(player.Uid).Tree.ToString());
            }
        }
        List<string> copies = Copy(file, models, count);
        using (GameServer server = GameServer.Start(options))
        {
            await server.World.Transactions.RunOutside(call =>
            {
                LadderPlaces places = LadderPlaces.Of(call, Nation);
                foreach (var uid in copies) places.Join(uid);
            });
        }
        // These are the uids of the copies; the played models are not among them.
        return copies;
    }

    private static List<string> Copy(string file, Dictionary<string, string> trees, int count)
    {
        List<string> copies = [];
        using Statements db = new Statements(file);
        // The position in this list has to match the number in "Model 0", "Model 1" and so on,
        // because the name is replaced by that number below.
        List<string> models = [.. trees.Keys];
        // One transaction around all the rows, which spares SQLite a commit for each statement.
        db.Execute("BEGIN");
        for (var number = 0; number < count; number++)
        {
            // With six models, number 7 is a copy of model 1, with the uid p00000000007 and the
            // name "Settler 7".
            var (model, uid, name) = (number % models.Count, $"p{number:00000000000}", $"Settler {number}");
            db.Execute("""
                INSERT INTO roles SELECT ?2, ?3, 'settler' || ?3, nation, ?4, head_id, level, power, '', login_time, team_power, heroes, nobility, title, noble_teams
                FROM roles WHERE uid = ?1
                """, models[model], uid, 200_000 + number, name);
            db.Execute("INSERT INTO scores SELECT list, ?2, points, time FROM scores WHERE uid = ?1", models[model], uid);
            // The uid and the name stand inside the tree as well, so both are exchanged in its
            // text before it is packed; otherwise the record would still speak of the model.
            db.Execute("INSERT INTO records VALUES (?1, 1, ?2)", uid, PackedTree.Pack(trees[models[model]].Replace(models[model], uid).Replace($"Model {model}", name)));
            db.Execute("INSERT INTO journal VALUES (?1, 1, '{}', '', '')", uid);
            copies.Add(uid);
        }
        db.Execute("COMMIT");
        return copies;
    }
}
