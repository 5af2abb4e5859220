/*
 * Starts whole clients against real servers and follows them up to the login. The tests cover a
 * plain start, repeated starts on one device, the choice of a login platform, and files that
 * arrive broken. The driver plays the part of the player, so each test waits for a screen before
 * it clicks or looks at anything.
 */
using Dravo.Server;

namespace Dravo.Tests.Resources;

[Collection("client")]
public sealed class StartupTests
{
    [Fact]
    public void The_client_reaches_the_login_with_tables_and_texts_from_its_server()
    {
        using GameServer server = GameServer.Start();
        using GameDriver game = new GameDriver(server);
        // A notice may lie over the login, so either of them ends the wait.
        game.Until(() => game.Root.currentState?.name == GlobalManager.SN_PLATFORM_LOGIN || UIMgr.instance.IsUIActive("NoticeUI"), what: "the login");
        Assert.Equal(1, ResourceManager.progress);
        Assert.NotNull(ConfigManager.tables.Row<ObjectRow>("139"));
        Assert.NotEqual("s_ok", Localization.Get("s_ok"));
    }

    /// <summary>Each server on another port, as each start of one's own world is, brings packs of its own.</summary>
    [Fact]
    public void Packs_that_nobody_needs_any_more_leave_the_device()
    {
        // The folder outlives the devices made from it, so each start finds the downloads of those
        // before.
        string folder = Directory.CreateTempSubdirectory("dravo").FullName;
        try
        {
            List<int> kept = [];
            for (int start = 0; start < 11; start++)
            {
                using GameServer server = GameServer.Start(new ServerOptions { Neighbours = 0 });
                using GameDriver game = new GameDriver(server, new Device(folder));
                game.ReachLogin();
                kept.Add(Directory.GetFiles(Path.Combine(folder, "downloads")).Length);
            }
            // The number of files may grow in the early starts, but not between the last two. As a
            // new server brings new packs, it can only stand still if old ones go.
            Assert.Equal(kept[^2], kept[^1]);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Also in a start that comes later, for new tables or a new home.</summary>
    [Fact]
    public void The_player_signs_in_where_he_has_chosen_each_time()
    {
        string[] platforms = ["qarvo", "mobile"];
        using GameServer server = GameServer.Start(new ServerOptions
        {
            Configuration = JsonTree.Create("login_platform_list", platforms.Select(static type => (object?)JsonTree.Create("name", type, "type", type)).ToList()),
        });
        using GameDriver game = new GameDriver(server);
        for (int i = 0; i < platforms.Length; i++)
        {
            // The place in the list equals the index in platforms, so each turn signs in with the
            // other one.
            game.Click("SelectLoginPlatformUI", $"list/{i}");
            game.ReachLogin();
            Assert.Equal(platforms[i], UserPlatformMgr.instance.currentLoginAdapter!.GetLoginPlatformName());
            // Going back to the update state begins the start again; the next turn must be offered
            // the choice once more instead of keeping the last platform.
            game.Root.GotoState(GlobalManager.SN_UPDATE, false, null);
        }
    }

    /// <summary>Whatever becomes of a file on its way: whoever presses "retry" long enough gets in, with all that belongs to the game.</summary>
    [Theory]
    [InlineData("server.json", false)]
    [InlineData("_update.json", true)]
    [InlineData("notice.txt", false)]
    [InlineData("bundles/script", true)]
    [InlineData("bundles/German", true)]
    public void A_file_that_does_not_arrive_whole_is_fetched_again(string file, bool isNeeded)
    {
        using GameServer server = GameServer.Start(new ServerOptions { ServesTexts = true });
        using FaultyServer line = new FaultyServer(server.Url) { Aim = file };
        // Lines up each kind of fault for the file that Aim names.
        line.Spoil(Enum.GetValues<Fault>());
        Device device = new Device();
        // The language is chosen before the client starts, so that the German pack is fetched at
        // all.
        device.Store.SetText(LocalizationMgr.StoreKey, "German");
        using GameDriver game = new GameDriver(GameServer.ConfigurationFor(line.Url), device);
        List<string> told = [];
        while (true)
        {
            game.Until(() => PlayerHand.IsReady("PlatformLoginUI") || PlayerHand.IsReady("MessageBox"), what: "the login");
            if (PlayerHand.IsReady("PlatformLoginUI")) break;
            told.Add(game.TextOf("MessageBox", "Message"));
            game.ClickAnswer(0);
            // Otherwise the next turn could meet the same box and note its message twice.
            game.Run(0.5f); // the box goes
        }
        // Files that aren't needed may fail without a word to the player, the others must bring at
        // least one box.
        Assert.Equal(isNeeded, told.Count > 0);
        Assert.All(told, static text => Assert.Equal(2, text.Split('\n').Length));
        // Both packs must be loaded, whichever file was spoilt.
        Assert.All(["script", "German"], static pack => Assert.Equal(IWaitForLoad.STATE.LOADED, ResourcePackManager.instance.GetResourcePack(pack)?.state));
        game.TakeErrors();
    }
}
