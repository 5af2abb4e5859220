/*
 * Tests what can be crafted: first the bare rule on invented recipes, then the crafting page with
 * real items. The rule's test rewrites five rows of the item table and fills the bag directly,
 * then asks the item controller about A. The page's tests give materials by command, click the
 * button and look at the message box, the bag and the button's state.
 */
namespace Dravo.Tests.Items;

/// <summary>What can be made of what, with parts made on the way.</summary>
[Collection("client")]
public sealed class CompoundTests : IDisposable
{
    private readonly PlayingClient _player = new();

    public void Dispose() => _player.Dispose();

    /// <summary>Recipes and the bag as "item=part*count,…"; the answer for A.</summary>
    [Theory]
    [InlineData("A=B*1,C*1 C=D*1,E*1", "B*1,D*1,E*1", true)]
    [InlineData("A=B*1,B*1", "B*1", false)]
    [InlineData("A=B*1,C*2", "B*1,C*2", true)]
    [InlineData("A=B*3,D*1 B=E*2,D*1", "B*1,E*3,D*9", false)]
    [InlineData("A=B*3,D*1 B=E*2,D*1", "B*1,E*4,D*9", true)]
    [InlineData("A=B*1,C*1 B=A*1,C*1", "C*9", false)]
    [InlineData("A=", "B*9", false)]
    public void An_item_can_be_made_when_all_its_parts_are_there_or_can_be(string recipes, string bag, bool isPossible)
    {
        // The table belongs to the shared configuration and is frozen against changes, so it is
        // opened for the new rows and then put back as it was.
        JsonTree table = ConfigManager.tables.Table<ItemRow>();
        bool wasFrozen = table.frozen;
        table.frozen = false;
        // All five start without a recipe. A letter that the case does not mention then cannot be
        // made, nor does it keep a recipe from an earlier case.
        foreach (string id in (string[])["A", "B", "C", "D", "E"]) table.SetSubJsonTree(id, MadeRow.Of<ItemRow>(id, "need_item", new List<string>()));
        foreach (string recipe in recipes.Split(' '))
            table.SetSubJsonTree(recipe[..1], MadeRow.Of<ItemRow>(recipe[..1], "need_item", Pairs(recipe[2..])));
        table.frozen = wasFrozen;
        List<string> owned = Pairs(bag);
        // Names and counts alternate in the list, hence the step of two; the stacks are called t0,
        // t2 and so on.
        for (int i = 0; i < owned.Count; i += 2)
            _player.Record.SetSubJsonTree("items.t" + i, JsonTree.Create("uid", "t" + i, "id", owned[i], "count", int.Parse(owned[i + 1])));
        // Parts made on the way add up. With A=B*3,D*1 and B=E*2,D*1, one B in the bag leaves two
        // to make, which takes four E: three are too few. A part listed twice is needed twice, a
        // recipe that leads back to A must end in no, and an empty one makes nothing.
        Assert.Equal(isPossible, _player.Actor.GetItemController()!.IsCanCompound("A"));
    }

    /// <summary>The bag has one enchanted piece with a gem; the recipe reaches it directly, or by a part that is made on the way.</summary>
    [Theory]
    [InlineData("starlight_armour", 1, true)]
    [InlineData("starlight_armour", 2, false)]
    [InlineData("giant_armour", 3, true)]
    public void Nothing_enchanted_is_used_up_unasked(string item, int plain, bool asks)
    {
        foreach ((string id, int count) in ((string, int)[])[("harbour_armour", plain), ("5043", 9), ("piece_star", 99), ("G", 9_000_000)]) _player.Command("addItem", "id", id, "count", count);
        // Goes into the record by hand, as it needs an enhancement level and a gem.
        _player.Record.SetSubJsonTree("items.good", JsonTree.Create("uid", "good", "id", "harbour_armour", "count", 1, "enhance_level", 12, "gem", JsonTree.Create("1", "GHP1")));
        UIMgr.instance.ShowUI("EquipCompoundUI", JsonTree.Create("item", ConfigManager.tables.Row<ItemRow>(item)));
        _player.Game.Click("EquipCompoundUI", "CompoundBtn");
        _player.Game.Run(0.5f);
        // Starlight armour with two plain pieces leaves the enchanted one alone and asks nothing;
        // with one plain piece it has to ask. Giant armour asks even with three.
        Assert.Equal(asks, UIMgr.instance.IsUIActive("MessageBox"));
    }

    /// <summary>Until the parts have arrived, the page shows what there was before.</summary>
    [Fact]
    public void A_double_click_makes_one()
    {
        foreach ((string id, int count) in ((string, int)[])[("kitchen_helm", 4), ("5041", 9), ("G", 9_000_000)]) _player.Command("addItem", "id", id, "count", count);
        UIMgr.instance.ShowUI("EquipCompoundUI", JsonTree.Create("item", ConfigManager.tables.Row<ItemRow>("market_helm")));
        _player.Game.Click("EquipCompoundUI", "CompoundBtn");
        _player.Game.Until(() => _player.Actor.GetItemController()!.GetItemCount("market_helm") == 1, what: "the helm");
        Button make = _player.Game.Widget("EquipCompoundUI", "CompoundBtn").GetComponent<Button>()!;
        // The helm is already in the bag, but the button stays locked until the parts have flown
        // in. That keeps a second click from making another.
        Assert.False(make.IsInteractable);
        _player.Game.Until(() => make.IsInteractable, what: "the end of the flight");
    }

    /// <summary>
    /// Turns "B*1,C*2" into B, 1, C, 2. Empty text is caught first, because splitting it would give
    /// one empty name instead of none.
    /// </summary>
    private static List<string> Pairs(string text) => text.Length == 0 ? [] : [.. text.Split(',').SelectMany(static part => part.Split('*'))];
}
