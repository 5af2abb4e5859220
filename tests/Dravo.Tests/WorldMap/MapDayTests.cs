/*
 * Drives the client's screens through one session on the map with three marches out at once: a
 * gatherer on a wood field, a raid on a player's castle and a rally to a guild mine. The test
 * clicks widgets through GameDriver, while MapPlayer finds the targets, names the marches, moves
 * the server clock and reads states. The order counts, because a march takes its heroes from those
 * the earlier ones have left free, and the last checks need the clock moved far enough for nobody
 * to be out.
 */
namespace Dravo.Tests.WorldMap;

/// <summary>Three teams at once, through the screens: one gathers, one is hurried and called back, one waits for friends.</summary>
[Collection("client")]
[TakesLong]
public sealed class MapDayTests
{
    [Fact]
    public void Three_teams_are_out_and_all_of_them_come_home()
    {
        using MapPlayer map = new MapPlayer();
        GameDriver game = map.Game;
        // One hero on the wall leaves the others free to march.
        map.Playing.Ask("/town/updateTownDefenseTeam", JsonTree.Create("team", JsonTree.Create(map.Playing.Record.GetSubJsonTree("hero")!.Keys[^1], new JsonTree())));
        // The sample player already has marches out, as the MapPlayer constructor waits for one.
        // Thirty hours bring them home, and Greet closes the screens that would otherwise cover
        // the map.
        map.Pass(TimeSpan.FromHours(30));
        map.Greet();
        map.Playing.Command("addItem", "id", "5057", "count", 1);

        JsonTree field = map.Find("wood", 30);
        UISearch.ShowCastleUI(field);
        game.Click("ResourceCastleUI", "war_btn");
        Choose(6);
        string gatherer = map.MarchTo(field.GetString("uid"));
        // The field knows that somebody is on his way.
        game.Until(() => game.Widget("ResourceCastleUI", "war_btn").GetComponentInChildren<Label>()!.Text == Localization.Get("s_accelerate"), what: "the way to hurry him");
        game.Click("ResourceCastleUI", "war_btn");
        game.WaitFor("AccelerateUI");
        UIMgr.instance.CloseUI("AccelerateUI");
        UIMgr.instance.CloseUI("ResourceCastleUI");

        JsonTree castle = map.Find("player", 40);
        UISearch.ShowCastleUI(castle);
        // Either way costs the player's own umbrella.
        game.Click("PlayerCastleUI", "rally");
        // Answer 1 backs out, so no rally screen may open; answer 0 to the next question goes on
        // to the team editor.
        game.ClickAnswer(1);
        Assert.False(UIMgr.instance.IsUIActive("LaunchRallyUI"));
        game.Click("PlayerCastleUI", "war_btn");
        game.ClickAnswer(0);
        Choose(2);
        string raider = map.MarchTo(castle.GetString("uid"));
        UIMgr.instance.CloseUI("PlayerCastleUI");

        string mine = "";
        // The list comes through a callback, so the uid is still empty after this line and must be
        // waited for.
        map.Playing.Actor.GetUnionMineController()!.GetUnionMineList(reply => mine = reply.GetSubJsonTreeList("list")[^1].GetString("uid"));
        game.Until(() => mine.Length > 0, what: "the mines");
        UILaunchRally.Show(mine, CASTLE_TYPE.UNION_MINE);
        game.Click("LaunchRallyUI", "sureBtn");
        game.Click("WorldMapTeamListUI", "addTeamBtn");
        Choose(1);
        game.Until(static () => UIWorldMapTeamList.teams.Count == 1, what: "the team");
        game.Click("WorldMapTeamListUI", "sureBtn");
        string rally = map.MarchTo(mine);
        game.Until(() => Rows() == 3, what: "three teams on the list");
        Assert.Equal(ATTACK_STATE.GATHER, map.StateOf(rally));

        // Whoever is hurried may be there at once.
        DateTime arrival = map.Castle.GetRelation(raider)!.GetTime("arrive_time");
        game.Click("WorldMapUI", "task_list_view/relationXlist/1/action");
        game.Click("AccelerateUI", "item_list/0/btn");
        game.Until(() => map.Castle.GetRelation(raider)!.GetTime("arrive_time") < arrival, what: "a quicker team");
        if (map.StateOf(raider) == ATTACK_STATE.START_OUT)
        {
            game.Click("AccelerateUI", "back");
            game.ClickAnswer(0);
            // Null counts as well: a march that is already home has no relation left.
            game.Until(() => map.StateOf(raider) is null or ATTACK_STATE.RETURN_HOME, what: "the way back");
        }

        map.Pass(TimeSpan.FromMinutes(20));
        // Counted just before the gatherer's battle, so that exactly one more report must be there
        // at the end.
        int reports = Reports();
        map.Attack(gatherer);
        map.Fight("LevelCombatSuccessUI");
        // Taken after the battle and before the long wait, so the harvest lies wholly in the
        // difference. More is allowed, since wood may come from elsewhere too.
        int wood = map.Playing.Record.GetInt("wood");
        map.Pass(TimeSpan.FromHours(30));
        map.Greet();
        Assert.True(map.Playing.Record.GetInt("wood") >= wood + field.GetInt("wood"));
        Assert.Equal(reports + 1, Reports());
        Assert.Empty(map.Castle.GetAllMyRelations());

        void Choose(int count)
        {
            game.WaitFor("AdjustTeamUI");
            UIAdjustTeam editor = UIMgr.instance.FindUI("AdjustTeamUI")!.GetComponent<UIAdjustTeam>()!;
            // Heroes on the wall or on the road are not Free in the open editor and drop out. The
            // list is complete before the first click, so a click that changes a hero's state
            // cannot disturb the choice.
            List<JsonTree> free = [.. map.Playing.Actor.GetHeroController()!.Where(hero => editor.GetHeroState(hero) == HeroStates.Free).OrderByDescending(HeroController.GetCombatPower).Take(count)];
            foreach (JsonTree hero in free) game.Click("AdjustTeamUI", $"MyHeroList/{hero.GetString("id")}");
            game.Click("AdjustTeamUI", "OK");
        }

        int Rows() => game.Widget("WorldMapUI", "task_list_view/relationXlist").GetComponent<XList>()!.count;

        int Reports()
        {
            Roads.Open("WorldMapUI");
            game.Click("WorldMapUI", "report");
            game.WaitFor("BattleReportUI");
            int count = game.Widget("BattleReportUI", "report_list").GetComponent<XList>()!.count;
            UIMgr.instance.CloseUI("BattleReportUI");
            return count;
        }
    }
}
