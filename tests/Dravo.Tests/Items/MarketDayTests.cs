/*
 * Plays the invitation and shop pages by clicks, and compares what the pages show with the
 * player's record. The constructor gives each test a new player standing in MainUI. Game.Until
 * runs the game until a condition holds; IsOver is such a condition, but it also clicks away the
 * dialogs that would hold up a presentation. Most steps therefore follow one pattern: click, wait
 * for the record or page to change, then check.
 */
namespace Dravo.Tests.Items;

/// <summary>A new player's first walk past the bell and the stall, by hand.</summary>
[Collection("client")]
public sealed class MarketDayTests : IDisposable
{
    /// <summary>
    /// Belongs to this test alone and goes to the client, so the player has to be disposed of
    /// before the folder is deleted.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-market-").FullName;
    private readonly PlayingClient _player;

    private GameDriver Game => _player.Game;

    public MarketDayTests()
    {
        _player = new PlayingClient(folder: _folder);
        UIMgr.instance.ShowUI("MainUI");
        Game.WaitFor("MainUI");
    }

    public void Dispose()
    {
        _player.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void The_free_invitation_brings_something_and_the_next_one_costs()
    {
        int diamonds = _player.Record.GetInt("diamond");
        Game.Click("MainUI", "Lottery");
        Game.WaitFor("LotteryUI");
        // Nought is the price of the free invitation; the end of the test finds 120 in the same
        // place.
        Assert.Equal("0", Game.TextOf("LotteryUI", "lottery_diamond/lbl_money_count_once"));
        Game.Click("LotteryUI", "lottery_diamond/buy");
        Game.WaitFor("BoxRewardUI");
        Game.Until(IsOver, what: "the end of the presentation");
        // A click that was to hurry comes too late and meets the button that has just come up.
        Game.Click("BoxRewardUI", "TryAgain");
        Game.Run(1);
        // Neither the free invitation nor the hasty click may have cost anything.
        Assert.Equal(diamonds, _player.Record.GetInt("diamond"));
        // The same button, pressed a second later, does buy: the pause above is what makes the
        // difference.
        Game.Click("BoxRewardUI", "TryAgain");
        Game.Until(() => _player.Record.GetInt("diamond") == diamonds - 120, what: "the price of the second one");
        Game.Until(IsOver, what: "the second presentation");
        Game.Run(1);
        // Spends what is left, 120 at a time, and keeps the amount before each click in rest: 300
        // goes to 180, then to 60, where the loop ends. The free and the second invitation are
        // over by then.
        while (_player.Record.GetInt("diamond") is >= 120 and int rest)
        {
            Game.Click("BoxRewardUI", "TryAgain");
            Game.Until(() => _player.Record.GetInt("diamond") < rest, what: "the price of one more");
            Game.Until(IsOver, what: "one more presentation");
            Game.Run(1);
        }
        // Fewer than 120 diamonds remain, so this click can't buy and must not close the page
        // either.
        Game.Click("BoxRewardUI", "TryAgain");
        Game.Run(0.5f);
        Assert.True(UIMgr.instance.IsUIActive("BoxRewardUI"), "who can't pay keeps his prizes in sight");
        Game.Click("BoxRewardUI", "OK");
        Game.Run(0.5f);
        Assert.Equal("120", Game.TextOf("LotteryUI", "lottery_diamond/lbl_money_count_once"));
    }

    [Fact]
    public void A_good_of_the_stall_is_bought_and_marked_as_sold()
    {
        _player.Command("addItem", "id", "G", "count", 500_000);
        Roads.Open("goblin");
        Game.WaitFor("ShopUI");
        // The first good of the record is the one shown at "inventory/0/goods/0": page 0, place 0.
        JsonTree good = _player.Record.GetSubJsonTreeList("shop.goblin.items")[0];
        // Both amounts are read before the click, because the player may already own some of this
        // good.
        int money = _player.Record.GetInt("money"), owned = _player.Actor.GetItemController()!.GetItemCount(good.GetString("id"));
        Game.Click("ShopUI", "inventory/0/goods/0");
        Game.WaitFor("BuyUI");
        Game.Click("BuyUI", "buy");
        Game.Until(() => _player.Record.GetInt("money") == money - good.GetInt("total_price"), what: "the price");
        // A good is sold as a whole batch, so the bag grows by its count and not by one.
        Assert.Equal(owned + good.GetInt("count"), _player.Actor.GetItemController()!.GetItemCount(good.GetString("id")));
        Game.Run(0.5f);
        Assert.True(Game.Widget("ShopUI", "inventory/0/goods/0/sold_out").ActiveInHierarchy);
    }

    [Fact]
    public void More_than_twelve_goods_lie_on_pages()
    {
        Roads.Open("goblin");
        Game.WaitFor("ShopUI");
        List<JsonTree> goods = _player.Record.GetSubJsonTreeList("shop.goblin.items");
        // Twelve goods fill one page exactly, so neither arrow shows.
        Assert.Equal((12, false, false), (goods.Count, Shows("pre_page"), Shows("next_page")));
        // The two extra goods are put into the client's own record, without asking the server.
        // That makes 14, so two lie on the second page. The page doesn't learn of this by itself
        // and is told by the event below.
        _player.Record.GetSubJsonTree("shop.goblin")!["items"] = new List<object?>([.. goods, goods[0].Clone(), goods[1].Clone()]);
        UIMgr.instance.OnEvent("ShopUI", "UpdateShop", null);
        Assert.Equal((false, true), (Shows("pre_page"), Shows("next_page")));
        Game.Click("ShopUI", "next_page");
        Game.Run(1);
        Assert.Equal((true, false), (Shows("pre_page"), Shows("next_page")));
        // Page 1, place 1 is the fourteenth good; that it opens BuyUI shows that the second page
        // can be used and not only turned to.
        Game.Click("ShopUI", "inventory/1/goods/1");
        Game.WaitFor("BuyUI");

        bool Shows(string arrow) => Game.Widget("ShopUI", arrow).ActiveSelf;
    }

    /// <summary>Ten of them bring a hero for sure: he has come, and came once, whatever happens in between.</summary>
    [Fact]
    public void Ten_invitations_are_paid_once_and_all_answered_though_the_server_dies()
    {
        // Exactly the price of ten, so the purchase is possible whatever a new player starts with.
        _player.Command("addItem", "id", "5019", "count", 1080);
        int diamonds = _player.Record.GetInt("diamond"), heroes = _player.Record.GetSubJsonTree("hero")!.Count;
        Game.Click("MainUI", "Lottery");
        Game.WaitFor("LotteryUI");
        Game.Click("LotteryUI", "lottery_diamond/buy_ten");
        // Restarted straight after the click, before the game has run on to an answer. IsOver
        // presses the retry if the line broke.
        _player.RestartServer();
        Game.Until(IsOver, seconds: 60, what: "the end of the presentation");
        Assert.Equal(diamonds - 1080, _player.Record.GetInt("diamond"));
        Assert.Equal(10, Game.Widget("BoxRewardUI", "ItemList").GetComponent<XList>()!.count);
        // Compared with "greater" because ten invitations may bring more than one new hero.
        Assert.True(_player.Record.GetSubJsonTree("hero")!.Count > heroes);
        Game.Click("BoxRewardUI", "OK");
        Game.Run(0.5f);

        // A second restart shows that the payment was kept by the server and not only in the
        // client's record; slowSync fetches the state anew.
        _player.RestartServer();
        _player.Ask("sync/slowSync");
        Assert.Equal(diamonds - 1080, _player.Record.GetInt("diamond"));
    }

    /// <summary>A hero who comes is greeted on the way.</summary>
    private bool IsOver()
    {
        // Called again and again by Until, so each call deals with whatever dialog is up at that
        // moment and none is clicked unless it is there.
        if (UIMgr.instance.IsUIActive("MessageBox")) Game.ClickAnswer(0); // the line broke before the answer came: "Retry"
        // The greeting is open before its Close button appears, so both are checked before the
        // click.
        if (UIMgr.instance.IsUIActive("GetHeroUI") && PlayerHand.Find("GetHeroUI", "Close").ActiveInHierarchy) Game.Click("GetHeroUI", "Close");
        // BoxRewardUI is active during the presentation too; its OK button marks the end.
        return UIMgr.instance.IsUIActive("BoxRewardUI") && PlayerHand.Find("BoxRewardUI", "OK").ActiveInHierarchy;
    }
}
