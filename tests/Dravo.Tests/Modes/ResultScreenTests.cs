/*
 * Checks the windows that close a battle, one for victories and one for defeats. Victories are
 * shown with rewards made up by the test, defeats through the methods of UILevelCombatFail. The
 * contents appear bit by bit, so a test measures the moments with WhenSeen, runs the game until
 * all is there, or clicks to hurry it. Each test has its own PlayingClient, ended by Dispose.
 */
namespace Dravo.Tests.Modes;

/// <summary>The ends of won and lost battles.</summary>
[Collection("client")]
public sealed class ResultScreenTests : IDisposable
{
    private const string Won = "LevelCombatSuccessUI";
    private const string Lost = "LevelCombatFailUI";

    private readonly PlayingClient _playing = new();

    private GameDriver Game => _playing.Game;

    public void Dispose() => _playing.Dispose();

    [Fact]
    public void Stars_heroes_rewards_and_ways_on_come_one_after_the_other()
    {
        ShowVictory("mainline", JsonTree.Create("star_level", 2, "money", 500, "hero_exp", 40, "drop_items", JsonTree.Create("5004", 2)));
        Game.WaitFor(Won);
        // The later moments are measured from the first hero, so the time that the window takes to
        // open doesn't matter.
        double first = WhenSeen(() => Shown("HeroList") == 1);
        Assert.Equal(0.2f, WhenSeen(() => Shown("HeroList") == 2) - first, 0.05f);
        Assert.Equal(0, Shown("ItemList"));
        Assert.Equal(0.6f, WhenSeen(() => Shown("ItemList") == 1) - first, 0.05f);
        Assert.False(Game.Widget(Won, "FuncBtns").ActiveSelf);
        Assert.Equal(0.9f, WhenSeen(() => Game.Widget(Won, "FuncBtns").ActiveSelf) - first, 0.05f);
        // The buttons come at 0.9 seconds and thus before the third reward at 1; asking in the
        // other order would find the buttons there already and measure too late a time.
        Assert.Equal(1, WhenSeen(() => Shown("ItemList") == 3) - first, 0.05f);
        Assert.True(Game.Widget(Won, "Retry").ActiveInHierarchy);
        // The row has an order of its own: hero_exp stands before money, though the tree names
        // money first, and the drops follow. The stars take no slot.
        Assert.Equal(["40", "500", "2"], Rewards());
    }

    [Fact]
    public void Who_clicks_sees_all_at_once()
    {
        ShowVictory("mainline", JsonTree.Create("star_level", 2, "money", 500, "hero_exp", 40, "drop_items", JsonTree.Create("5004", 2)));
        Game.WaitFor(Won);
        Game.Touch(Game.World.Screen.Size / 2);
        // Two steps are far less than the second that the rewards take by themselves, so only the
        // click can have brought them all.
        Game.Step(2);
        Assert.Equal((2, 3), (Shown("HeroList"), Shown("ItemList")));
        Assert.True(Game.Widget(Won, "Back").ActiveInHierarchy);
    }

    [Fact]
    public void A_win_without_stars_or_finds_shows_only_the_heroes()
    {
        // Money alone doesn't open the row of rewards for this type, and without star_level the
        // window shows its other heading.
        ShowVictory("battle", JsonTree.Create("money", 500));
        Game.Run(3);
        Assert.Equal(2, Shown("HeroList"));
        Assert.False(Game.Widget(Won, "ItemList").ActiveInHierarchy);
        Assert.False(Game.Widget(Won, "StarLevel").ActiveInHierarchy);
        Assert.True(Game.Widget(Won, "SuccessWithoutStarLevel").ActiveInHierarchy);
        Assert.False(Game.Widget(Won, "Retry").ActiveInHierarchy);
    }

