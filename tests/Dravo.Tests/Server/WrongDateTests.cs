using Dravo.Server;
using Dravo.Server.Storage;

namespace Dravo.Tests.Server;

/// <summary>The machine's clock was wrong for an evening or some. From the next one on everything goes as in a world that never had a wrong date.</summary>
[TakesLong]
public sealed class WrongDateTests : IDisposable
{
    private const int Ahead = 63;
    private const int Days = 14;

    // A Tuesday, on which whoever wants to can still sign up for the cup.
    private static readonly DateTime s_evening = new(2026, 11, 3, 19, 0, 0, DateTimeKind.Utc);

    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-date-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Only the first day may still count as the wrong evening, or everybody could have each day twice.</summary>
    [Fact]
    public async Task From_the_second_day_on_nobody_can_tell()
    {
        List<string>[] lives = await Task.WhenAll(
            Live(s_evening, s_evening.AddDays(1)),
            Live(s_evening.AddDays(Ahead), s_evening.AddDays(1)),
            Live(s_evening.AddDays(Ahead), s_evening.AddDays(Ahead + 1)),
            Live(new DateTime(2000, 1, 1, 0, 3, 0, DateTimeKind.Utc), s_evening.AddDays(1)));
        foreach (List<string> life in lives)
            for (int day = 1; day < Days; day++) Assert.True(life[day] == lives[0][day], $"{life[day]}\nin place of\n{lives[0][day]}");
    }

    /// <summary>Its rounds were decided on the wrong Friday, and until the next evening there is none.</summary>
    [Fact]
    public async Task The_league_pays_no_round_again()
    {
        DateTime friday = new(2026, 11, 6, 23, 10, 0, DateTimeKind.Utc);
        ServerClient client;
        using (GameServer server = Start(_folder, friday.AddDays(-3)))
        {
            client = await ServerClient.InWorld(server, "Rowan");
            await client.Do("test/execCmd", ("name", "growSample"), ("stage", "middle"));
        }
        string paid = await LeagueLetters(friday.AddDays(28));
        Assert.NotEmpty(paid);
        Assert.Equal(paid, await LeagueLetters(friday.AddHours(2)));
        client.Dispose();

        async Task<string> LeagueLetters(DateTime time)
        {
            using GameServer server = Start(_folder, time);
            client = client.At(server);
            await client.Enter();
            await Soon.Until(() => { lock (server.World.Gate) return !server.World.Matches.AreRunning; }, "the last match");
            await server.World.Due.CatchUp();
            return string.Join(' ', (await client.Do("mail/getMails")).GetSubJsonTreeList("mails").Where(static letter => letter.GetString("id").StartsWith("league", StringComparison.Ordinal))
                .Select(static letter => $"{letter.GetString("uid")} {letter.GetInt("union_score", 0)}").Order(StringComparer.Ordinal));
        }
    }

    /// <summary>Some evenings with their dates, then two weeks of daily visits on the right ones; returns what each of these has seen.</summary>
    private async Task<List<string>> Live(params DateTime[] evenings)
    {
        string folder = Directory.CreateDirectory(Path.Combine(_folder, Guid.NewGuid().ToString("N"))).FullName;
        ServerClient client;
        using (GameServer server = Start(folder, s_evening.AddDays(-1)))
        {
            client = await ServerClient.InWorld(server, "Rowan");
            await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        }
        List<string> seen = [];
        for (int day = 0; day < evenings.Length + Days; day++)
        {
            using GameServer server = Start(folder, day < evenings.Length ? evenings[day] : s_evening.AddDays(day));
            client = client.At(server);
            await client.Enter();
            if (day == 0) await client.Do("rank_arena/signUp2");
            string met = await Play(server, client);
            if (day >= evenings.Length) seen.Add($"day {day}: {met}");
            Assert.Equal(0, server.Errors);
        }
        client.Dispose();
        return seen;
    }

    private static GameServer Start(string folder, DateTime time) =>
        GameServer.Start(new ServerOptions { DataFolder = folder, StandsAt = time, ZoneMinutes = 0, PasswordRounds = 10, Neighbours = 60, Testers = ["*"], Seed = 3 });

    /// <summary>What one does every day, and how it went.</summary>
    private static async Task<string> Play(GameServer server, ServerClient client)
    {
        int pot = client.Record.GetInt("jackpot.info.jackpot_item.count");
        await client.Do("jackpot/refreshLuckData");
        List<string> answers = [];
        foreach ((string path, (string, object?)[] body) in new (string, (string, object?)[])[]
        {
            ("signin/signin", []), ("chat/speak", [("channel", "world"), ("words", "Good evening")]), ("rank_arena/getScore", []), ("arena/openArenaView", []),
        }) answers.Add(await client.Try(path, body));
        await server.World.Due.CatchUp();
        lock (server.World.Gate)
            return $"pot +{client.Record.GetInt("jackpot.info.jackpot_item.count") - pot}, {string.Join(' ', answers)}, {CupOf(server)}, ahead: {string.Join(' ', FarAhead(server, client.Uid).Order(StringComparer.Ordinal))}";
    }

    private static string CupOf(GameServer server) => string.Join(' ', server.World.Records.Shared().Where(static id => id.StartsWith("shared:cup:", StringComparison.Ordinal)).Order(StringComparer.Ordinal)
        .Select(id => server.World.Records.Get(id).Tree).Select(zone => $"cup {zone.GetInt("week") - server.Clock.Week}/{zone.GetInt("round")}"));

    /// <summary>Whatever is noted for a day that is weeks away: by its moment, or where only the server looks by the number of its day or week.</summary>
    private static IEnumerable<string> FarAhead(GameServer server, string uid)
    {
        string[] sound = ["calendar.wrong", ".fx.", "private.activities", "shared:activities"]; // a festival that he has met goes on from there when it comes
        DateTime far = server.Clock.UtcNow.AddDays(Ahead / 2);
        return server.World.Records.Shared().Append(uid).SelectMany(id => Moments(server.World.Records.Get(id).Tree, id))
            .Where(one => one.Time > far && !Array.Exists(sound, one.Path.Contains)).Select(one => one.Path.Replace(uid, "his"));
    }

    private static IEnumerable<(string Path, DateTime Time)> Moments(JsonTree tree, string root) => tree.SelectMany(member => member.Value switch
    {
        JsonTree inner => Moments(inner, $"{root}.{member.Key}"),
        List<object?> list => list.OfType<JsonTree>().SelectMany(one => Moments(one, $"{root}.{member.Key}")),
        string text when text.Length == ServerClock.LengthOfText => [($"{root}.{member.Key}", ServerClock.Parse(text, default))],
        int or long when Convert.ToInt64(member.Value) is > 739_000 and < 745_000 and var day => [($"{root}.{member.Key}", new DateTime(day * TimeSpan.TicksPerDay, DateTimeKind.Utc))],
        int or long when Convert.ToInt64(member.Value) is > 105_570 and < 106_300 and var week => [($"{root}.{member.Key}", new DateTime(week * 7 * TimeSpan.TicksPerDay, DateTimeKind.Utc))],
        _ => [],
    });
}
