namespace Dravo.Tests.Payments;

/// <summary>Several ways to pay: what is offered to whom, and what follows.</summary>
[Collection("client")]
public sealed class PayModeTests : IDisposable
{
    private readonly PlayingClient _player = new();
    private readonly Browser _browser = new();

    private GameDriver Game => _player.Game;

    public void Dispose()
    {
        _browser.Dispose();
        _player.Dispose();
    }

    /// <summary>
    /// Skips the shop and asks the pay controller directly for diamonds_60, with the given adapter
    /// as the current one.
    /// </summary>
    private void Buy(IPayAdapter? adapter)
    {
        UserPlatformMgr.instance.currentPayAdapter = adapter;
        // Without this a page left from an earlier purchase would end the wait for the new one at
        // once.
        _browser.Page = null;
        _player.Actor.GetPayController()!.RequestPay(RechargeTable.Find("diamonds_60")!);
    }

    /// <summary>The server's rules, and the screen or page that opens.</summary>
    [Theory]
    [InlineData("""{}""", "AltPayPromptUI")]
    [InlineData("""{"pay_filter": true, "support_pay": [{"mode": "paypal", "lang": "Klingon"}]}""", "AltPayPromptUI")]
    [InlineData("""{"support_pay": [{"mode": "paypal"}]}""", "page")]
    [InlineData("""{"support_pay": [{"mode": "paypal", "default": true}, {"mode": "wx_qrcode"}]}""", "SelectPayModeUI")]
    [InlineData("""{"pay_filter": true, "support_pay": [{"mode": "wx_qrcode"}, {"mode": "paypal", "default": true}]}""", "page")]
    [InlineData("""{"pay_filter": true, "support_pay": [{"mode": "wx_qrcode", "default": true, "pay_times": 1}, {"mode": "paypal"}]}""", "page")]
    [InlineData("""{"pay_filter": true, "support_pay": [{"mode": "wx_qrcode", "default": true, "lang": "Klingon"}, {"mode": "paypal"}, {"mode": "alipay"}]}""", "SelectPayModeUI")]
    [InlineData("""{"pay_filter": true, "support_pay": [{"mode": "wx_qrcode", "level_range": [50, 99]}, {"mode": "paypal", "utc_offset": -1}]}""", "page")]
    public void One_way_is_taken_at_once_and_several_are_offered(string options, string opens)
    {
        // A single usable mode leads straight to the page. With two, the default alone isn't
        // enough: paypal as default beside wx_qrcode opens the choice, and only with pay_filter
        // does the same pair open the page. Modes that don't fit the player drop out, and if none
        // is left the prompt appears.
        ResourceManager.serverConfig["more_pay_options"] = JsonTree.Parse(options);
        Buy(PayModeSelectBridge.instance);
        Game.Until(() => opens == "page" ? _browser.Page is not null : UIMgr.instance.IsUIActive(opens), what: opens);
        // Runs on a little, so that a page opening in addition to the expected screen is noticed
        // too.
        Game.Run(1);
        Assert.Equal(opens == "page", _browser.Page is not null);
    }

    [Fact]
    public void Whoever_finds_no_way_to_pay_is_back_at_what_he_wanted()
    {
        // With no adapter the buy button can only lead to the prompt. Escape must then uncover the
        // details of the product again and not end in an empty screen.
        UserPlatformMgr.instance.currentPayAdapter = null;
        UIRechargeDetails.GetActivityListAndShow(RechargeTable.Find("diamonds_60")!);
        Game.Click("RechargeDetailsUI", "buy");
        Game.WaitFor("AltPayPromptUI");
        Game.Press(Key.Escape);
        Game.WaitFor("RechargeDetailsUI");
    }

    /// <summary>The window with the price has closed, and another product lies under the pointer.</summary>
    [Fact]
    public void Until_the_page_is_there_a_second_press_orders_nothing_else()
    {
        ResourceManager.serverConfig["more_pay_options"] = JsonTree.Parse("""{"support_pay": [{"mode": "paypal"}]}""");
        // The answer to the order is held back until this is completed, which keeps the game in
        // the moment between press and page.
        TaskCompletionSource answer = new TaskCompletionSource();
        using FaultyServer line = new FaultyServer(_player.Server.Url) { Held = answer.Task };
        // Requests of the start have to be over before the address changes, or one of them could
        // be taken for the order that Passed counts below.
        Game.Until(static () => GlobalManager.requestMgr.isQuiet, what: "the answers of the start");
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        Game.IsImpatient = true;
        Buy(PayModeSelectBridge.instance);
        Game.Until(() => line.Passed == 1, what: "the order");
        Game.Run(1);
        // Has to be read while the answer is still held, because input is enabled again by the
        // time the page is there.
        bool canPress = UIMgr.isInputEnabled;
        answer.SetResult();
        Game.Until(() => _browser.Page is not null, what: "the page");
        Assert.Equal((false, true), (canPress, UIMgr.isInputEnabled));
    }

    /// <summary>Whoever stops in the store is offered the others, and the same order is paid there.</summary>
    [Fact]
    public void A_purchase_that_was_stopped_in_the_store_is_paid_on_a_page()
    {
        using StorePhone phone = new StorePhone();
        // The phone has to exist before the adapter is used, since it is the phone that answers
        // the adapter's calls.
        GooglePlayPayAdapter store = GooglePlayPayAdapter.instance;
        Game.Until(() => store.m_state == PAY_ADAPTER_STATE.READY, what: "the store");
        // Once the store is ready, the phone's price and currency have replaced those of the
        // table.
        Assert.Equal(("4,99 €", "EUR"), (RechargeTable.PriceOf(RechargeTable.Find("diamonds_60")!), RechargeTable.Find("diamonds_60")!.CurrencyType));
        Buy(store);
        Game.Until(() => phone.Asked is not null, what: "the store's question");
        // The purchase is broken off by hand instead of through phone.Pay, so the store has sold
        // nothing and only the page can deliver the diamonds.
        PhoneHost.Send("/Root/Sdk", "purchaseFailedEvent", """{"error": "1005 cancelled", "response": 1}""");
        Game.Click("AltPayPromptUI", "PayModeList/0");
        Game.Until(() => _browser.Page is not null, what: "the page");
        _browser.Press("pay");
        // Coming back into focus is how the game learns that the player has left the browser.
        Game.World.TellFocus(true);
        Game.Until(() => _player.Record.GetInt("pay.history.diamonds_60.times") == 1, what: "the diamonds");
    }

    /// <summary>The program has ended between the payment and its news.</summary>
    [Fact]
    public void A_purchase_of_an_earlier_run_is_finished_once()
    {
        using StorePhone phone = new StorePhone();
        // Bought at the phone directly, before this test touches the adapter, so that the store
        // reports a purchase the running game never asked for.
        phone.Call("GooglePlayBilling", "purchaseProduct", "diamonds_60", _player.Actor.GetMainActorController()!.uid);
        phone.Pay();
        Assert.Equal(1, phone.Unfinished);
        GooglePlayPayAdapter store = GooglePlayPayAdapter.instance;
        Game.Until(() => store.m_state == PAY_ADAPTER_STATE.READY, what: "the store");
        // Leaves time for a mistaken second attempt to finish the purchase, which the phone would
        // count in Refused.
        Game.Run(2);
        Assert.Equal((0, 0), (phone.Unfinished, phone.Refused));
    }
}
