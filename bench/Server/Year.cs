/*
 * Fills a world with what its people would have left there, so that YearFigures can compare a
 * young world with an old one. Begin gives the young one its guilds, friends and letters and a
 * single evening for everybody; Live gives the old one the same start, then logins, battle reports
 * and 365 days. Both start a server of their own on the given options and dispose of it at the
 * end, so only what is stored in the data folder remains. Requests go straight to a RequestRoad,
 * past the network.
 */
using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Http;
using Dravo.Server.Players;

namespace Dravo.Bench.Server;

/// <summary>What people leave behind in a world when they have lived in it for a year, by the game's own rules: without a client, and without its fights.</summary>
internal static class Year
{
    public static readonly TimeSpan Length = TimeSpan.FromDays(365);

    /// <summary>
    /// Each person befriends only the next half of these, three, within the guild; with the three
    /// before him, somebody in the middle takes part in six friendships.
    /// </summary>
    private const int Friends = 6;
    private const int Letters = 20;
    private const int Logins = 12;
    /// <summary>
    /// For each mode: five modes make 75 reports in one call of Fight.
    /// </summary>
    private const int ReportsOfMode = 15;

    private static readonly string[] s_modes = ["arena", "nobility", "castle", "friend", "score"];

    /// <summary>A record of a battle is about as long.</summary>
    private static readonly string s_battle = Convert.ToBase64String(new byte[6000]);

    /// <summary>The first evening of all.</summary>
    public static async Task Begin(ServerOptions options, List<string> people)
    {
        using GameServer server = GameServer.Start(options);
        await Meet(server.World, people);
        foreach (var uid in people) await Play(server.World, uid);
    }

    /// <summary>All find a guild, friends and letters.</summary>
    private static async Task Meet(GameWorld world, List<string> people)
    {
        // Guilds are filled to the greatest size the tables allow; the last one takes whoever is
        // left.
        foreach (var guild in people.Chunk(world.Tables.Misc.UnionMaxMembers))
        {
            await world.Transactions.RunOutside(call =>
            {
                foreach (var uid in guild) call.Other(uid).Set("guild.gid", "");
                // The first of each group founds the guild, which bears the last six characters of
                // his uid; a shorter uid would throw.
                Guild founded = GuildChanges.Found(call, call.Other(guild[0]), $"Guild {guild[0][^6..]}", world.Tables.Misc.UnionDefaultSetIcon[0]);
                foreach (var member in guild.Skip(1)) founded.Admit(call, call.Other(member));
            });
            foreach (var (number, uid) in guild.Index())
            {
                await world.Transactions.RunOutside(call =>
                {
                    // Looking only forward names each pair once: number 0 takes 1, 2 and 3, and
                    // the last of the guild takes nobody.
                    foreach (var friend in guild.Skip(number + 1).Take(Friends / 2)) call.Other(uid).Befriend(call.Other(friend));
                    for (var letter = 0; letter < Letters; letter++) call.Other(uid).SendMail("guild_joined", ("ps_0", $"Guild {letter}"));
                });
            }
        }
    }

    /// <summary>Each of them comes on another day. What they leave by fights and logins is there from the first day on.</summary>
    public static async Task Live(ServerOptions options, List<string> people)
    {
        using GameServer server = GameServer.Start(options);
        GameWorld world = server.World;
        await Meet(world, people);
        await Task.WhenAll(people.Select(uid => LogIn(world, uid)));
        // The opponents form a ring, the last one meeting the first, so everybody is once the one
        // and once the other.
        foreach (var (number, uid) in people.Index()) await Fight(world, uid, people[(number + 1) % people.Count]);
        for (var day = 1; day <= Length.Days; day++)
        {
            world.Clock.Shift += TimeSpan.FromDays(1);
            // The work of the new day is done before anybody plays on it.
            await world.Due.CatchUp();
            // With a thousand people, numbers 1 to 365 play one evening each; with fewer than 365
            // the round begins again.
            await Play(world, people[day % people.Count]);
        }
        // The shift has to be stored, since this server ends here and the next one opens the same
        // folder.
        await world.Settings.Set(GameWorld.ClockShift, (long)world.Clock.Shift.TotalSeconds);
        // Sessions go by the machine's time, and nobody was here a moment ago.
        await world.Database.Run(static db => db.Execute("UPDATE sessions SET opened = strftime('%Y-%m-%dT%H:%M:%fZ', 'now', '-' || (1 + abs(random()) % 28) || ' days')"));
    }

    public static RequestBody Body(string session, string message, (string Key, object Value)[] body) =>
        new(Trees.Of([.. body.Select(static one => (one.Key, (object?)one.Value)), ("session_id", session), ("msg_uid", message)]));

    private static async Task LogIn(GameWorld world, string uid)
    {
        string account;
        // The gate is held only for the lookup, as nothing can be awaited inside a lock.
        lock (world.Gate) account = world.Roles.Find(uid)!.Account;
        for (var time = 0; time < Logins; time++)
        {
            await world.Accounts.NewToken(account);
            await world.Sessions.Open(uid);
        }
    }

    private static Task Fight(GameWorld world, string uid, string opponent)
    {
        List<BattleReport> reports = [];
        lock (world.Gate)
        {
            foreach (var mode in s_modes)
                for (var fight = 0; fight < ReportsOfMode; fight++)
                    reports.Add(new BattleReport(world, uid, opponent, true, [Trees.Of(("seq", Trees.Of(("data", s_battle))))]).For(uid, mode).For(opponent, mode));
        }
        // Reports are built under the gate but written after it is released, all in one run on the
        // database.
        return world.Database.Run(db => reports.ForEach(report => report.Store(db)));
    }

    private static async Task Play(GameWorld world, string uid)
    {
        RequestRoad road = new RequestRoad(world);
        var session = await world.Sessions.Open(uid);
        // The message ids consist of day and place in the list, such as 12-4, so they differ
        // within one evening. Replies are not looked at: a refused request doesn't stop the rest.
        foreach (var (number, (path, body)) in Evening.Requests.Index()) await road.Answer(path, Body(session, $"{world.Clock.Day}-{number}", body));
    }
}
