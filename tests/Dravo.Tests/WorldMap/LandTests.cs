/*
 * Checks what the client shows of the land and where a press on it leads. Some tests drive the map
 * itself and wait until the places have their names; others open the sheet of a field or mine
 * directly and press its button. Where fields need holders, the test writes them into the server's
 * world under its gate and then lets time pass, so that the client learns of them by its own
 * questions.
 */
using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Players;

namespace Dravo.Tests.WorldMap;

/// <summary>The picture of the land: whatever stands there for the player has a name, and a press leads to it.</summary>
[Collection("client")]
[TakesLong]
public sealed class LandTests
{
    /// <summary>The server's answer to a job's end may come when the player has left the map, or the whole castle.</summary>
    [Fact]
    public void The_list_of_jobs_may_be_told_news_that_nobody_sees()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        playing.Do(SampleScenes.City());
        Roads.Open("WorldMapUI");
        playing.Game.WaitFor("WorldMapUI");
        // The component is kept beyond the life of its screen, as a late answer from the server
        // would keep it.
        TimeTaskListView list = playing.Game.Widget("WorldMapUI", "task_list_view").GetComponent<TimeTaskListView>()!;
        UIMgr.instance.CloseUI("WorldMapUI");
        playing.Game.Run(1);
        // Told news twice: first when its screen is closed, then when its object is destroyed. The
        // test passes if neither call throws.
        list.UpdateUI();
        list.Object.Destroy();
        playing.Game.Run(1);
        list.UpdateUI();
    }

    /// <summary>Whoever has emptied it: nobody is to read there that somebody was here before him.</summary>
    [Fact]
    public void Emptied_fields_leave_the_map_and_others_show_who_is_there()
    {
        using MapPlayer player = new MapPlayer();
        player.Find("wood", player.Playing.Record.GetInt("level"));
        // Three fields without an owner are needed, one for each way of holding below.
        string[] fields = [.. player.Castle.SearchList.Where(static place => place.GetString("owner_uid").Length == 0).Select(static place => place.GetString("uid")).Take(3)];
        GameWorld world = player.Playing.Server.World;
        string me = player.Playing.Record.GetString("uid"), friend = world.Village.In("1").Walkers.First().Uid;
        lock (world.Gate)
            world.Transactions.RunDue(call =>
            {
                PlayerWriter owner = call.Other(me);
                Land own = Land.Find(world, "1", fields[0])!;
                string march = Marches.Start(owner, LandTarget.Of(own) with { IsNear = true }, Trees.Of((owner.Keys("hero")[0], new JsonTree())));
                // The march and the land book get the same end, so the team's guard and the hold
                // on the field run out together.
                Marches.Guard(owner, march, call.Now.AddMinutes(10), new JsonTree());
                LandBook.Hold(call, own, me, march, call.Now.AddMinutes(10));
                LandBook.Hold(call, Land.Find(world, "1", fields[1])!, friend, "", call.Now.AddMinutes(10));
                LandBook.Hold(call, Land.Find(world, "1", fields[2])!, friend, "", call.Now.AddHours(3));
            });
        player.Pass(TimeSpan.FromMinutes(1));
        // After one minute all three holds still run, so each field shows its holder, the player's
        // own included.
        Assert.Equal([me, friend, friend], fields.Select(Holder));
        player.Pass(TimeSpan.FromHours(1));
        // By now 61 minutes have passed. The two holds of ten minutes are over and those fields
        // have left the list, while the one of three hours still stands.
        Assert.Equal([null, null, friend], fields.Select(Holder));

        // Null means that the field is missing from the list. A field that is listed but free
        // would give an empty text, so the two can't be confused.
        string? Holder(string field) => player.Castle.SearchList.Find(place => place.GetString("uid") == field)?.GetString("owner_uid");
    }

    /// <summary>Nobody chooses a team in vain, also where somebody gathers already.</summary>
    [Fact]
    public void A_field_out_of_reach_says_so_before_a_team_is_chosen()
    {
        using MapPlayer player = new MapPlayer();
        GameWorld world = player.Playing.Server.World;
        // Takes a field that somebody holds already, because the refusal must come there as well
        // as on a free one.
        Land far = Land.Fields.SelectMany(kind => Land.Today(world, "1", false, kind, 70, 100)).First(land => LandBook.Holder(world, land) is not null);
        UIResourceCastle.Show(far.Uid);
        player.Playing.Game.Click("ResourceCastleUI", "war_btn");
        Assert.Equal(Localization.Get("s_resource_max_level_tip", ConfigManager.misc.ResourceMaxLevelDiff), player.Playing.Game.TextOf("AutoHiddenMessageUI", "Label"));
    }

    [Fact]
    public void A_mine_of_the_own_guild_says_so_before_teams_are_chosen()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        // The mine exists only in this tree; it counts as the player's because its owner is his
        // guild's uid.
        UIUnionMineOccupied.Show(JsonTree.Create("uid", "mine-1", "lvl", 1, "owner_uid", playing.Record.GetString("guild.gid"), "owner_name", "We"));
        playing.Game.Click("UnionMineOccupiedUI", "rally");
        Assert.Equal(Localization.Get("s_mine_is_yours"), playing.Game.TextOf("AutoHiddenMessageUI", "Label"));
        // The message alone isn't enough: the screen for launching a rally must stay closed too.
        Assert.False(UIMgr.instance.IsUIActive("LaunchRallyUI"));
    }

    [Fact]
    public void Mines_and_the_boss_of_the_guild_stand_on_the_land_and_lead_to_their_screens()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        GameDriver game = playing.Game;
        playing.Do(SampleScenes.City());
        Roads.Open("WorldMapUI");
        game.WaitFor("WorldMapUI");
        game.Touch(PlayerHand.PlaceOf(game.Widget("WorldMapUI", "places/0/castle")) + new Vector2(40, 90)); // a tower of the painted castle
        game.WaitFor("PlayerCastleUI");
        UIMgr.instance.CloseUI("PlayerCastleUI");
        foreach (var (name, screen, part) in new[] { ("s_union_mine", "UnionMineOccupiedUI", "title"), ("s_union_boss", "UnionBossCastleUI", "castle"), ("s_land_field_wood", "ResourceCastleUI", "castle") })
        {
            string shown = Localization.Get(name);
            int place = -1;
            // Places get their names as answers come in, so the search is repeated until one fits.
            // The index it leaves in place is the one pressed next.
            game.Until(() => (place = Names().FindIndex(one => one.Contains(shown, StringComparison.Ordinal))) >= 0, what: $"{shown} on the land");
            game.Click("WorldMapUI", $"places/{place}/{part}");
            game.WaitFor(screen);
            UIMgr.instance.CloseUI(screen);
        }

        // What is found while no map is open doesn't take their places before the next one has asked for them.
        Dictionary<string, Vector3> before = Guests();
        UIMgr.instance.ResetAllUI();
        bool isFound = false;
        // Searches while no map is open, so that the results are there before the next map asks
        // for the guild's boss and mine.
        playing.Actor.GetCastleController()!.SearchCastle(["wood", "crystal", "money", "cave"], 90, _ => isFound = true);
        game.Until(() => isFound, what: "places");
        Roads.Open("WorldMapUI");
        game.WaitFor("WorldMapUI");
        game.Until(() => Guests().Count == before.Count, what: "the guild's boss and mine");
        // Compares names and positions, so a guest that has moved to another place fails as well
        // as one that is missing.
        Assert.Equal(before, Guests());

        // Picks the boss and the mines whose name is followed by " S", with the position of each.
        // The names are the keys, so two equal ones would throw.
        Dictionary<string, Vector3> Guests() => Names().Index().Where(static one => one.Item.Contains(Localization.Get("s_union_boss"), StringComparison.Ordinal) || one.Item.Contains(Localization.Get("s_union_mine") + " S", StringComparison.Ordinal))
            .ToDictionary(static one => one.Item, one => game.Widget("WorldMapUI", "places").Child(one.Index).Position);

        // A place without a label gives an empty text instead of being left out, so an index in
        // this list is also the number of the place on the map.
        List<string> Names()
        {
            XList places = game.Widget("WorldMapUI", "places").GetComponent<XList>()!;
            return [.. Enumerable.Range(0, places.count).Select(i => places[i].GetWidget<Label>("name")?.Text ?? "")];
        }
    }
}
