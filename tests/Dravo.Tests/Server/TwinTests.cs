using System.Text.RegularExpressions;
using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>
/// Two who have the same past: one looks in again and again, the other has closed the game, and with it the server. In the end they have the
/// same, in the same world. Whoever adds a feature that gives something to those who are there finds it here.
/// </summary>
[TakesLong]
public sealed partial class TwinTests : IDisposable
{
    private static readonly DateTime s_evening = new(2027, 3, 1, 19, 0, 0, DateTimeKind.Utc);

    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-twins-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// What may differ. It is meant for those who are there: gifts for looking in (festivals, "activities"), for staying ("online_reward") and the
    /// visits of neighbours ("raid"). Shops lay out their goods by the hour ("shelf", "res_exchange"). The rest is how the server numbers what it makes.
    /// </summary>
    [GeneratedRegex("""activities|online_reward|online_gift|next_raid|spare_shelf|res_exchange|mail|items\.|shared:(due|calendar)|\.report$""")]
    private static partial Regex MayDiffer();

    [Theory]
    [InlineData(1, 1)]
    [InlineData(8, 6)]
    [InlineData(40, 24)]
    public async Task Whoever_was_away_finds_what_he_would_have_had(int days, int hoursBetweenVisits)
    {
        ServerClient player = await Begin(Path.Combine(_folder, "past"));
        SortedDictionary<string, string> there = await Live(player, s_evening.AddDays(days), hoursBetweenVisits), away = await Live(player, s_evening.AddDays(days), 24 * days);
        List<string> differences = [.. there.Keys.Union(away.Keys).Where(key => there.GetValueOrDefault(key) != away.GetValueOrDefault(key))
            .Select(key => $"{key}: {there.GetValueOrDefault(key, "-")} | {away.GetValueOrDefault(key, "-")}")];
        Assert.True(differences.Count == 0, string.Join('\n', differences));
    }

    private static GameServer Start(string folder, DateTime time) =>
        GameServer.Start(new ServerOptions { DataFolder = folder, StandsAt = time, ZoneMinutes = 0, PasswordRounds = 10, Neighbours = 40, Testers = ["*"], Seed = 3, IsHurried = true });

    /// <summary>An evening on which something of everything is begun.</summary>
    private static async Task<ServerClient> Begin(string folder)
    {
        using GameServer server = Start(folder, s_evening);
        ServerClient player = await ServerClient.InWorld(server);
        await player.Do("test/execCmd", ("name", "growSample"), ("stage", "middle"));
        await player.Do("castle/castleInit");
        await player.Do("twm/assessTw");
        // Neighbours rob only those who are there, but for that neither has more.
        lock (server.World.Gate) server.World.Transactions.RunDue(call => call.Other(player.Uid).Set("private.next_raid", s_evening.AddYears(1)));
        return player;
    }

    /// <summary>The time until a moment, with a visit every so many hours; returns what the player has then, and what all share.</summary>
    private async Task<SortedDictionary<string, string>> Live(ServerClient player, DateTime end, int hoursBetweenVisits)
    {
        string folder = Path.Combine(_folder, $"{hoursBetweenVisits}");
        Directory.CreateDirectory(folder);
        File.Copy(Path.Combine(_folder, "past", "records.db"), Path.Combine(folder, "records.db"));
        using GameServer server = Start(folder, s_evening.AddHours(hoursBetweenVisits));
        using ServerClient client = new ServerClient(server) { Token = player.Token, UserId = player.UserId, Uid = player.Uid };
        for (DateTime visit = server.Clock.UtcNow; visit <= end; visit = visit.AddHours(hoursBetweenVisits))
        {
            server.Clock.StandsAt = visit;
            await client.Enter();
            await client.Do("sync/slowSync");
        }
        await Soon.Until(() => !AreFighting(server), "the last match");
        foreach (JsonTree letter in (await client.Do("mail/getMails")).GetSubJsonTreeList("mails").Where(static letter => letter.GetString("id") != "festival"))
            await client.Do("mail/takeMail", ("mail_uid", letter.GetString("uid")));
        await client.Ask("guild_match/getSeasonBasicInfo");
        SortedDictionary<string, string> all = new(StringComparer.Ordinal);
        lock (server.World.Gate)
        {
            JsonTree record = server.World.Records.Get(client.Uid).Tree;
            foreach (IGrouping<string, JsonTree> thing in record.GetSubJsonTreeList("items").GroupBy(static one => one.GetString("id"))) all[$"bag: {thing.Key}"] = $"{thing.Sum(static one => one.GetInt("count"))}";
            Note("record", record, all);
            foreach (string id in server.World.Records.Shared()) Note(id, server.World.Records.Get(id).Tree, all);
        }
        Assert.Equal(0, server.Errors);
        return all;
    }

    private static bool AreFighting(GameServer server)
    {
        lock (server.World.Gate) return server.World.Matches.AreRunning;
    }

    private static void Note(string path, object? value, SortedDictionary<string, string> all)
    {
        if (MayDiffer().IsMatch(path)) return;
        if (value is JsonTree tree)
            foreach ((string key, object? inner) in tree) Note($"{path}.{key}", inner, all);
        else all[path] = value is System.Collections.IEnumerable list and not string ? string.Join(',', list.Cast<object?>()) : $"{value}";
    }
}
