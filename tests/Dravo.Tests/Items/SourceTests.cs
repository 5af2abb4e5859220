namespace Dravo.Tests.Items;

/// <summary>The page that tells where a thing comes from.</summary>
[Collection("client")]
public sealed class SourceTests
{
    /// <summary>The first steps of a hero take none, so there is nothing of which the player has a part.</summary>
    [Fact]
    public void Invitations_are_counted_against_what_is_needed_only_where_any_are()
    {
        using PlayingClient player = new PlayingClient();
        HeroRecord hero = player.Actor.GetHeroController()!.First(static hero => hero.As<HeroRecord>().FragmentId.Length > 0);
        UIItemOutput.ShowItemOutputUI(hero.FragmentId);
        player.Game.WaitFor("ItemOutputUI");
        Assert.Equal(Localization.Get("s_has_item_count", 0), player.Game.TextOf("ItemOutputUI", "Count"));
        UIItemOutput.ShowItemOutputUI("invite_bear_warden");
        player.Game.Run(0.5f);
        Assert.Equal(Localization.Get("s_item_n_and_max_count", 6, 10), player.Game.TextOf("ItemOutputUI", "Count"));
    }
}
