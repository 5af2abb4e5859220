using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>A game that is never quit stays in the world for as long as somebody plays; after a month without him it asks who he is.</summary>
public sealed class LongSessionTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Whoever_plays_now_and_then_is_never_sent_out_and_his_victories_count()
    {
        ServerClient player;
        using (GameServer first = Start()) player = await ServerClient.InWorld(first);
        for (int level = 1101; level <= 1104; level++)
        {
            using GameServer server = await StartLater(days: 11);
            player = player.At(server);
            (string, object?)[] what = [("area_id", "1"), ("dungeon_id", "11"), ("level_id", $"{level}")];
            await player.Do("mainline/enter", what);
            await player.Do("mainline/leave", [.. what, ("result", "success"), ("dead_count", 0)]);
            Assert.True(player.Record.GetBool($"mainline.areas.1.dungeons.11.levels.{level}.pass"));
        }
        using GameServer last = await StartLater(days: 31);
        using ServerClient returned = player.At(last);
        Assert.Equal("s_error_session_expired", await returned.Try("sync/slowSync"));
        await returned.Enter();
        Assert.True(returned.Record.GetBool("mainline.areas.1.dungeons.11.levels.1104.pass"));
    }

    private GameServer Start() => GameServer.Start(new ServerOptions { DataFolder = _folder, PasswordRounds = 10, Testers = ["*"] });

    /// <summary>A server reads at its start since when somebody has been there; so all sessions are older by then.</summary>
    private async Task<GameServer> StartLater(int days)
    {
        using (GameServer server = Start())
        {
            await server.World.Database.Run(db =>
            {
                foreach ((string digest, DateTime opened) in db.Rows("SELECT digest, opened FROM sessions", static row => (row.GetString(0), ServerClock.Parse(row.GetString(1), DateTime.UnixEpoch))))
                    db.Execute("UPDATE sessions SET opened = ?2 WHERE digest = ?1", digest, ServerClock.Text(opened.AddDays(-days)));
            });
        }
        return Start();
    }
}
