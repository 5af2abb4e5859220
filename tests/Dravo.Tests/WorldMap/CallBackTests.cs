/*
 * Checks how a march on the road is shown and called back in the client. One test follows a march
 * from the city's list to the map and on to the screen that hurries it, and another looks at the
 * button for turning round by type and state of march. Both feed the client a march made up by the
 * March helper, so no team has to leave on the server. The last uses a real march and holds back
 * one answer of the server, so that an old list arrives after a newer order.
 */
namespace Dravo.Tests.WorldMap;

/// <summary>Teams that may turn round have a button for it.</summary>
[Collection("client")]
public sealed class CallBackTests
{
    [Fact]
    public void From_the_city_a_march_is_followed_to_the_map_and_hurried_there()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        JsonTree march = March(RELATION_TYPE.SINGLE_PLAYER, ATTACK_STATE.START_OUT);
        // The helper leaves the attacker out, and here the march has to be the player's own.
        march["a_uid"] = player.Record.GetString("uid");
        PressMarchOn("MainUI");
        player.Game.WaitFor("WorldMapUI");
        player.Game.Run(1);
        // The first press only leads to the map. A second of play passes first, so that a screen
        // opening by itself would be noticed.
        Assert.False(UIMgr.instance.IsUIActive("AccelerateUI"));
        PressMarchOn("WorldMapUI");
        player.Game.WaitFor("AccelerateUI");

        // Tells the client of the march again on each screen, then finds its row by the sprite of
        // its action button, since other rows may stand in the same list. Without such a row the
        // index is -1 and the click finds nothing.
        void PressMarchOn(string screen)
        {
            player.Actor.GetCastleController()!.NoticeRelationUIUpdate("march", march);
            player.Game.Run(0.5f);
            int row = player.Game.Widget(screen, "relationXlist").GetComponent<XList>()!.ToList().FindIndex(static row => row.GetWidget<SpriteWidget>("action/sprite")!.Sprite == "Button_Next");
            player.Game.Click(screen, $"relationXlist/{row}/name");
        }
    }

    [Fact]
    public void Whoever_is_on_his_way_can_be_called_back()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        foreach ((RELATION_TYPE type, ATTACK_STATE state, bool mayTurn) in ((RELATION_TYPE, ATTACK_STATE, bool)[])
        [
            (RELATION_TYPE.SINGLE_PLAYER, ATTACK_STATE.START_OUT, true), (RELATION_TYPE.RALLY, ATTACK_STATE.START_OUT, true),
            (RELATION_TYPE.JOIN_JIJIE, ATTACK_STATE.MARCH_JOIN_RALY, true), (RELATION_TYPE.SINGLE_PLAYER, ATTACK_STATE.RETURN_HOME, false),
        ])
        {
            UIAccelerate.Show(March(type, state));
            player.Game.WaitFor("AccelerateUI");
            // Type and state stand on both sides only so that a failure names the case; the
            // comparison itself is about the button.
            Assert.Equal((type, state, mayTurn), (type, state, player.Game.Widget("AccelerateUI", "back").ActiveSelf));
            UIMgr.instance.CloseUI("AccelerateUI");
            player.Game.Run(1);
        }
    }

    /// <summary>The map looks again and again, beside what the player does.</summary>
    [Fact]
    public void A_list_that_is_older_than_an_order_does_not_undo_it()
    {
        using MapPlayer map = new MapPlayer();
        GameDriver game = map.Game;
        string march = map.March(ATTACK_STATE.ARRIVE);
        map.Playing.Server.Clock.StandsAt = map.Playing.Server.Clock.Present;
        // Questions still under way would be counted by the line below and taken for the list.
        game.Until(static () => GlobalManager.requestMgr.isQuiet, what: "quiet");
        TaskCompletionSource late = new TaskCompletionSource();
        using FaultyServer line = new FaultyServer(map.Playing.Server.Url) { Held = late.Task };
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        bool isTold = false;
        map.Castle.SyncAllMyRelations(_ => isTold = true);
        game.Until(() => line.Passed == 1, what: "the question");
        // The list's question goes on waiting for its own task, while whatever is asked from now
        // on passes at once. So the order overtakes the list.
        line.Held = Task.CompletedTask;
        map.Castle.Withdraw(march, null);
        game.ClickAnswer(0);
        game.Until(() => map.StateOf(march) == ATTACK_STATE.RETURN_HOME, what: "the order");
        map.Playing.Server.Clock.StandsAt -= TimeSpan.FromMinutes(1); // some places lie so near that the team would be home before the list comes
        // Only now does the list arrive, and it still knows the march as it stood before the
        // order.
        late.SetResult();
        game.Until(() => isTold, what: "the list");
        Assert.Equal(ATTACK_STATE.RETURN_HOME, map.StateOf(march));
    }

    /// <summary>
    /// With 300 seconds in all and arrival in 4 minutes, 240 seconds are left and a fifth of the
    /// way is done.
    /// </summary>
    private static JsonTree March(RELATION_TYPE type, ATTACK_STATE state) => JsonTree.Create("uid", "march", "type", (int)type, "state", (int)state, "t_uid", "field", "t_name", "s_land_field_wood",
        "t_castle_type", (int)CASTLE_TYPE.RESOURCE, "t_resource_type", "wood", "total_sec", 300, "arrive_time", GlobalManager.serverUTCTime.AddMinutes(4));
}
