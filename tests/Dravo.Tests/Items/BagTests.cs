/*
 * Plays the bag through its screens: opening, selling, combining and eating things by clicks, then
 * checking the record and what is shown. Each test gets a new player, gives him items by command,
 * opens a screen and lets the game run until the answer has arrived. Waiting matters, since a
 * click only starts a request and the bag changes later. Cells and SeeGains are shared helpers for
 * the list and the floating rewards, and Milliseconds times the test with a thousand stacks.
 */
using Dravo.Bench;

namespace Dravo.Tests.Items;

/// <summary>From a won box to what was in it, by hand, and the bag of somebody who never throws anything away.</summary>
[Collection("client")]
public sealed class BagTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new object of this class for each test, so no test sees another's
    /// bag; Dispose ends the player afterwards.
    /// </summary>
    private readonly PlayingClient _player = new();

    private GameDriver Game => _player.Game;

    public void Dispose() => _player.Dispose();

    /// <summary>Whoever needs dust is led to a piece, and its button takes it apart.</summary>
    [Fact]
    public void What_a_hero_could_wear_is_not_the_first_to_be_taken_apart()
    {
        EquipController equips = _player.Actor.GetEquipController()!;
        // Splits the gear of quality 3 by whether one of the player's heroes could wear it: true
        // holds the wearable pieces, false the others.
        ILookup<bool, ItemRow> pieces = ConfigManager.tables.Rows<ItemRow>().Where(static row => row.Type == Equipment.ItemType && row.Quality == 3)
            .ToLookup(row => equips.GetItemCanOnEquipHeroList(row.Id).Count > 0);
        // The piece nobody can wear is added between two wearable ones, so a search that simply
        // takes the first or the last of the bag fails.
        foreach (ItemRow piece in (ItemRow[])[pieces[true].First(), pieces[false].First(), pieces[true].Last()]) _player.Command("addItem", "id", piece.Id, "count", 1);
        Assert.Equal(pieces[false].First().Id, _player.Actor.GetItemController()!.FindEquip(3)!.GetString("id"));
    }

    [Fact]
    public void A_won_box_is_found_opened_and_what_was_in_it_is_found_again()
    {
        _player.Command("addItem", "id", "chest_wood", "count", 3);
        _player.Command("addItem", "id", "5060", "count", 1);
        UIMgr.instance.ShowUI("MainUI");
        Game.WaitFor("MainUI");
        Game.Click("MainUI", "Item");
        Game.WaitFor("PacketUI");
        Game.Run(0.5f);
        // The cell is found the way a player would find it, by the visible number 3 in its corner.
        // The other item is added only once, so that its count cannot be taken for the chests.
        int chest = Cells().ToList().FindIndex(static cell => cell.Object.GetComponentInChildren<XViewBox>()?.rbLbl is { ActiveInHierarchy: true } count && count.GetComponent<Label>()!.Text == "3");
        Game.Click("PacketUI", $"list/{chest}");
        Game.WaitFor("ItemDetailUI");
        Game.Click("ItemDetailUI", "SaleBtn");
        Game.WaitFor("SaleItemUI");
        // Chooses all three, which is why none may be left below.
        Game.Click("SaleItemUI", "progress/MaxBtn");
        Game.Click("SaleItemUI", "SaleBtn");
        SeeGains();
        Assert.Equal(0, _player.Actor.GetItemController()!.GetItemCount("chest_wood"));
        Assert.True(UIMgr.instance.IsUIActive("PacketUI"));
        // The place of what has been used up is taken by the next thing.
        Assert.NotEqual(Localization.Get("s_item_chest_wood"), Game.TextOf("ItemDetailUI", "EquipName"));
    }

    /// <summary>Each is worth a choice of its own, also to whoever clicks twice.</summary>
    [Fact]
    public void One_choice_opens_one_chest()
    {
        _player.Command("addItem", "id", "chest_gem", "count", 2);
        UIItemDetail.Show(ConfigManager.tables.Row<ItemRow>("chest_gem")!);
        // The chest wants a choice first: a reward is picked before the button is clicked.
        Game.Click("ItemDetailUI", "rewards/1");
        for (int click = 0; click < 2; click++) Game.Click("ItemDetailUI", "SaleBtn");
        // The count is read only when no request is under way. Read earlier, it could still be 1
        // although a second chest was about to be opened.
        Game.Until(static () => GlobalManager.requestMgr.isQuiet, what: "the answers");
        Assert.Equal(1, _player.Actor.GetItemController()!.GetItemCount("chest_gem"));
    }

    [Fact]
    public void Pieces_become_a_whole_thing_that_floats_into_the_bag()
    {
        const string piece = "piece_star";
        // Exactly as many pieces as one whole thing needs, so none may be left over.
        _player.Command("addItem", "id", piece, "count", ConfigManager.tables.Row<ItemRow>(piece)!.ComposeNeedCount);
        UIItemCombine.Show(ConfigManager.tables.Row<ItemRow>(piece)!);
        Game.Click("ItemCombineUI", "btn_combine");
        SeeGains();
        // With no pieces left there is nothing more to combine, and the window has to close by
        // itself.
        Assert.Equal((0, false), (_player.Actor.GetItemController()!.GetItemCount(piece), UIMgr.instance.IsUIActive("ItemCombineUI")));
    }

    [Fact]
    public void A_single_piece_is_taken_apart_without_asking_how_many()
    {
        _player.Command("addItem", "id", "harbour_helm", "count", 1);
        ItemController bag = _player.Actor.GetItemController()!;
        ID_Count back = JsonTree.ToID_CountArray(ConfigManager.tables.Row<ItemRow>("harbour_helm")!.SaleGetItem)[0];
        // Counted before the sale, as the player may already own some of what comes back.
        int before = bag.GetItemCount(back.id);
        UISaleItem.ShowSaleItemUI(ConfigManager.tables.Row<ItemRow>("harbour_helm")!);
        Game.WaitFor("SaleItemUI");
        // With one piece there is no amount to choose, so the whole control is hidden.
        Assert.False(Game.Widget("SaleItemUI", "progress").ActiveInHierarchy);
        Game.Click("SaleItemUI", "SaleBtn");
        Game.Until(() => bag.GetItemCount(back.id) == before + back.count, what: "what it was made of");
        // Who has several can choose.
        _player.Command("addItem", "id", "harbour_helm", "count", 3);
        UISaleItem.ShowSaleItemUI(ConfigManager.tables.Row<ItemRow>("harbour_helm")!);
        Game.Click("SaleItemUI", "progress/AddBtn");
        // The choice starts at one, and a single click on the plus makes it 2 of 3.
        Assert.Equal("2/3", Game.Widget("SaleItemUI", "progress/Label").GetComponent<Label>()!.PlainText);
    }

    [Fact]
    public void A_double_sandwich_can_be_eaten()
    {
        string sandwich = ConfigManager.misc.DoubleExpItemId;
        _player.Command("addItem", "id", sandwich, "count", 1);
        UIItemDetail.Show(ConfigManager.tables.Row<ItemRow>(sandwich)!);
        Game.Click("ItemDetailUI", "FuncBtn");
        Game.Until(() => _player.Record.HaveProperty("exp_multi_e_time"), what: "double experience");
    }

    [Fact]
    public void Something_is_always_chosen_and_who_looks_elsewhere_finds_it_again()
    {
        _player.Command("addItem", "id", "harbour_helm", "count", 1);
        UIMgr.instance.ShowUI("PacketUI");
        Game.WaitFor("PacketUI");
        Game.Click("PacketUI", "Category/equip");
        Game.Run(0.3f);
        // Nothing in the list has been clicked: the page shows a piece because opening the
        // category chooses one.
        string name = Game.TextOf("ItemDetailUI", "EquipName");
        Game.Click("ItemDetailUI", "FuncBtn");
        Game.WaitFor("EquipCompoundUI");
        // The first escape only leaves the crafting page and must bring back the same piece. The
        // second closes the bag together with the page beside it.
        UIMgr.instance.OnEscape();
        Game.Run(0.5f);
        Assert.Equal(name, Game.TextOf("ItemDetailUI", "EquipName"));
        UIMgr.instance.OnEscape();
        Game.Run(0.5f);
        Assert.False(UIMgr.instance.IsUIActive("PacketUI") || UIMgr.instance.IsUIActive("ItemDetailUI"));
    }

    [Fact]
    public void A_thousand_stacks_open_and_scroll_at_once()
    {
        JsonTree items = _player.Record.GetSubJsonTree("items")!;
        // Written straight into the client's record, without the server. Each stack needs its own
        // uid, equal to its key, to count as a separate one.
        for (int i = 0; i < 1000; i++) items.SetSubJsonTree($"x{i}", JsonTree.Create("uid", $"x{i}", "id", "kitchen_helm", "count", 1));
        List<double> openings = [], frames = [];
        for (int i = 0; i < 5; i++)
        {
            UIMgr.instance.CloseUI("PacketUI");
            Game.Step(3);
            // The step belongs to the opening, since the screen may leave part of its building to
            // the first frame.
            openings.Add(Milliseconds(() =>
            {
                UIMgr.instance.ShowUI("PacketUI", JsonTree.Create("tab", "equip"));
                Game.Step();
            }));
        }
        Game.Run(0.5f);
        ScrollView view = ScrollView.At(PlayerHand.Find("PacketUI", "Packet"))!;
        // Scrolls by 200 a frame to the end of the list, where the place reaches 1. The limit of
        // 1000 frames keeps a list that does not move from hanging the test.
        while (view.Progress(false).Place < 1 && frames.Count < 1000)
        {
            view.Move(new Vector2(0, 200));
            frames.Add(Milliseconds(() => Game.Step()));
        }
        // Only what is in view has boxes.
        Assert.InRange(Cells().Count(static cell => cell.Object.GetComponentInChildren<XViewBox>() is not null), 12, 40);
        // The last move can push the list past its end. It is set back at once, so that the click
        // lands on a cell at rest.
        view.Restrict(instant: true);
        Game.Run(0.5f);
        Game.Click("PacketUI", "list/999");
        // The cell far down must have got a box again and show it as selected: boxes follow the
        // view, not the item.
        Assert.True(Cells().ElementAt(999).Object.GetComponentInChildren<XViewBox>()!.selected!.ActiveSelf);
        // Some of them compile: the quickest opening and the usual frame count.
        frames.Sort();
        Assert.True(openings.Min() < 50 && frames[frames.Count / 2] < 8, $"opened in {openings.Min()} ms, {frames.Count} frames of {frames[frames.Count / 2]} ms");
    }

    /// <summary>What has come floats up by itself: nobody has to click it away.</summary>
    private void SeeGains()
    {
        // The screen may not exist yet, or be there without a reward, so the wait is for the first
        // box in it.
        Game.Until(static () => UIMgr.instance.FindUI("FlowTipUI")?.GetComponentInChildren<XViewBox>() is not null, what: "what was inside");
        Assert.False(UIMgr.instance.IsUIActive("BoxRewardUI"));
        Game.Run(0.5f);
    }

    private static double Milliseconds(Action run)
    {
        double start = ThreadClock.Milliseconds;
        run();
        return ThreadClock.Milliseconds - start;
    }

    /// <summary>
    /// All cells of the list, also those out of view. These have no box, so callers must allow for
    /// null.
    /// </summary>
    private static IEnumerable<Widget> Cells() => UIMgr.instance.FindUI("PacketUI")!.GetWidget<XVirtualList>("list")!;
}
