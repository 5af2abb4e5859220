/*
 * Drives the line-up screen with clicks and compares what it shows with the static team held by
 * UIAdjustTeam. Tests start through Open, except the three-team one and the campaign one, which
 * call UIAdjustTeam themselves. Teams and states are keyed by a hero's uid, while the rows of the
 * list are named by his id, so GetHeroByID translates between the two. The constructor sends
 * activateAllHeros before each test, and the tests then look up heroes by fixed ids.
 */
namespace Dravo.Tests.Modes;

/// <summary>Choosing the heroes of a team, by real clicks.</summary>
[Collection("client")]
public sealed class TeamEditorTests : IDisposable
{
    private const string Screen = "AdjustTeamUI";

    private readonly PlayingClient _playing = new();

    public TeamEditorTests() => _playing.Command("activateAllHeros");

    private GameDriver Game => _playing.Game;

    private HeroController Heroes => _playing.Actor.GetHeroController()!;

    public void Dispose() => _playing.Dispose();

    [Fact]
    public void A_team_takes_six_and_gives_back_who_is_tapped_again()
    {
        Open(new JsonTree(), null);
        // Seven are tapped for six places, so the last tap has to be refused: the count stays at
        // 6/6 and a toast gives the limit.
        string[] ids = [.. Listed().Take(7)];
        foreach (string id in ids) Game.Click(Screen, "MyHeroList/" + id);
        Assert.Equal("6/6", Game.TextOf(Screen, "hero_count"));
        Assert.False(UIAdjustTeam.IsInTeamByID(ids[6]));
        ExpectToast(Localization.Get("s_team_max_tip_2", 6));

        // There are two ways out of the team: a second tap in the list brings 6 down to 5, and a
        // tap on the hero's place in the formation brings 5 down to 4.
        Game.Click(Screen, "MyHeroList/" + ids[0]);
        Assert.Equal("5/6", Game.TextOf(Screen, "hero_count"));
        Assert.Equal(5, Places().Count);
        Game.Click(Screen, "my_team/" + Places()[0].Name);
        Assert.Equal("4/6", Game.TextOf(Screen, "hero_count"));
    }

    [Fact]
    public void Heroes_who_are_busy_stay_out_and_the_fainted_stand_last()
    {
        (JsonTree away, JsonTree fainted, JsonTree hurt) = (Heroes.GetHeroByID("101")!, Heroes.GetHeroByID("109")!, Heroes.GetHeroByID("117")!);
        // Of these three, temp_use and a health of 0 keep a hero out, while 0.3 still lets him
        // fight. Three taps therefore leave 117 alone in the team.
        JsonTree states = JsonTree.Create(
            away.GetString("uid"), JsonTree.Create("temp_use", true),
            fainted.GetString("uid"), JsonTree.Create("hp_percent", 0f),
            hurt.GetString("uid"), JsonTree.Create("hp_percent", 0.3f));
        Open(new JsonTree(), states);
        foreach (string id in (string[])["101", "109", "117"]) Game.Click(Screen, "MyHeroList/" + id);
        Assert.Equal(["117"], UIAdjustTeam.GetTeamIds());
        Assert.Equal("109", Listed()[^1]);
    }

    /// <summary>Power counts nobody's wounds, so the sheet has to speak of them.</summary>
    [Theory]
    [InlineData(0.01f, true)]
    [InlineData(0.8f, false)]
    public void Whoever_sends_somebody_who_can_barely_stand_is_told(float health, bool isWarned)
    {
        Open(new JsonTree(), JsonTree.Create(Heroes.GetHeroByID("117")!.GetString("uid"), JsonTree.Create("hp_percent", health)));
        Assert.False(Game.Widget(Screen, "hurt").ActiveSelf);
        Game.Click(Screen, "MyHeroList/117");
        Assert.Equal(isWarned, Game.Widget(Screen, "hurt").ActiveSelf);
        // Taking him out must clear the warning again, so it has to follow who is in the team and
        // not who is in the list.
        Game.Click(Screen, "MyHeroList/117");
        Assert.False(Game.Widget(Screen, "hurt").ActiveSelf);
    }

