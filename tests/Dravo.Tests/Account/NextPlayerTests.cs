/*
 * Plays the client through a change of player and checks that nothing of the first one reaches the
 * second. The tests go from the city or a level to the login page, then look at what the managers
 * still hold, which message boxes remain, and who comes in. Remains searches the fields of the
 * managers by reflection. The last test changes the server instead and keeps the device. Managers
 * and main_actor are reached through statics, so tests of the "client" collection run one after
 * another.
 */
using System.Collections;
using System.Reflection;
using Dravo.Server;

namespace Dravo.Tests.Account;

/// <summary>Two people share a computer, and one comes after the other without starting the game anew.</summary>
[Collection("client")]
public sealed class NextPlayerTests
{
    private const string Boss = "1108";

    [Fact]
    public void Whoever_comes_next_meets_nothing_of_the_player_before()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = player.Game;
        string[] hers = [player.Record.GetString("uid"), player.Record.GetString("name"), game.Root.userInfo.GetString("token"), game.Root.globalProperties.GetString("session_id")];
        // The search must find her while she plays. Otherwise the empty result after the change of
        // player would prove nothing.
        Assert.NotEmpty(Remains(hers));
        game.EnterLevel(Boss);
        player.Actor.GetMainlineController()!.OnLeaveMainlineReturn("fail", new JsonTree());

        // On her way to a page of the city she hears that she plays elsewhere.
        game.WaitFor("LevelCombatFailUI");
        game.Run(2);
        game.Click("LevelCombatFailUI", "GoToHeroLevelUp");
        game.Root.GotoState(GlobalManager.SN_PLATFORM_LOGIN, true, null);
        game.WaitFor("PlatformLoginUI");
        Assert.Empty(Remains(hers));

        // The server doesn't know the next one, and doesn't take him for her.
        game.Root.StartRoutine(((UserPlatformLoginState)game.Root.currentState!).OnThirdPartyLoginReturn(
            JsonTree.Create("userID", "bob", "token", "of yesterday", "login_platform_id", "qarvo")));
        game.ClickAnswer(0);
        game.WaitFor("PlatformLoginUI");
        // The box was answered and the login page is back, so a refused token must not have
        // brought any actor to life.
        Assert.False(GlobalManager.main_actor.IsAlive());
    }

    /// <summary>Also where new tables are fetched on the way there.</summary>
    [Theory]
    [InlineData(GlobalManager.SN_PLATFORM_LOGIN)]
    [InlineData(GlobalManager.SN_UPDATE)]
    public void Nobody_is_asked_at_the_door_what_was_meant_for_the_player_before(string way)
    {
        using PlayingClient player = new PlayingClient();
        player.Do(SampleScenes.City());
        int answers = 0;
        // Four boxes wait in all. One click answers the first, so the count is 1, and the three
        // others must vanish on the way to the door without their callbacks being run.
        for (int box = 0; box < 3; box++) UIMgr.instance.ShowOKMessageBox("s_act_finished", Answer);
        UIMgr.instance.ShowOKCancelMessageBox("s_exit_union_tip", Answer, Answer);
        player.Game.ClickAnswer(0);
        Assert.Equal(1, answers);
        player.Game.Root.GotoState(way, true, null);
        player.Game.WaitFor("PlatformLoginUI");
        // Runs on for a while after the door is there, so that a box which comes up late is
        // noticed too.
        player.Game.Run(1);
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
        Assert.Equal(1, answers);

        // Besides counting, it opens a page of the city, as a real answer might, which has no
        // place at the login page.
        void Answer()
        {
            answers++;
            UIMgr.instance.ShowUI("MainUI");
        }
    }

    /// <summary>Some phones sign the next one in at once.</summary>
    [Fact]
    public void Whoever_is_signed_in_before_the_door_is_there_comes_in()
    {
        using PlayingClient player = new PlayingClient();
        player.Do(SampleScenes.City());
        (SceneObject before, JsonTree user, string name) = (player.Actor, player.Game.Root.userInfo.Clone(), player.Record.GetString("name"));
        AccountMgr.instance.loginActionType = AccountMgr.enLoginActionType.Login;
        player.Game.Root.GotoState(GlobalManager.SN_PLATFORM_LOGIN, true, null);
        // Fired straight after the change of state, before anything waits for the login page. The
        // user was cloned earlier, so clearing userInfo on the way can't empty what is sent here.
        player.Game.Root.eventService.FireEvent("third_party_login_on_success", user);
        // The same person signs in again, so the name can't tell the two apart. Only a living
        // actor that is another object than the one before shows that a new login took place.
        player.Game.Until(() => GlobalManager.main_actor.IsAlive() && GlobalManager.main_actor != before, what: "the next player");
        player.Game.WaitForState(GlobalManager.SN_CITY);
        Assert.Equal(name, player.Record.GetString("name"));
    }

    [Fact]
    public void What_is_kept_for_a_role_is_unknown_to_the_one_on_another_server()
    {
        // One device serves both rounds, while server and game are disposed at the end of each.
        // Both rounds must read 0 before writing 3, so a 3 in the second would have come from the
        // first server's role.
        Device device = new Device();
        for (int i = 0; i < 2; i++)
        {
            using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 0 });
            using GameDriver game = new GameDriver(server, device);
            Routine arrival = GlobalManager.instance.StartRoutine(SamplePlayer.Enter());
            game.Until(() => arrival.IsDone, what: "the player");
            PlayerLocalStorageController own = GlobalManager.main_actor!.GetPlayerLocalStorageController()!;
            Assert.Equal(0, own.GetInt("pages", 0));
            own.SetInt("pages", 3);
        }
    }

    /// <summary>Where the managers, which outlive a player, still have a text of his.</summary>
    private static List<string> Remains(string[] texts)
    {
        // DeclaredOnly with a walk up the base types is needed because reflection doesn't return
        // the private fields of a base class when asked for a derived one.
        List<string> found = [];
        foreach (Component manager in GlobalManager.root.Components)
            for (Type? type = manager.GetType(); type is not null; type = type.BaseType)
                foreach (FieldInfo field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                    Look(field.GetValue(manager), $"{type.Name}.{field.Name}", 0);
        return found;

        // Follows a value down and notes the place of each string that equals one of the texts as
        // a whole. Keys of a JsonTree are added to the place, while entries of other collections
        // keep the place of their field.
        void Look(object? value, string place, int depth)
        {
            // Strings are compared before the depth is checked, so a text at depth 10 is still
            // found, but no container there is opened. That limit also ends cycles. Frozen trees
            // and arrays of more than 1000 entries are passed over, and null matches no branch.
            if (value is string text && texts.Contains(text)) found.Add(place);
            else if (value is JsonTree { frozen: true } || depth > 9) return;
            else if (value is JsonTree tree) foreach ((string key, object? below) in tree) Look(below, $"{place}.{key}", depth + 1);
            else if (value is IDictionary known) foreach (object? below in known.Values) Look(below, place, depth + 1);
            else if (value is ICollection many and not Array { Length: > 1000 }) foreach (object? below in many) Look(below, place, depth + 1);
        }
    }
}
