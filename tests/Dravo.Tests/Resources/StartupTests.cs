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
        game.Until(() => game.Root.currentState?.name == GlobalManager.SN_PLATFORM_LOGIN || UIMgr.instance.IsUIActive("NoticeUI"), what: "the login");
        Assert.Equal(1, ResourceManager.progress);
        Assert.NotNull(ConfigManager.tables.Row<ObjectRow>("139"));
        Assert.NotEqual("s_ok", Localization.Get("s_ok"));
    }
}
