/*
 * Covers the two directions of matching, heroes for an item and items for a hero, and then the
 * widget that draws a piece. The matching tests change what the hero with id 100 wears directly in
 * the client's tree and ask EquipController again, so its answers must follow the current state.
 * The widget test fills one box twice to see that nothing of the first piece remains.
 */
namespace Dravo.Tests.Heroes;

/// <summary>What equipment suits whom, and what its icon boxes show.</summary>
[Collection("client")]
public sealed class EquipmentTests
{
    [Fact]
    public void Equipment_is_offered_to_those_whom_it_would_improve()
    {
        using PlayingClient player = new PlayingClient();
        EquipController equipment = player.Actor.GetEquipController()!;
        JsonTree guardian = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        player.Command("addItem", "id", "kitchen_guardian", "count", 1);

        Assert.Equal(["BL"], EquipController.GetEquipType(guardian, 1));
        // Sorted before comparing, so the order in which the controller lists heroes is left open.
        Assert.Equal(["139", "100"], equipment.GetItemCanOnEquipHeroList("kitchen_guardian").OrderDescending());
        Assert.Empty(equipment.GetItemCanOnEquipHeroList("5004"));
        Assert.Single(equipment.GetHeroCanOnEquips(guardian, 1));
        Assert.Empty(equipment.GetHeroCanOnEquips(guardian, 2));

        // Hero 100 now wears the very piece on offer, which would improve nothing, so just 139
        // remains in the answer.
        guardian.SetSubJsonTree("equip.1", JsonTree.Create("id", "kitchen_guardian", "enhance_level", 1));
        Assert.Equal(["139"], equipment.GetItemCanOnEquipHeroList("kitchen_guardian"));
    }

    [Theory]
    [InlineData("table_ring", "kitchen_necklace", true)]
    [InlineData("kitchen_ring", "table_necklace", true)]
    [InlineData("table_ring", "table_necklace", false)]
    public void A_treasure_is_offered_for_either_of_its_slots(string one, string other, bool isOffered)
    {
        using PlayingClient player = new PlayingClient();
        JsonTree guardian = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        // Slots 5 and 6 both take treasures. One kitchen piece in either slot is enough for the
        // gatehouse necklace to be offered; with table pieces in both, it is not.
        guardian.SetSubJsonTree("equip", JsonTree.Create("5", JsonTree.Create("id", one), "6", JsonTree.Create("id", other)));
        Assert.Equal(isOffered, player.Actor.GetEquipController()!.GetItemCanOnEquipHeroList("gatehouse_necklace").Contains("100"));
    }

    [Fact]
    public void A_box_shows_gems_and_stars_of_the_piece_it_holds_and_forgets_them()
    {
        using PlayingClient player = new PlayingClient();
        XViewBox box = XStyleMgr.AddWidget<XViewBox>(UIMgr.uiRoot, "viewbox")!;
        JsonTree armour = JsonTree.Create("enhance_level", 13, "gem", JsonTree.Create("1", "GHP1"));
        // The tree carries no id, so its row is attached by hand; any row of category AR will do.
        armour.prototype = ConfigManager.tables.Rows<ItemRow>().First(row => row.Category == "AR");

        box.SetItem(armour);
        XList gems = box.Object.Find("gem_slots")!.GetComponent<XList>()!;
        // The gem stored under key 1 appears in the second of two slots, gems[1], while gems[0]
        // keeps an empty sprite.
        Assert.Equal((2, ConfigManager.tables.Row<ItemRow>("GHP1")!.Icon, ""),
            (gems.count, gems[1].GetWidget<SpriteWidget>("gem")!.Sprite, gems[0].GetWidget<SpriteWidget>("gem")!.Sprite));
        // One sprite found under equip_star is not counted as a star: level 13 gives four sprites,
        // hence three stars.
        Assert.Equal(3, box.Object.Find("equip_star")!.GetComponentsInChildren<SpriteWidget>().Count - 1);

        // The same box is filled again, this time by id, and must hide both the gem list and the
        // stars left from the armour.
        box.SetItem("5004");
        Assert.Equal((false, false), (gems.Object.ActiveSelf, box.Object.Find("equip_star")!.ActiveSelf));
    }
}
