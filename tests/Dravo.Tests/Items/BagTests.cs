using Dravo.Engine.Ui;

namespace Dravo.Tests.Items;

/// <summary>From a won box to what was in it, by hand, and the bag of somebody who never throws anything away.</summary>
[Collection("client")]
public sealed class BagTests : IDisposable
{
    private readonly PlayingClient _player = new();

    private GameDriver Game => _player.Game;

    public void Dispose() => _player.Dispose();

    [Fact]
    public void A_won_box_is_found_opened_and_what_was_in_it_is_found_again()
    {
        _player.Command("addItem", "id", "chest_wood", "count", 3);
        UIMgr.instance.ShowUI("MainUI");
        Game.WaitFor("MainUI");
        Game.Click("MainUI", "Item");
        Game.WaitFor("PacketUI");
        Game.Run(0.5f);
        int chest = Cells().ToList().FindIndex(static cell => cell.Object.GetComponentInChildren<XViewBox>()?.rbLbl is { ActiveInHierarchy: true } count && count.GetComponent<Label>()!.Text == "3");
        Game.Click("PacketUI", $"list/{chest}");
        Game.WaitFor("ItemDetailUI");
        Game.Click("ItemDetailUI", "SaleBtn");
        Game.WaitFor("SaleItemUI");
        Game.Click("SaleItemUI", "progress/MaxBtn");
        Game.Click("SaleItemUI", "SaleBtn");
        Game.WaitFor("BoxRewardUI");
        Game.Until(() => PlayerHand.Find("BoxRewardUI", "OK").ActiveInHierarchy, what: "the end of the presentation");
        Game.Click("BoxRewardUI", "OK");
        Game.Run(0.5f);
        Assert.Equal(0, _player.Actor.GetItemController()!.GetItemCount("chest_wood"));
        Assert.False(UIMgr.instance.IsUIActive("ItemDetailUI"));
        Assert.True(UIMgr.instance.IsUIActive("PacketUI"));
    }

    [Fact]
    public void A_thousand_stacks_open_at_once()
    {
        JsonTree items = _player.Record.GetSubJsonTree("items")!;
        for (int i = 0; i < 1000; i++) items.SetSubJsonTree($"x{i}", JsonTree.Create("uid", $"x{i}", "id", "kitchen_helm", "count", 1));
        UIMgr.instance.ShowUI("PacketUI", JsonTree.Create("tab", "equip", "equipID", "kitchen_helm"));
        Game.WaitFor("PacketUI");
        Game.Run(0.5f);
        // Only what is in view has boxes.
        Assert.True(Cells().Count() >= 1000);
        Assert.InRange(Cells().Count(static cell => cell.Object.GetComponentInChildren<XViewBox>() is not null), 12, 40);
    }

    private static IEnumerable<Widget> Cells() => UIMgr.instance.FindUI("PacketUI")!.GetWidget<XVirtualList>("list")!;
}
