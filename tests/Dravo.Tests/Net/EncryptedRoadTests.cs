/*
 * Follows a player over an encrypted line: login, the gateway's messages and a payment in the
 * browser. Before line.Trust is called a request has to fail, so that the later success shows the
 * certificate is really checked. The account is made over the plain address, as the line isn't
 * trusted yet.
 */
using System.Security.Authentication;
using Dravo.Engine.Net;
using Dravo.Server;
using Dravo.Tests.Payments;

namespace Dravo.Tests.Net;

[Collection("client")]
public sealed class EncryptedRoadTests
{
    [Fact]
    public void Over_an_encrypted_line_a_player_reaches_the_city_hears_what_happens_and_pays()
    {
        if (!OperatingSystem.IsLinux()) return; // elsewhere a person is asked before anything is trusted
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, IsHurried = true });
        FaultRoadTests.MakeAccount(server.Url);
        using EncryptedLine line = new EncryptedLine(server.Url);
        HttpOperation stranger = Http.Get(line.Url + "/ping");
        // No game runs yet to step frames, so the thread itself waits for the request to end.
        SpinWait.SpinUntil(() => stranger.IsDone);
        Assert.IsType<AuthenticationException>(stranger.Exception);

        line.Trust();
        using GameDriver game = new GameDriver(GameServer.ConfigurationFor(line.Url));
        game.LogIn("rowan", "porridge");
        SceneObject player = GlobalManager.main_actor!;
        game.Until(() => player.GetGatewayController()!.isStarted, what: "the gateway");

        using Browser browser = new Browser();
        player.GetPayController()!.RequestPay(RechargeTable.Find("diamonds_60")!);
        game.Until(() => browser.Page is not null, what: "the payment page");
        // The payment page has to lie on the encrypted line too, not on the plain server behind
        // it.
        Assert.StartsWith(line.Url, $"{browser.Page}");
        Assert.Contains("Thank you", browser.Press("pay"));
        game.Until(() => player.GetPropController()!.GetInt("pay.history.diamonds_60.times") == 1, what: "the diamonds");
    }
}
