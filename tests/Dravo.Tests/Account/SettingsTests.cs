namespace Dravo.Tests.Account;

[Collection("client")]
public sealed class SettingsTests
{
    [Fact]
    public void Escape_leads_from_the_portraits_back_to_the_settings()
    {
        using PlayingClient playing = new PlayingClient();
        GameDriver game = playing.Game;
        UIMgr.instance.ShowUI("SettingUI");
        game.Click("SettingUI", "change_pp");
        game.WaitFor("PPUI");
        game.Press(Key.Escape);
        game.WaitFor("SettingUI");
        Assert.False(UIMgr.instance.IsUIActive("PPUI"));
    }
}
