/*
 * Plays a guest login through the client's windows while SQLite refuses new accounts as if the
 * disk were full. Fill plants a trigger that raises the error, the test waits for the message box,
 * then drops the trigger and carries on from the same box.
 */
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
        // Server and game end with this block, before the folder with their files is deleted.
        using (GameServer server = GameServer.Start(new ServerOptions { DataFolder = folder, PasswordRounds = 10, Neighbours = 0 }))
        using (GameDriver game = new GameDriver(server, new Device(folder)))
        {
            Task filled = server.World.Database.Run(Fill);
            game.Until(() => filled.IsCompleted, what: "the full disk");
            game.Click("PlatformLoginUI", "enter_game");
            game.Click("QarvoLoginUI", "guest");
            game.ClickAnswer(0);
            game.Until(static () => PlayerHand.IsReady("MessageBox") && PlayerHand.Find("MessageBox", "Message").GetComponentInChildren<Label>()!.Text.StartsWith("The disk is full", StringComparison.Ordinal), what: "the reason");
            Assert.Contains(folder, game.TextOf("MessageBox", "Message"));
            Task freed = server.World.Database.Run(static db => db.Execute("DROP TRIGGER full"));
            game.Until(() => freed.IsCompleted, what: "room");
            game.ClickAnswer(0);
            game.ReadStory();
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>From now on the file says what it says on a full disk.</summary>
    private static void Fill(Statements db)
    {
        // SQLite hands the code of this exception on as the error of the running statement, so the
        // server meets the same code as on a full disk.
        db.Connection.CreateFunction<int>("no_room", static () => throw new SqliteException("database or disk is full", SqliteCode.Full));
        // A temporary trigger belongs to this connection and is not stored in the file. Only
        // inserts into accounts fail.
        db.Execute("CREATE TEMP TRIGGER full BEFORE INSERT ON accounts BEGIN SELECT no_room(); END");
    }
}
