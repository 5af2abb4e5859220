/*
 * Plays a guest's first minutes in six lives of the program against one server that runs
 * throughout. Live opens the game on the folder numbered _starts, lets the test play, and copies
 * the files to the next number while the game is still running. The next life therefore knows what
 * had reached the disk or the server, and nothing that was held in memory. The lives build on each
 * other, so their order matters.
 */
using Dravo.Server;

namespace Dravo.Tests.Desktop;

/// <summary>
/// The program is killed and started again, at every stage of a guest's first minutes. A killed program leaves its files as
/// they are at that moment, so each start gets a copy that was made while the one before still ran.
/// </summary>
[Collection("client")]
public sealed class KilledProgramTests : IDisposable
{
    private const string Victory = "LevelCombatSuccessUI";

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("dravo-killed-");
    /// <summary>
    /// Number of the current life, and the name of its folder.
    /// </summary>
    private int _starts;

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void A_guest_goes_on_where_the_program_was_killed()
    {
        using GameServer server = GameServer.Start(new ServerOptions { IsHurried = true });
        Live(server, game =>
        {
            game.Click("PlatformLoginUI", "enter_game");
            game.Click("QarvoLoginUI", "guest");
            game.ClickAnswer(0);
            game.WaitForState(GlobalManager.SN_APP_BACKGROUND);
            string settings = Path.Combine(FilesOf(_starts), "settings.json");
            // The settings are written in the background. A copy made before they hold the guest
            // would leave the next life without the account that Return signs in with.
            game.Until(() => File.Exists(settings) && File.ReadAllText(settings).Contains(":\"guest\"", StringComparison.Ordinal), what: "the disk, which the game doesn't wait for");
        });
        Live(server, static game =>
        {
            Return(game);
            game.ReadStory();
        });
        Live(server, static game =>
        {
            Return(game);
            // The story comes again, because the life before was killed before a role had been
            // created.
            game.ReadStory();
            game.CreateRole("Rowan");
        });
        Live(server, static game =>
        {
            Return(game);
            game.WaitForState(GlobalManager.SN_CITY);
            game.EnterLevel("1101");
        });
        Live(server, static game =>
        {
            Return(game);
            game.WaitForState(GlobalManager.SN_CITY);
            game.EnterLevel("1101");
            // The fight that was cut off in the life before counts as no win.
            Assert.Equal(0, Wins);
            // The life ends as soon as the victory window is ready, before anybody closes it; the
            // next one must still find the win.
            game.Until(static () => PlayerHand.IsReady(Victory), seconds: 100, what: "the victory");
        });
        Live(server, static game =>
        {
            Return(game);
            game.WaitForState(GlobalManager.SN_CITY);
            Assert.Equal(("Rowan", 1), (GlobalManager.main_actor!.GetPropController()!.GetString("name"), Wins));
        });
    }

    private static int Wins => GlobalManager.main_actor!.GetPropController()!.GetInt("mainline.areas.1.dungeons.11.levels.1101.pass_count");

    /// <summary>
    /// Signs in with the remembered account; unlike in the first life, there is no choice of a
    /// guest.
    /// </summary>
    private static void Return(GameDriver game)
    {
        game.Click("PlatformLoginUI", "enter_game");
        game.Click("QarvoBindLoginUI", "Login");
    }

    /// <summary>From the start of the program until it is killed.</summary>
    private void Live(GameServer server, Action<GameDriver> play)
    {
        string files = FilesOf(_starts);
        using GameDriver game = new GameDriver(server, new Device(files));
        game.ReachLogin();
        play(game);
        // Counts up before copying, so the target is the next life's folder, while "files" still
        // names this one. The game is released after this line, so the copy sees a running
        // program's files.
        Copy(files, FilesOf(++_starts));
    }

    private string FilesOf(int start) => Path.Combine(_folder.FullName, $"{start}");

    private static void Copy(string from, string to)
    {
        Directory.CreateDirectory(to);
        try
        {
            foreach (string file in Directory.GetFiles(from)) File.Copy(file, Path.Combine(to, Path.GetFileName(file)), overwrite: true);
        }
        catch (FileNotFoundException)
        {
            // A file may be renamed between the listing and the copy, so the folder is listed
            // anew; overwriting allows for what was already copied. The return matters, as the
            // inner call has copied the subfolders too.
            Copy(from, to); // it was just written and has got its own name
            return;
        }
        foreach (string folder in Directory.GetDirectories(from)) Copy(folder, Path.Combine(to, Path.GetFileName(folder)));
    }
}