    /// <summary>As the castle tells the states of those who can't come.</summary>
    [Theory]
    [InlineData("defense")]
    [InlineData("start_out")]
    [InlineData("guarding")]
    [InlineData("go_home")]
    [InlineData("captive")]
    [InlineData("temp_use")]
    [InlineData("death")]
    public void A_click_on_somebody_who_cannot_come_tells_how_he_will(string state)
    {
        JsonTree states = new JsonTree();
        // Each hero also carries a defense flag that is false, which must not be taken for the
        // reason. In the case "defense" the key comes twice, and the later true has to win.
        foreach (JsonTree hero in Heroes.GetOwnHeros(static _ => true)) states[hero.GetString("uid")] = JsonTree.Create("defense", false, state, true);
        Open(new JsonTree(), states);
        Game.Click(Screen, "MyHeroList/" + Listed()[0]);
        Game.Run(1);
        Assert.Equal(Localization.Get("s_free_" + state), Game.TextOf("TipUI", "lbl/text"));
        // Closing the line-up has to take the tip with it, and the refused tap must have left the
        // team empty.
        Game.Click(Screen, "Close");
        Assert.False(UIMgr.instance.IsUIActive("TipUI"));
        Assert.True(UIAdjustTeam.GetTeam().IsEmpty());
    }

    /// <summary>Whoever can free somebody is told how; with one who may come he needs no advice.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_player_whose_heroes_are_all_away_reads_how_to_free_some(bool isOneFree)
    {
        JsonTree states = new JsonTree();
        // Skip(1) leaves the first hero without a state, so he is free and the advice stays
        // hidden; Skip(0) marks every hero as away.
        foreach (JsonTree hero in Heroes.GetOwnHeros(static _ => true).Skip(isOneFree ? 1 : 0)) states[hero.GetString("uid")] = JsonTree.Create("defense", true);
        Open(new JsonTree(), states);
        Assert.Equal(!isOneFree, PlayerHand.Find(Screen, "nobody_free").ActiveSelf);
    }

    [Fact]
    public void Who_closes_the_saved_teams_stands_before_his_choice_again()
    {
        // Turns ids into a team: each becomes a uid followed by an empty tree, so two ids give
        // four arguments and two keys.
        JsonTree Uids(params string[] ids) => JsonTree.Create([.. ids.SelectMany(id => new object[] { Heroes.GetHeroByID(id)!.GetString("uid"), new JsonTree() })]);
        // Team 1 is saved with a hero who is not in the choice below, so that the two teams can be
        // told apart.
        _playing.Ask("formation/updateFormation", JsonTree.Create("no", 1, "name", "Supper", "team", Uids("101")));
        Open(Uids("109", "117"), null);
        Game.Click(Screen, "Formation");
        Game.WaitFor("EditTeamUI");
        Game.Click("EditTeamUI", "ChangeTeam");
        Game.WaitFor(Screen);
        // The same screen now edits the saved team, so the static team holds 101 in place of the
        // first choice. Closing both screens has to bring 109 and 117 back.
        Assert.Equal(["101"], UIAdjustTeam.GetTeamIds());
        Game.Click(Screen, "Close");
        Game.WaitFor("EditTeamUI");
        Game.Click("EditTeamUI", "Close");
        Game.WaitFor(Screen);
        Assert.Equal(["109", "117"], UIAdjustTeam.GetTeamIds().Order());
        Assert.True(PlayerHand.Find(Screen, "OK").ActiveSelf);
    }

    [Fact]
    public void The_list_narrows_to_a_class_or_an_element()
    {
        Open(new JsonTree(), null);
        int all = Listed().Count;
        Game.Click(Screen, "Mage");
        Assert.Equal(Heroes.Count(static h => h.GetInt("talent") == 2), Listed().Count);
        // Switch drops the class filter before Fire is pressed; otherwise the count would be of
        // mages with that element and not of all heroes with it.
        Game.Click(Screen, "Switch");
        Assert.Equal(all, Listed().Count);
        Game.Click(Screen, "Fire");
        Assert.Equal(Heroes.Count(static h => h.GetInt("e_type") == 2), Listed().Count);
        Game.Click(Screen, "Switch");
        Assert.Equal(Localization.Get("s_talent"), Game.TextOf(Screen, "Switch/Label"));
    }

    /// <summary>All forms of the Host are one person; a friend may lend a second hero of a kind.</summary>
    [Theory]
    [InlineData("139", "140", false)]
    [InlineData("139", "139", false)]
    [InlineData("101", "101", false)]
    [InlineData("139", "101", true)]
    public void Nobody_stands_in_a_team_twice(string member, string candidate, bool isWelcome)
    {
        Open(JsonTree.Create(Heroes.GetHeroByID(member)!.GetString("uid"), new JsonTree()), null);
        UIAdjustTeam editor = UIMgr.instance.FindUI(Screen)!.GetComponent<UIAdjustTeam>()!;
        // The candidate's uid is "lent", which differs from the member's, so a refusal has to come
        // from comparing ids. 139 and 140 count as one person, 139 and 101 as two.
        Assert.Equal(isWelcome, editor.IsCanFight(JsonTree.Create("id", candidate, "uid", "lent"), out string error));
        Assert.Equal(isWelcome, error.Length == 0);
    }

