/*
 * Holds answers back to check that the waiting sign stays up while the player still waits for
 * something, and goes when he does not. A FaultyServer stands between client and server: its
 * Passed counts the requests that have come through, and its Held is the task that an answer waits
 * for. A request keeps the task it met on arrival, so setting Held anew affects only later ones.
 * Tests therefore wait for Passed to rise before they change Held.
 */
using Dravo.Server;

namespace Dravo.Tests.Net;

/// <summary>The sign that the game waits, under which no click counts, stays as long as the player waits for anything.</summary>
[Collection("client")]
public sealed class WaitingSignTests
{
    private const string Sign = "NetworkLoadingUI";

    [Fact]
    public void Whoever_clicks_again_on_a_slow_line_pays_once()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        GameDriver game = player.Game;
        player.Do(SampleScenes.City());
        UIBuyEnergyOrStamina.ShowBuyEnergyOrStaminaUI("stamina");
        game.WaitFor("BuyEnergyOrStaminaUI");
        game.Run(20); // everything that the city asks for by itself is answered
        game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
        int before = player.Record.GetInt("vip.buy_stamina_times");
        Vector2 buy = PlayerHand.PlaceOf(game.Widget("BuyEnergyOrStaminaUI", "buy"));
        TaskCompletionSource aside = new TaskCompletionSource(), quiet = new TaskCompletionSource();
        using FaultyServer line = new FaultyServer(player.Server.Url) { Held = aside.Task };
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));

        bool isAnswered = false;
        // Beside lets this request run next to the queue, so its answer can arrive while the quiet
        // one still blocks the queue and the purchase behind it.
        Dravo.Client.Server.Ask("property_cd/sync", null, () => isAnswered = true, options: AskOptions.Silent | AskOptions.Beside);
        game.Until(() => line.Passed == 1, what: "the request aside");
        line.Held = quiet.Task;
        Dravo.Client.Server.Ask("property_cd/sync", null, static () => { }, options: AskOptions.Silent);
        game.Until(() => line.Passed == 2, what: "the quiet one");
        Click(); // waits for its turn behind the quiet one
        // Only the answer aside is let go. The purchase has not even been sent yet, so the sign
        // must survive this.
        aside.SetResult();
        game.Until(() => isAnswered, what: "the answer aside");
        game.Step(3);
        Assert.True(UIMgr.instance.IsUIActive(Sign));
        // This click falls on the sign and must be lost; if it counted, the record would end at
        // before + 2.
        Click();
        line.Held = Task.CompletedTask;
        quiet.SetResult();
        game.Until(static () => !GlobalManager.requestMgr.isAwaited, what: "the player's answers");
        game.Step(3);
        Assert.Equal((before + 1, false), (player.Record.GetInt("vip.buy_stamina_times"), UIMgr.instance.IsUIActive(Sign)));

        void Click()
        {
            game.Touch(buy);
            game.Step(3);
        }
    }

    [Fact]
    public void A_page_that_opens_meanwhile_leaves_the_sign()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = player.Game;
        player.Do(SampleScenes.City());
        game.Until(static () => GlobalManager.requestMgr.isQuiet, what: "the city's answers");
        TaskCompletionSource answer = new TaskCompletionSource();
        using FaultyServer line = new FaultyServer(player.Server.Url) { Held = answer.Task };
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        game.IsImpatient = true;
        Dravo.Client.Server.Ask("property_cd/sync", null, static () => { });
        game.Until(static () => UIMgr.instance.IsUIActive(Sign), what: "the sign");
        UIMgr.instance.ShowUI("PacketUI");
        // The page's kind and the sign's state must be read before the answer is released, since
        // the sign goes with it. The check of isFullScreenType makes sure that a full screen page
        // really opened, without which the test would prove little.
        game.Run(0.5f);
        (bool isPage, bool isThere) = (UIMgr.instance.FindUI("PacketUI")!.GetComponent<XUI>()!.isFullScreenType, UIMgr.instance.IsUIActive(Sign));
        line.Held = Task.CompletedTask;
        answer.SetResult();
        game.Until(static () => !UIMgr.instance.IsUIActive(Sign), what: "the end of the wait");
        Assert.Equal((true, true), (isPage, isThere));
    }

    [Fact]
    public void Another_answer_does_not_end_the_wait_for_a_language()
    {
        using GameServer server = GameServer.Start(new ServerOptions { ServesTexts = true });
        using FaultyServer line = new FaultyServer(server.Url);
        using GameDriver game = new GameDriver(GameServer.ConfigurationFor(line.Url), new Device());
        game.WaitFor("PlatformLoginUI");
        game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
        TaskCompletionSource texts = new TaskCompletionSource();
        line.Held = texts.Task;
        // The start of the client has already sent requests through the line, so the one for the
        // texts shows only as a rise above this count.
        int passed = line.Passed;
        GlobalManager.instance.StartRoutine(LocalizationMgr.SwitchLanguage("German"));
        game.Until(() => line.Passed > passed, what: "the request for the texts");
        // New requests now pass at once, while the one for the texts still hangs on its own task.
        // The ping can thus be answered first, and its answer must not take the sign away.
        line.Held = Task.CompletedTask;
        bool isAnswered = false;
        Dravo.Client.Server.Ask("node/ping", null, () => isAnswered = true);
        game.Until(() => isAnswered, what: "another answer");
        game.Step(3);
        Assert.True(UIMgr.instance.IsUIActive(Sign));
        texts.SetResult();
        game.WaitFor("PlatformLoginUI");
        Assert.False(UIMgr.instance.IsUIActive(Sign));
    }
}