    /// <summary>As many as the first boss leaves.</summary>
    [Fact]
    public void Nine_rewards_lie_whole_in_their_row()
    {
        // Six kinds of finds, together with money, hero_exp and actor_exp, make the nine slots.
        JsonTree finds = JsonTree.Create("5004", 1, "5005", 1, "5016", 1, "5001", 1, "5002", 1, "5003", 1);
        ShowVictory("mainline", JsonTree.Create("star_level", 2, "money", 320, "hero_exp", 120, "actor_exp", 120, "drop_items", finds));
        Game.WaitFor(Won);
        Game.Run(5);
        Assert.Equal(9, Shown("ItemList"));
        (float left, float right) = Edges("ItemListScrollView");
        // The slots lie in a row, so the left edge of the first and the right edge of the ninth
        // are enough to show that none is cut off.
        Assert.InRange(Edges("ItemList/0").Left, left, right);
        Assert.InRange(Edges("ItemList/8").Right, left, right);

        (float Left, float Right) Edges(string path)
        {
            // Corners 0 and 2 lie diagonally opposite and give the left and the right edge.
            Vector3[] corners = Game.Widget(Won, path).GetComponent<Widget>()!.WorldCorners;
            return (corners[0].X, corners[2].X);
        }
    }

    /// <summary>Beyond the last level no row says how much experience comes next.</summary>
    [Theory]
    [InlineData(1, 10, false, null)]
    [InlineData(1, 10, true, "s_hero_death")]
    [InlineData(101, 0, false, "s_exp_full")]
    [InlineData(101, 0, true, "s_exp_full")]
    public void A_hero_tells_how_he_has_come_out(int level, int experience, bool isDead, string? sign)
    {
        // The full experience of level 101 goes before death: its sign is the same for the living
        // and the dead. At level 1 the dead get s_hero_death and the living no sign at all.
        JsonTree hero = JsonTree.Create("uid", "x", "id", "101", "level", level, "exp", experience, "icon", "shield_maiden_f");
        // The dead are listed by uid, so "x" in that list means this hero.
        UIMgr.instance.ShowUI(Won, JsonTree.Create("type", "battle", "rewards", new JsonTree(), "team", new List<JsonTree> { hero }, "dead", isDead ? new List<string> { "x" } : []));
        Game.Run(2);
        SceneObject text = Game.Widget(Won, "HeroList/0/MidLbl");
        Assert.Equal(sign is not null, text.ActiveSelf);
        if (sign is not null) Assert.Equal(Localization.Get(sign), text.GetComponent<Label>()!.Text);
    }

    [Fact]
    public void A_lost_castle_tells_what_is_gone_and_offers_no_second_try()
    {
        UILevelCombatFail.ShowCombatLevelFail("mainline");
        Game.Run(1);
        Assert.True(Game.Widget(Lost, "Retry").ActiveSelf);
        // Closed and given time to go, so that the castle's defeat opens the window afresh.
        UIMgr.instance.CloseUI(Lost);
        Game.Run(0.5f);

        UILevelCombatFail.ShowCombatLevelFailYingZhan("castle_combat", true, JsonTree.Create("wood", 120, "crystal", 5));
        Game.Run(1);
        Assert.False(Game.Widget(Lost, "Retry").ActiveSelf);
        // The losses keep the order of the tree: wood with 120 in row 0, crystal in row 1.
        Assert.Equal("120", Game.TextOf(Lost, "fail_list/0/count"));
        Assert.Equal("icon_crystal", Game.Widget(Lost, "fail_list/1/icon").GetComponent<SpriteWidget>()!.Sprite);
    }

    [Fact]
    public void A_defeat_keeps_nothing_of_the_last_one()
    {
        UILevelCombatFail.ShowCombatLevelFail("mainline");
        Game.Run(1);
        Assert.True(Game.Widget(Lost, "CombatPower").ActiveSelf);
        // Shown without closing the window first, so whatever the mainline defeat switched on has
        // to be switched off again here.
        UILevelCombatFail.ShowCombatLevelFail("union_boss");
        Game.Run(1);
        Assert.False(Game.Widget(Lost, "CombatPower").ActiveSelf);
        Assert.False(Game.Widget(Lost, "Retry").ActiveSelf);
    }

    /// <summary>Whoever presses a way that is still closed hears since when it is open, and has the others before him.</summary>
    [Theory]
    [InlineData("mainline", "GoToLottery", "LotteryUI")]
    [InlineData("endless", "GoToSkill", "SkillUI")]
    [InlineData("babel", "GoToRune", Lost)]
    public void Every_defeat_shows_all_ways_to_grow_and_changes_nobody_s_team(string type, string link, string page)
    {
        _playing.Do(SampleScenes.City());
        // Kept as text, because a reference to the tree would show any change on both sides of the
        // comparison.
        string team = $"{_playing.Record.GetSubJsonTree("mode_form")}";
        UILevelCombatFail.ShowCombatLevelFail(type);
        Game.Run(1);
        Assert.All((string[])["GoToLottery", "GoToHeroList", "GoToMemory", "GoToSkill", "GoToRune", "GoToHeroLevelUp"], way => Assert.True(Game.Widget(Lost, way).ActiveInHierarchy, way));
        Game.Click(Lost, link);
        // For the way that is still closed the page is the defeat window itself, which has to
        // stay.
        Game.WaitFor(page);
        Assert.Equal(team, $"{_playing.Record.GetSubJsonTree("mode_form")}");
    }