    [Fact]
    public void Three_teams_are_lined_up_one_after_the_other()
    {
        UIAdjustTeam.SetNextWorldRankMatchTeam("0");
        Game.WaitFor(Screen);
        // A later tab can't be opened before its turn, so the current one stays "0".
        Game.Click(Screen, "three_team_tabs/2");
        Assert.Equal("0", Game.Widget(Screen, "three_team_tabs").GetComponent<UIToggleEx>()!.currentTab!.Name);
        foreach (string id in (string[])["101", "109", "117"])
        {
            Game.Click(Screen, "MyHeroList/" + id);
            // Read before OK is pressed, because saving moves the index on. The wait below needs
            // the old number to find the saved team and to see that the next turn has come.
            int team = UIAdjustTeam.m_curIndex;
            Game.Click(Screen, "OK");
            Game.Until(() => _playing.Record.GetSubJsonTree($"mode_form.world_rank.{team}.heroes") is not null && UIAdjustTeam.m_curIndex > team, what: "the saved team");
            Game.Run(0.5f);
        }
        Assert.False(UIMgr.instance.IsUIActive(Screen));
    }

    [Fact]
    public void Everybody_fights_in_the_lane_in_which_the_line_up_shows_them()
    {
        JsonTree team = new JsonTree();
        foreach (string id in (string[])["135", "117", "109", "108", "101", "100"]) team[Heroes.GetHeroByID(id)!.GetString("uid")] = new JsonTree();
        Open(team, null);
        // Seven rows by three lanes, the same 21 places that Places looks through.
        FormationJsontreePos[,] shown = new FormationJsontreePos[7, 3];
        FormationController.Layout(UIAdjustTeam.GetTeamHeros(), shown);

        MainlineController campaign = _playing.Actor.GetMainlineController()!;
        // The level is entered from the callback of UpdateTeam, so that the battle is built from
        // this team.
        campaign.UpdateTeam(team, _ => campaign.EnterMainlineLevel(JsonTree.Create("area_id", "1", "dungeon_id", "11", "level_id", "1101")));
        Game.WaitFor("CombatUI");
        FormationController field = GlobalManager.instance.currentBattleState!.aPlayerFormation!;
        // Gathers the init_x of all heroes shown in a lane. Distinct and Single throw if two of
        // them stand at different x or if a lane is empty, so the team above has to fill all three
        // lanes.
        int[] lanes = [.. Enumerable.Range(0, 3).Select(lane => Enumerable.Range(0, 7).SelectMany(row => shown[row, lane].heroList)
            .Select(hero => field.GetHeroByUID(hero.GetString("uid"))!.GetPropController()!.GetInt("init_x")).Distinct().Single())];
        Assert.Equal([lanes[0], lanes[0] + 1, lanes[0] - 1], lanes); // the middle, and one on each side
    }

    [Fact]
    public void Who_has_lined_up_nobody_for_a_mode_begins_with_the_campaigns_team()
    {
        UIAdjustTeam.ShowAdjustTeamUI(_playing.Actor.GetTwmController()!.team, static _ => { }, null);
        Game.WaitFor(Screen);
        Assert.Equal(_playing.Actor.GetMainlineController()!.team!.Keys.Order(), UIAdjustTeam.GetTeam().Keys.Order());
        // Two empty teams would pass the comparison above, so the team must also hold somebody.
        Assert.False(UIAdjustTeam.GetTeam().IsEmpty());
    }

    /// <summary>
    /// Returns once the screen is up, so callers can click at once. With null for states, nothing
    /// is said against any hero.
    /// </summary>
    private void Open(JsonTree team, JsonTree? states)
    {
        UIAdjustTeam.ShowAdjustTeamUI(team, states, static _ => { }, null, null);
        Game.WaitFor(Screen);
    }

    /// <summary>
    /// Keeps the order of the rows, on which the test of the fainted relies.
    /// </summary>
    private List<string> Listed() => [.. Game.Widget(Screen, "MyHeroList").Children.Select(static o => o.Name)];

    /// <summary>
    /// Places are named "0" to "20", and the inactive ones hold nobody. A missing place would throw
    /// here instead of being skipped.
    /// </summary>
    private List<SceneObject> Places() =>
        [.. Enumerable.Range(0, 21).Select(n => Game.Widget(Screen, "my_team").Find($"{n}")!).Where(static place => place.ActiveSelf)];

    private void ExpectToast(string text) => Assert.Equal(text, Game.TextOf("AutoHiddenMessageUI", "Label"));
}
