using Dravo.Server;

namespace Dravo.Tests.Payments;

/// <summary>Whatever happens on the way, a paid order is delivered, and only once. The same for every way to pay.</summary>
[TakesLong]
[Collection("client")]
public sealed class DeliveredOnceTests : IDisposable
{
    private const string Product = "basket_hikers";
    private const string Item = "5062";
    private const int ItemsInside = 3;
    private const string OwnPlatform = "qarvo";
    private const string Key = "a key of the test";

    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-pay-").FullName;
    private readonly Device _device = new();
    private readonly Browser _browser = new();
    private readonly StorePhone _phone = new();
    private readonly int _port = Loopback.FreePort();
    private string _way = "";
    private string _uid = "";
    private GameServer _server = null!;
    private GameDriver _game = null!;

    /// <summary>The client hands in a receipt; else the player pays on a page, which tells the server by itself.</summary>
    private bool HasReceipt => _way is "google-play" or "amazon" or "onestore" or OwnPlatform;

    [Theory]
    [InlineData("paypal")]
    [InlineData("wx_qrcode")]
    [InlineData("alipay")]
    [InlineData("alipay2")]
    [InlineData("google-play")]
    [InlineData("amazon")]
    [InlineData("onestore")]
    [InlineData(OwnPlatform)]
    public void Each_order_is_delivered_once(string way)
    {
        _way = way;
        StartServer();
        MakePlayer("hiker");
        StartGame();

        Order();
        Pay();
        Expect(1);
        RepeatReport();
        RefuseForgeries();
        Expect(1);

        // The player thinks it over for a long time.
        Order();
        _game.Run(130);
        Expect(1);
        Pay();
        Expect(2);

        // The program ends before the payment, and both end right after the next one.
        Order();
        Action pay = PayLater();
        _game.Dispose();
        StartGame();
        pay();
        Expect(3);
        Order();
        Pay();
        _game.Dispose();
        _server.Dispose();
        StartServer();
        StartGame();
        Expect(4);

        // An hour without a connection.
        Order();
        pay = PayLater();
        _server.Dispose();
        if (HasReceipt) pay();
        for (int second = 0; second < 3600; second++) _game.World.Step(1);
        StartServer();
        if (!HasReceipt) pay();
        Expect(5);
        Assert.Equal((0, 0), (_phone.Unfinished, _phone.Refused));
    }

    /// <summary>A phone is handed round, and some take their time to pay.</summary>
    [Theory]
    [InlineData("google-play")]
    [InlineData("amazon")]
    [InlineData("onestore")]
    [InlineData("paypal")]
    public void What_is_paid_when_somebody_else_plays_is_for_whoever_ordered_it(string way)
    {
        _way = way;
        StartServer();
        MakePlayer("sister");
        MakePlayer("hiker");
        StartGame();
        Order();
        Action pay = PayLater();
        _game.Root.GotoState(GlobalManager.SN_PLATFORM_LOGIN, true, null);
        _game.LogIn("sister", "porridge");
        pay();
        ExpectAtHiker(1);

        // The program ends while he is asked, and she comes first.
        _game.Dispose();
        StartGame();
        Order();
        pay = PayLater();
        _game.Dispose();
        if (HasReceipt) pay();
        _game = new GameDriver(_server, _device);
        _game.LogIn("sister", "porridge");
        if (!HasReceipt) pay();
        ExpectAtHiker(2);

        void ExpectAtHiker(int deliveries)
        {
            _game.Until(() => _server.World.Records.Get(_uid).Tree.GetInt($"pay.history.{Product}.times") == deliveries, what: $"delivery {deliveries}");
            _game.Run(12);
            Assert.Equal((0, 0, false), (GlobalManager.main_actor!.GetItemController()!.GetItemCount(Item), _phone.Unfinished, UIMgr.instance.IsUIActive("MessageBox")));
        }
    }

