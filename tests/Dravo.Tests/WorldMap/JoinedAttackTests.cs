/*
 * Checks that a player under protection is asked before he joins a friend's rally. The friend is a
 * bare client on the same server: he joins the player's guild and calls a rally against a third
 * castle. The player then buys protection, opens the guild's marches and presses the button in the
 * friend's row.
 */
using Dravo.Server;

namespace Dravo.Tests.WorldMap;

[Collection("client")]
public sealed class JoinedAttackTests
{
    [Fact]
    public async Task Whoever_joins_an_attack_is_asked_about_his_umbrella()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        using ServerClient friend = await MapOwner.Enter(player.Server, "Friend");
        await friend.Do("guild/requestJoin", ("gid", player.Record.GetString("guild.gid")));
        // The target may be neither the player himself nor a castle under protection, which shows
        // as a protect_time that isn't empty. First throws if no such castle is found.
        string castle = (await friend.Do("castle/searchCastle", ("types", new List<object?> { "player" }), ("level", 40))).GetSubJsonTreeList("info")
            .First(one => one.GetString("uid") != player.Record.GetString("uid") && one.GetString("protect_time").Length == 0).GetString("uid");
        await friend.Do("castle/createJijie", ("target_uid", castle), ("time_type", 3), ("teams", MapOwner.Teams(friend)));
        player.Command("addItem", "id", "5022", "count", 1);
        player.Ask("castle/buyProtect");
        player.Do(SampleScenes.City());
        Roads.Open("guild_marches");
        player.Game.WaitFor("UnionMainUI");
        // Looked up anew at each call, so the row is right even if the list has been filled or
        // sorted again since.
        XList Rallies() => player.Game.Widget("UnionMainUI", "rally_list").GetComponent<XList>()!;
        int Row() => Rallies().ToList().FindIndex(static row => row.GetWidget<Label>("a/name")!.Text.Contains("Friend"));
        // The index stays -1 until the friend's rally has reached the list.
        player.Game.Until(() => Row() >= 0, what: "the friend's rally");
        player.Game.Click("UnionMainUI", $"rally_list/{Row()}/btn");
        player.Game.ExpectBox(Localization.Get("s_my_castle_protect"));
    }
}
