using Dravo.Server;

namespace Dravo.Tests.Resources;

/// <summary>The server gets new tables while somebody plays.</summary>
[Collection("client")]
public sealed class RenewedServerTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Who_stays_meanwhile_gets_the_new_tables_and_his_castle()
    {
        ServerOptions options = new ServerOptions { PasswordRounds = 10, Neighbours = 0, DataFolder = Path.Combine(_folder, "data"), Port = Loopback.FreePort() };
        GameServer server = GameServer.Start(options);
        using GameDriver game = new GameDriver(server);
        game.ReachLogin();
        game.Click("PlatformLoginUI", "switch_account");
        game.Register("rowan", "porridge");
        game.ReadStory();
        game.CreateRole("Rowan");
        int limit = ConfigManager.tables.Misc.HeroMaxStar;
        Assert.False(IsAsked(game));

        server.Dispose();
        using GameServer renewed = GameServer.Start(options with { ContentFolder = OtherContent.With(_folder, "tables/misc/misc.json", $"\"hero_max_star\": {limit}", $"\"hero_max_star\": {limit + 1}") });
        Assert.True(IsAsked(game));
        // Whoever stayed with the old ones would pay other prices than he reads.
        Assert.Single(game.Widget("MessageBox", "btnList").Children, static answer => answer.ActiveSelf);
        game.ClickAnswer(0);
        game.ReachLogin();
        game.LogIn("rowan", "porridge");
        Assert.Equal("Rowan", GlobalManager.main_actor!.GetMainActorController()!.actor_name);
        Assert.Equal(limit + 1, ConfigManager.tables.Misc.HeroMaxStar);
        Assert.False(IsAsked(game));
    }

    [Fact]
    public void Who_has_looked_at_the_page_of_a_newer_program_can_play_on_with_his()
    {
        using GameServer server = GameServer.Start(new ServerOptions { ContentFolder = OtherContent.With(_folder, "server/notice.txt", "12.3.1", "12.4.0") });
        using GameDriver game = new GameDriver(server);
        game.ClickAnswer(0);
        game.Run(1);
        game.ClickAnswer(1);
        game.ReachLogin();
    }

    private static bool IsAsked(GameDriver game)
    {
        bool isAnswered = false;
        GlobalManager.main_actor!.GetSyncController()!.Sync(() => isAnswered = true);
        game.Until(() => isAnswered, what: "the look in");
        game.Run(1);
        return UIMgr.instance.IsUIActive("MessageBox");
    }
}