    /// <summary>Only the server at which it was ordered can deliver it. The other one refused the receipt, and it was thrown away.</summary>
    [Theory]
    [InlineData("google-play")]
    [InlineData("amazon")]
    [InlineData("onestore")]
    public void What_is_paid_when_the_phone_plays_at_another_server_waits_for_its_own(string way)
    {
        _way = way;
        StartServer();
        MakePlayer("hiker");
        StartGame();
        Order();
        _game.Dispose();
        string folder = Directory.CreateTempSubdirectory("dravo-pay-").FullName;
        using (GameServer other = StartServer(folder, Loopback.FreePort()))
        {
            MakePlayer("hiker", other);
            _game = new GameDriver(other, _device);
            _game.LogIn("hiker", "porridge");
            _phone.Pay();
            _game.Run(12);
            Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
            _game.Dispose();
        }
        Directory.Delete(folder, recursive: true);
        StartGame();
        Expect(1);
        Assert.Equal(0, _phone.Unfinished);
    }

    /// <summary>The phone has kept the receipt with yesterday's address, and the store is done with it.</summary>
    [Fact]
    public void What_was_paid_without_a_line_finds_the_server_that_has_moved()
    {
        _way = "google-play";
        StartServer();
        MakePlayer("hiker");
        StartGame();
        Order();
        _server.Dispose();
        _phone.Pay();
        _game.Run(8);
        _game.Dispose();
        _server = StartServer(_folder, Loopback.FreePort());
        StartGame();
        Expect(1);
    }

    /// <summary>It kept the order with the role.</summary>
    [Fact]
    public void What_was_ordered_in_an_earlier_game_is_delivered_in_this_one()
    {
        const string Kept = "one_store_order";
        _way = "onestore";
        StartServer();
        MakePlayer("hiker");
        StartGame();
        Order();
        _device.Store.SetText($"{GlobalManager.main_actor!.GetMainActorController()!.id}_{Kept}", _device.Store.GetText(Kept));
        _device.Store.Delete(Kept);
        _game.Dispose();
        _phone.Pay();
        StartGame();
        Expect(1);
    }

    public void Dispose()
    {
        _game.Dispose();
        _server.Dispose();
        _phone.Dispose();
        _browser.Dispose();
        Directory.Delete(_folder, recursive: true);
        Assert.Equal(0, _server.Errors);
    }

    private void StartServer() => _server = StartServer(_folder, _port);

    private GameServer StartServer(string folder, int port) => GameServer.Start(new ServerOptions
    {
        PasswordRounds = 10,
        DataFolder = folder,
        Port = port,
        Neighbours = 0,
        // The pages of this server are the till only where nobody else takes the money.
        Configuration = !HasReceipt ? Trees.Of(("pay_platform", _way))
            : Trees.Of(("pay_platform", _way), ("google_public_key", _phone.PublicKey), ("store_public_key", _phone.PublicKey), ("secret_key", Key), ("pay_sign_key", Key)),
    });

    private void MakePlayer(string name) => _uid = MakePlayer(name, _server);

    private static string MakePlayer(string name, GameServer server)
    {
        using ServerClient client = new ServerClient(server);
        client.Register(name, "porridge").GetAwaiter().GetResult();
        client.CreateRole(name).GetAwaiter().GetResult();
        return client.Uid;
    }

    private void StartGame()
    {
        _game = new GameDriver(_server, _device);
        _game.LogIn("hiker", "porridge");
        _game.WaitFor("MainUI");
        ResourceManager.clientConfig.SetString("pay_sign_key", Key);
    }

    /// <summary>Up to the moment at which the player is asked for his money.</summary>
    private void Order()
    {
        _browser.Page = null;
        PayController payments = GlobalManager.main_actor!.GetPayController()!;
        if (UserPlatformMgr.instance.currentPayAdapter is StorePayAdapter store) _game.Until(() => store.m_state == PAY_ADAPTER_STATE.READY, what: "the store");
        // It takes the money without a question.
        if (_way == OwnPlatform) return;
        payments.RequestPay(RechargeTable.Find(Product)!);
        _game.Until(() =>
        {
            // The screen may just be asking whether the phone has paid, and takes no click then.
            if (_way == "wx_qrcode" && _browser.Page is null) _game.Click("QrCodeUI", "open_page");
            return HasReceipt ? _phone.Asked is not null : _browser.Page is not null;
        }, what: "the question for money");
    }

