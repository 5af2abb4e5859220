using Dravo.Server;
using Dravo.Server.Storage;
using Microsoft.Data.Sqlite;

namespace Dravo.Tests.Server;

/// <summary>The disk becomes full while somebody plays at home.</summary>
[Collection("client")]
public sealed class FullDiskTests
{
    [Fact]
    public void The_player_reads_why_it_does_not_go_on_and_goes_on_when_there_is_room()
    {
        string folder = Directory.CreateTempSubdirectory("dravo-full-").FullName;
        using (GameServer server = GameServer.Start(new ServerOptions { DataFolder = folder, PasswordRounds = 10, Neighbours = 0 }))
        using (GameDriver game = new GameDriver(server, new Device(folder)))
        {
            server.World.Database.Run(Fill).GetAwaiter().GetResult();
            game.Click("PlatformLoginUI", "enter_game");
            game.Click("QarvoLoginUI", "guest");
            game.ClickAnswer(0);
            game.Until(static () => PlayerHand.IsReady("MessageBox") && PlayerHand.Find("MessageBox", "Message").GetComponentInChildren<Label>()!.Text.StartsWith("The disk is full", StringComparison.Ordinal), what: "the reason");
            Assert.Contains(folder, game.TextOf("MessageBox", "Message"));
            server.World.Database.Run(static db => db.Execute("PRAGMA max_page_count = 1000000")).GetAwaiter().GetResult();
            game.ClickAnswer(0);
            game.ReadStory();
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Not a byte more goes into the file.</summary>
    private static void Fill(Statements db)
    {
        db.Execute($"PRAGMA max_page_count = {db.First("PRAGMA page_count", static row => row.GetInt32(0))}");
        for (int size = 1 << 16, number = 0; size > 0;)
        {
            try
            {
                db.Execute("INSERT INTO settings (name, value) VALUES (?1, ?2)", $"filling {number++}", new string('x', size));
            }
            catch (SqliteException full) when (full.SqliteErrorCode == SqliteCode.Full)
            {
                size /= 2;
            }
        }
    }
}