    [Fact]
    public void The_way_to_the_table_leads_to_whoever_is_furthest_behind()
    {
        _playing.Do(SampleScenes.City());
        // Sorted by rising level: the first is furthest behind, the last is furthest ahead.
        JsonTree[] team = [.. _playing.Actor.GetMainlineController()!.GetTeamHeros().OrderBy(static hero => hero.GetInt("level"))];
        UIMgr.instance.ShowUI("HeroListUI", JsonTree.Create("hero", team[^1])); // the page would show him again
        Game.WaitFor("HeroListUI");
        UIMgr.instance.CloseUI("HeroListUI");
        UILevelCombatFail.ShowCombatLevelFail("mainline");
        Game.Run(1);
        Game.Click(Lost, "GoToHeroLevelUp");
        Game.WaitFor("HeroListUI");
        // Levels are compared and not heroes, since several may share the lowest one. The check
        // below covers a team that is all on one level, where the hero shown before would pass
        // this one.
        Assert.Equal(team[0].GetInt("level"), UIMgr.instance.FindUI("HeroListUI")!.GetComponent<UIHeroList>()!.Chosen!.GetInt("level"));
        Assert.NotSame(team[^1], UIMgr.instance.FindUI("HeroListUI")!.GetComponent<UIHeroList>()!.Chosen);
    }

    /// <summary>Whoever clicks on to be done with a lost battle isn't led away by what comes under his pointer.</summary>
    [Theory]
    [InlineData("GoToRune")]
    [InlineData("Retry")]
    public void The_end_of_a_defeat_can_be_hurried_where_its_ways_come(string way)
    {
        _playing.Do(SampleScenes.City());
        UILevelCombatFail.ShowCombatLevelFail("mainline");
        Game.Run(1);
        // The place is measured on a window that has fully opened; then the window is closed and
        // shown again, so that the clicks can fall there before the button appears.
        Vector2 there = PlayerHand.PlaceOf(Game.Widget(Lost, way));
        UIMgr.instance.CloseUI(Lost);
        Game.Run(0.5f);
        UILevelCombatFail.ShowCombatLevelFail("mainline");
        // Six clicks, 0.4 seconds apart, reach from 0.4 to 2.4 seconds after opening, so they fall
        // both while the contents are still coming and after one of them has hurried these on.
        for (int click = 0; click < 6; click++)
        {
            Game.Run(0.4f);
            Game.Touch(there);
        }
        Game.Run(1);
        Assert.True(UIMgr.instance.IsUIActive(Lost));
    }

    private void ShowVictory(string type, JsonTree rewards)
    {
        // Two heroes, which is why the tests expect two slots in HeroList.
        List<JsonTree> team = [.. _playing.Actor.GetHeroController()!.Take(2)];
        UIMgr.instance.ShowUI(Won, JsonTree.Create("type", type, "rewards", rewards, "team", team, "dead", new List<string>()));
    }

    /// <summary>
    /// Runs the game on until the condition holds and returns the world's clock. Time only moves
    /// forward, so calls have to follow the order in which things appear.
    /// </summary>
    private double WhenSeen(Func<bool> isSeen)
    {
        Game.Until(isSeen, seconds: 3);
        return Game.World.Clock.Time;
    }

    /// <summary>
    /// Counts direct children that are active together with all their parents, so a hidden list
    /// gives 0.
    /// </summary>
    private int Shown(string list) => Game.Widget(Won, list).Children.Count(static slot => slot.ActiveInHierarchy);

    /// <summary>
    /// Unlike Shown, this reads every slot, active or not, so an expected list of three also means
    /// that there is no spare slot.
    /// </summary>
    private List<string> Rewards() => [.. Game.Widget(Won, "ItemList").Children.Select(static slot => slot.GetWidget<Label>("RbLbl")!.Text)];
}