    private void Pay()
    {
        string known = KeptOrder();
        PayLater()();
        // It has the money only when the server has taken the order.
        if (_way == OwnPlatform) _game.Until(() => KeptOrder() != known, what: "the receipt");
    }

    private Action PayLater()
    {
        if (_way == OwnPlatform) return static () => GlobalManager.main_actor!.GetPayController()!.RequestPay(RechargeTable.Find(Product)!);
        if (HasReceipt) return _phone.Pay;
        Uri page = _browser.Page!;
        return () =>
        {
            Assert.Contains("Thank you", _browser.Press("pay", page));
            _game.World.TellFocus(true);
        };
    }

    /// <summary>A page is paid again, a report arrives again.</summary>
    private void RepeatReport()
    {
        for (int i = 0; i < 2; i++)
            if (HasReceipt) Assert.Equal("success", _browser.Read(new Uri(LastReport())));
            else Assert.Contains("This order is paid", _browser.Press("pay"));
    }

    private void RefuseForgeries()
    {
        string address = HasReceipt ? LastReport() : _browser.Page!.AbsoluteUri;
        string other = "p" + new string('x', _uid.Length - 1);
        foreach (string forged in Forge(address, other).Where(one => one != address))
        {
            string answer = HasReceipt ? _browser.Read(new Uri(forged)) : _browser.Press("pay", new Uri(forged));
            Assert.Contains(HasReceipt ? "s_pay_refused" : "This order is unknown", answer);
        }
    }

    /// <summary>Another buyer, another amount, another signature.</summary>
    private IEnumerable<string> Forge(string address, string other)
    {
        foreach (string name in (string[])["info", "passback_params", "callbackInfo"])
            if (Value(address, name) is { Length: > 0 } info)
                yield return address.Replace(XUtil.UrlEncode(info), _way == OwnPlatform ? XUtil.UrlEncode(info.Replace(_uid, other)) : PayInfo.Encode(XUtil.Base64Decode(info).Replace(_uid, other)));
        if (_way == "onestore") yield return address.Replace($"actor_uid={_uid}", $"actor_uid={other}");
        foreach (string name in (string[])["total_amount", "price", "diamond"])
            if (Value(address, name) is { Length: > 0 } amount) yield return address.Replace($"{name}={amount}", $"{name}=1{amount}");
        foreach (string name in (string[])["sign", "order_id"])
            if (Value(address, name) is { Length: > 0 } sign) yield return address.Replace($"{name}={XUtil.UrlEncode(sign)}", $"{name}=A{XUtil.UrlEncode(sign)}");
    }

    private static string Value(string address, string name) =>
        address.Split('?', '&').Where(part => part.StartsWith(name + "=")).Select(part => XUtil.UrlDecode(part[(name.Length + 1)..])).FirstOrDefault("");

    private string LastReport() => JsonTree.Parse(KeptOrder())!.GetString("get_req");

    private string KeptOrder() => _device.Store.GetText(GlobalManager.main_actor!.GetMainActorController()!.id + "_order_0");

    private void Expect(int deliveries)
    {
        _game.Until(() =>
        {
            // The connection was lost for a while: the player tries again.
            if (UIMgr.instance.IsUIActive("MessageBox")) _game.ClickAnswer(0);
            return GlobalManager.main_actor!.GetItemController()!.GetItemCount(Item) >= deliveries * ItemsInside;
        }, what: $"delivery {deliveries}");
        _game.Run(12);
        Assert.Equal(deliveries * ItemsInside, GlobalManager.main_actor!.GetItemController()!.GetItemCount(Item));
        Assert.Equal(deliveries, _server.World.Records.Get(_uid).Tree.GetInt($"pay.history.{Product}.times"));
    }
}
