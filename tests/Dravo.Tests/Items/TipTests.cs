/*
 * Moves a real pointer over the items of a level's window and reads the tip that opens, then asks
 * by a touch and at last moves away. The names must be different and must come from the level's
 * own drops. A second test compares the owned count of two reward ids with the purse.
 */
namespace Dravo.Tests.Items;

/// <summary>What a thing is, for whoever holds or points at it.</summary>
[Collection("client")]
public sealed class TipTests
{
    private const int InView = 5;

    [Fact]
    public void A_mouse_that_rests_on_a_thing_shows_what_it_is_until_it_goes_on()
    {
        using PlayingClient playing = new PlayingClient();
        GameDriver game = playing.Game;
        UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("sub_ui", "1101"));
        game.WaitFor("LevelInfoUI");
        // The others come into view when the row is drawn.
        List<XViewBox> boxes = [.. game.Widget("LevelInfoUI", "ItemList").GetComponentsInChildren<XViewBox>().Take(InView)];
        List<string> names = [];
        foreach (XViewBox box in boxes)
        {
            game.World.Input.Report(new InputEvent(InputKind.PointerMove, PlayerHand.PlaceOf(box.Object)));
            game.Run(1);
            names.Add(game.TextOf("TipUI", "item/name"));
        }
        // The level may drop more than is in view, so the names read have to be a subset and not
        // the whole set.
        HashSet<string> things = [.. ConfigManager.tables.Row<LevelsRow>("1101")!.DropItemIds.Select(static id => Localization.Get(ConfigManager.tables.Row<ItemRow>(id)!.Name))];
        Assert.Equal(InView, names.Distinct().Count());
        Assert.Subset(things, names.ToHashSet());
        // Who asks by a click reads the answer as long.
        game.Touch(PlayerHand.PlaceOf(boxes[0].Object));
        game.Run(1);
        Assert.Equal(names[0], game.TextOf("TipUI", "item/name"));
        // A place in the corner, off the items, so the tip has to close.
        game.World.Input.Report(new InputEvent(InputKind.PointerMove, new Vector2(4, 4)));
        game.Run(0.5f);
        Assert.False(UIMgr.instance.IsUIActive("TipUI"));
    }

    [Fact]
    public void Coins_and_diamonds_of_a_reward_count_those_in_the_purse()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        Assert.Equal((playing.Record.GetInt("money"), playing.Record.GetInt("diamond")), (Goods.Owned("G"), Goods.Owned("5019")));
    }
}
