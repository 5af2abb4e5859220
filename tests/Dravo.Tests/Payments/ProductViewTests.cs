/*
 * Checks the texts that ProductView writes for a product: title, line about the gift, and price.
 * One screen is opened once, and each case then fills the same widget from a changed copy of one
 * table row.
 */
namespace Dravo.Tests.Payments;

[Collection("client")]
public sealed class ProductViewTests
{
    private const string Product = "diamonds_60";

    // What is different about the product; whether it was bought before; whether its gift comes twice; title, line below and price.
    private static readonly (string Row, bool IsBought, bool IsDoubled, string Title, string Line, string Price)[] s_cases =
    [
        ("{}", false, false, " X 60", "30 diamonds extra, once", "$0.99"),
        ("{}", true, false, " X 60", "", "$0.99"),
        ("{}", true, true, " X 60", "30 diamonds extra, once", "$0.99"),
        ("""{"always_give": 1, "gift_diamond": 1000}""", true, false, " X 60", "1,000 diamonds extra", "$0.99"),
        ("""{"show_price": "", "unit": "€", "price": 6.5}""", true, false, " X 60", "", "€ 6.5"),
        ("""{"name": "s_recharge_card", "text": "s_recharge_card_text", "gift_diamond": 0}""", false, false, "Breakfast card", "150 diamonds now, then 60 a day for 30 days", "$0.99"),
        ("""{"name": "s_recharge_basket_hikers", "text": "s_recharge_basket_hikers_text", "gift_diamond": 0, "desc_type": "1", "item_list": ["5004", "2", "invite_druid_m", "3"]}""",
            false, false, "Basket for hikers", "200 diamonds, [00ff00]Crunchy Apple[-] X 2, {0} X 3", "$0.99"),
    ];

    /// <summary>
    /// The gift of the first purchase is promised to a new buyer, and to an earlier one only if it
    /// comes twice. With always_give it is promised regardless. An empty show_price makes the price
    /// out of unit and number, as in "€ 6.5".
    /// </summary>
    [Fact]
    public void Title_gift_and_price_follow_the_row()
    {
        using PlayingClient player = new PlayingClient();
        // Opened without any modes, only to get a real Detail widget to fill.
        UISelectPayMode.Show(JsonTree.Create("recharge_id", Product), []);
        player.Game.WaitFor("SelectPayModeUI");
        SceneObject view = player.Game.Widget("SelectPayModeUI", "Detail");
        // Takes the place of {0} in the last case; the other lines have no placeholder and pass
        // through string.Format unchanged.
        string piece = Localization.Get("s_hero_fragments", Localization.Get(ConfigManager.tables.Row<ItemRow>("invite_druid_m")!.Name));
        foreach ((string changes, bool isBought, bool isDoubled, string title, string line, string price) in s_cases)
        {
            // The changes go into a clone, because the row belongs to the shared tables and would
            // carry them into the next case.
            JsonTree row = ConfigManager.tables.Row<RechargeRow>(Product)!.Tree.Clone();
            row.Merge(JsonTree.Parse(changes)!);
            // Written in every round, also as 0, since the player is the same for all cases.
            player.Actor.GetPropController()!.SetInt($"pay.history.{Product}.times", isBought ? 1 : 0, false);
            ProductView.Fill(view, row.As<RechargeRow>(), isDoubled);
            Assert.Equal((title, string.Format(line, piece), price), (Text("title_switch"), Text("gift_desc"), Text("recharge_value")));
        }

        string Text(string name) => view.FindAnywhere(name)!.GetComponentInChildren<Dravo.Engine.Ui.Label>()!.Text;
    }
}
