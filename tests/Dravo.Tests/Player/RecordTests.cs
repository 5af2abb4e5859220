/*
 * Checks the hero, item and guide controllers against the record that a playing client holds. The
 * tests change that record by server commands or by writing into it directly, then ask the
 * controllers and compare. Counts are taken before a change and compared as differences, so they
 * don't depend on what the player starts with. Only the test of line-up rows needs no player: it
 * builds a hero from a single field.
 */
namespace Dravo.Tests.Player;

/// <summary>What controllers on the player's object say about his record, against the real server.</summary>
[Collection("client")]
public sealed class RecordTests
{
    [Fact]
    public void Heroes_are_found_read_from_their_rows_and_counted_as_they_join()
    {
        using PlayingClient player = new PlayingClient();
        HeroController heroes = player.Actor.GetHeroController()!;
        int joined = 0;
        player.Actor.GetEventController()!.SetEventListener("hero_count_change", null, _ => joined++, once: false);
        JsonTree master = heroes.GetMasterHero()!;
        Assert.Equal("master", master.GetString("type"));
        Assert.Equal("Rowan", heroes.GetHeroByUID(master.GetString("uid"))!.GetString("name2"));
        Assert.Empty(heroes.GetOwnHeros(null));

        int before = heroes.ownHerosCount;
        // Has to be counted before the command, because afterwards these heroes are among the own
        // ones and the sum would no longer show that all of them joined.
        int strangers = heroes.GetNoActivateHeros(_ => true).Count;
        player.Command("activateAllHeros");
        Assert.Equal(before + strangers, heroes.ownHerosCount);
        // One event for the whole command, however many heroes it adds. The level command below
        // changes heroes but not their number, so the count stays at 1.
        Assert.Equal(1, joined);
        player.Command("setHeroLevel", "level", 10);
        Assert.Equal(1, joined);
        Assert.All(heroes, hero => Assert.Equal(10, hero.GetInt("level")));
        Assert.Equal(player.Record.GetInt("t_cp"), heroes.GetAllHeroCombatPower());
        JsonTree best = heroes.FindMaxCpHero()!;
        Assert.All(heroes, hero => Assert.True(hero.GetInt("t_cp") <= best.GetInt("t_cp")));
    }

    /// <summary>
    /// Kind and name come from two separate calls that divide the rows differently. Row 3 is MIDDLE
    /// but bears the name s_front, and row -1 is FRONT but bears s_back, so neither can be derived
    /// from the other.
    /// </summary>
    [Theory]
    [InlineData(-1, HERO_LINEUP_TYPE.FRONT, "s_back")]
    [InlineData(2, HERO_LINEUP_TYPE.FRONT, "s_front")]
    [InlineData(3, HERO_LINEUP_TYPE.MIDDLE, "s_front")]
    [InlineData(5, HERO_LINEUP_TYPE.MIDDLE, "s_middle")]
    [InlineData(6, HERO_LINEUP_TYPE.BACK, "s_back")]
    public void Rows_of_a_line_up_have_a_kind_and_a_name(int row, HERO_LINEUP_TYPE kind, string name)
    {
        using CoreWorld world = new CoreWorld();
        JsonTree hero = JsonTree.Create("formation_row", row);
        HeroController.GetHeroDetailInfo(hero, out _, out _, out string place);
        Assert.Equal((kind, Localization.Get(name)), (HeroController.GetHeroLineUpType(hero), place));
    }

    [Fact]
    public void Items_are_counted_over_all_their_records()
    {
        using PlayingClient player = new PlayingClient();
        ItemController items = player.Actor.GetItemController()!;
        int had = items.GetItemCount("5005");
        player.Command("addItem", "id", "5005", "count", 3);
        // Written straight into the client's record, so that item 5005 lies in a second record
        // under another uid: 3 from the command and 4 from here make had + 7.
        player.Record.SetSubJsonTree("items.other", JsonTree.Create("uid", "other", "id", "5005", "count", 4));
        player.Record.SetSubJsonTree("items.unknown", JsonTree.Create("uid", "unknown", "id", "no such item", "count", 2));
        Assert.Equal(had + 7, items.GetItemCount("5005"));
        Assert.Equal(2, items.GetItemCount("no such item"));
        // The record written above has no sub_type, so GetItem must add it from elsewhere.
        Assert.Equal("1", items.GetItem("other")!.GetString("sub_type"));
        Assert.True(items.HaveAllItem([]));
        // Every entry has to be covered. One piece is there, but had + 8 is one more than the had
        // + 7 in the bag, so the whole list fails.
        Assert.False(items.HaveAllItem([new ID_Count("5005", 1), new ID_Count("5005", had + 8)]));
        Assert.Contains(items.GetExpFruitItems(), item => item.GetString("id") == "5005");
        Assert.Equal(player.Record.GetSubJsonTree("items")!.Count, items.GetItems(ITEM_TYPE.ANY).Count);
        Assert.Equal(-1, items.getEquipIDByQuality(99));
    }

    [Fact]
    public void Red_points_lead_up_to_the_first_part_of_their_name()
    {
        using PlayingClient player = new PlayingClient();
        GuideController guide = player.Actor.GetGuideController()!;
        List<string> heard = [];
        guide.SetEventListener("test", null, e => heard.Add(e.eventName));
        guide.SetRedPromptState("test.b", false);
        guide.SetRedPromptState("test.daily", true);
        guide.SetRedPromptState("test.ride.one", true);
        guide.SetRedPromptState("test.ride.one", true);
        Assert.Equal((true, true, true), (guide.IsNeedHandle("test"), guide.IsNeedHandle("test.ride"), guide.IsNeedHandle("test.daily")));
        guide.SetRedPromptState("test.daily", false);
        guide.SetRedPromptState("test.daily", false);
        Assert.Equal((true, false), (guide.IsNeedHandle("test"), guide.IsNeedHandle("test.daily")));
        guide.SetRedPromptState("test.ride.one", false);
        Assert.Equal((false, false), (guide.IsNeedHandle("test"), guide.IsNeedHandle("test.ride")));
        // Four calls change something: daily on, ride.one on, daily off, ride.one off. The other
        // three set what is already so, the first of them a name never set before, and must not be
        // heard.
        Assert.Equal(4, heard.Count);
    }
}
