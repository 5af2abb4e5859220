/*
 * Runs servers whose battles are fought by an outside program, and lets that program or the
 * content it reads go wrong. Small perl scripts stand in its place: one sleeps, one ends without
 * an answer, one counts its tries in a file and answers some of them. The tests then look from the
 * client's side, or at the end of a match, for what was won and whether the server still answers.
 */
using System.Net;
using Dravo.Desktop;
using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>Nobody wins because no battle can be fought again just now, and nobody is kept from playing on.</summary>
public sealed class BrokenRefereeTests
{
    /// <summary>The program begins anew whenever it is needed again, and by then whoever runs the server may have half a file on the disk.</summary>
    [Fact]
    public async Task It_fights_with_what_its_server_has_read()
    {
        string folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;
        string[] edited = ["tables/skill/skill.json", "text/login.en.json", "languages/tr.po", "languages/uk.po"];
        // Each call takes the folder returned by the one before as its source, so the last folder
        // holds own copies of all four files.
        string content = edited.Aggregate(ContentFolder.At(), (from, file) => OtherContent.With(folder, file, "{", "{", from));
        using (GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 10, IsHurried = true, ContentFolder = content, ServesTexts = true, FightProgram = FightProgram.CommandLine }))
        {
            // Written after the start, so what the server has read by now is whole while the disk
            // holds a lone brace. The last file is also held open without sharing until the block
            // ends.
            foreach (string file in edited) File.WriteAllText(Path.Combine(content, file), "{");
            using FileStream editor = new FileStream(Path.Combine(content, edited[^1]), FileMode.Open, FileAccess.Read, FileShare.None); // saves it
            using ServerClient client = await ServerClient.InWorld(server);
            (string, object?)[] level = [("level_id", "1101")];
            await client.Do("mainline/enter", level);
            await client.Do("mainline/leave", [.. level, ("result", "success"), ("steps", 900)]);
            Assert.True(client.Record.GetBool("mainline.areas.1.dungeons.11.levels.1101.pass"));
        }
        // The block has closed the client, the held file and the server by now, so nothing here
        // still uses the folder.
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task Nobody_waits_at_the_door_until_it_answers()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 10, FightProgram = ["perl", "-e", "sleep 600"] });
        using ServerClient client = await ServerClient.InWorld(server);
        // The program sleeps for ten minutes from its start, so an answer to the next entry cannot
        // have waited for it.
        await client.Do("mainline/enter", ("level_id", "1101"));
        await Soon.Answered(client.Enter());
    }

    [Fact]
    public async Task Its_failure_wins_nothing()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 10, IsHurried = true, FightProgram = ["perl", "-ne", "exit"] });
        using ServerClient client = await ServerClient.InWorld(server);
        string before = Wealth();
        (string, object?)[] level = [("level_id", "1101")];
        // The program ends at its first line of input. A second round shows that a new battle
        // after such an end meets the same 503.
        for (int battle = 0; battle < 2; battle++)
        {
            await client.Do("mainline/enter", level);
            HttpRequestException unanswered = await Assert.ThrowsAsync<HttpRequestException>(() => client.Do("mainline/leave", [.. level, ("result", "success"), ("steps", 900)]));
            Assert.Equal(HttpStatusCode.ServiceUnavailable, unanswered.StatusCode);
        }
        // Entering a third time must still succeed, and the two failed battles must have left
        // areas, exp and money as they were.
        await client.Do("mainline/enter", level);
        Assert.Equal(before, Wealth());

        string Wealth() => $"{client.Record.GetJson("mainline.areas")} {client.Record.GetInt("exp", 0)} {client.Record.GetInt("money", 0)}";
    }

    /// <summary>The stronger guild had won, whatever its teams had fought until then.</summary>
    /// <param name="teams">Of each guild.</param>
    /// <param name="breaks">When the program breaks down, by the number of its tries.</param>
    [Theory]
    [InlineData(1, "< 4")]
    [InlineData(4, "> 2")]
    public async Task What_teams_have_won_counts_though_it_breaks_down(int teams, string breaks)
    {
        // Its length is the number of tries, one "x" for each, and outlives the program's
        // restarts. With "< 4" the first three tries end the program and the fourth is answered;
        // with "> 2" two are answered and it breaks from the third on.
        string tries = Path.GetTempFileName();
        using GameServer server = GameServer.Start(new ServerOptions
        {
            PasswordRounds = 10,
            Neighbours = 10,
            FightProgram = ["perl", "-ne", """$| = 1; if (/a_player/) { open F, ">>FILE"; print F "x"; close F; exit if -s "FILE" BREAKS } print qq({"winner":"b","hero_state":{}}\n)""".Replace("FILE", tries).Replace("BREAKS", breaks)],
        });
        string? winner = null;
        // Set before the match begins, because the match names "note" as the place to report to.
        server.World.Endpoints.Due["note"] = (_, what) => winner = what.GetString("match.winner");
        // The sides are uneven, 200 against 100, so a verdict by strength and one by battles won
        // would differ.
        lock (server.World.Gate) server.World.Matches.Begin("a match", Side(200), Side(100), isTeamByTeam: true, "note", new JsonTree());
        await Soon.Until(() => winner is not null, "the end of the match");
        Assert.Equal("b", winner);
        File.Delete(tries);

        JsonTree Side(int power) => Trees.Of(("formation", Trees.Of([.. Enumerable.Range(0, teams).Select(team => ($"{team}", (object?)Trees.Of(("t_cp", power), ("heroes", Trees.Of(($"o-{power}-{team}", new JsonTree()))))))])));
    }
}
