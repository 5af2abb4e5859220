namespace Dravo.Tests.Items;

/// <summary>Where a thing comes from, and how many of it are needed.</summary>
[Collection("client")]
public sealed class SourceTests
{
    /// <summary>Runes are sold at level 18, and the workshop opens much later.</summary>
    [Fact]
    public void A_workshop_that_is_closed_says_when_it_opens()
    {
        using PlayingClient player = new PlayingClient();
        UIItemOutput.ShowItemOutputUI("rune_bite_1");
        player.Game.WaitFor("ItemOutputUI");
        player.Game.Touch(PlayerHand.PlaceOf(player.Game.Widget("ItemOutputUI", "DropSourceLayout").GetComponentInChildren<Button>()!.Object));
        player.Game.WaitFor("AutoHiddenMessageUI");
        Assert.Contains($"{ConfigManager.tables.Row<FeatureRow>("RuneUI")!.LimitLevel[0]}", player.Game.TextOf("AutoHiddenMessageUI", "Label"));
        Assert.False(UIMgr.instance.IsUIActive("MakeRuneUI"));
    }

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
