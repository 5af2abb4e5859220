/*
 * Plays whole days on the map through the client's screens, with battles that are really fought
 * out. MapPlayer carries the common steps: finding a place, choosing a team, marching, attacking,
 * fighting and letting time pass. The first test goes through a lost fight, a field that is
 * gathered and two caves; the second through a raid on a neighbour and a rally for a mine. Each
 * part needs the teams of the one before to be home, so long times pass in between.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.WorldMap;

/// <summary>Days outside the gates, through the screens.</summary>
[Collection("client")]
[TakesLong]
public sealed class MapBattleTests
{
    [Fact]
    public void Teams_fight_for_fields_and_caves_and_bring_home_what_they_win()
    {
        using MapPlayer map = new MapPlayer();
        GameDriver game = map.Game;

        // One team stands before a field already, too weak to take it.
        string weak = map.March(ATTACK_STATE.ARRIVE);
        map.Attack(weak);
        map.Fight("LevelCombatFailUI");
        // A field next to the castle is so near that the team may be home by now.
        game.Until(() => map.StateOf(weak) is null or ATTACK_STATE.RETURN_HOME, what: "the way home");
        // Long enough for the beaten team to be home and rested, as the next fight needs a strong
        // one.
        map.Pass(TimeSpan.FromHours(30));
        Assert.Empty(map.Castle.GetAllMyRelations());
        map.Greet();

        JsonTree field = map.Find("crystal", 40);
        UISearch.ShowCastleUI(field);
        game.Click("ResourceCastleUI", "war_btn");
        map.ChooseTeam();
        string strong = map.MarchTo(field.GetString("uid"));
        map.Pass(TimeSpan.FromHours(1));
        map.Attack(strong);
        map.Fight("LevelCombatSuccessUI");
        // The field's sheet comes back with its new holder, whose heroes are as hurt as they came out.
        game.Until(() => UIMgr.instance.IsUIActive("ResourceCastleUI") && game.Widget("ResourceCastleUI", "war_btn").ActiveInHierarchy, what: "the field's sheet");
        Assert.Equal(Localization.Get("s_guarding"), game.TextOf("ResourceCastleUI", "war_btn"));
        game.Until(() => map.StateOf(strong) == ATTACK_STATE.GUARD, what: "the gatherers");
        JsonTree hurt = new JsonTree();
        map.Castle.GetAllHeroState((int)CASTLE_TYPE.RESOURCE, states => hurt = states);
        JsonTree guards = new JsonTree();
        CastleController.GetCastleDetailInfo(field.GetString("uid"), info => guards = info.GetSubJsonTree("pk_data.hero_state")!);
        // The two answers come independently of each other, and both are needed for the
        // comparison.
        game.Until(() => hurt.Count > 0 && guards.Count > 0, what: "the wounds");
        // The field's sheet names its guards with two characters before the hero's own key, so
        // these are cut off to find the same hero among the player's own.
        Assert.All(guards.Keys, guard => Assert.Equal(hurt.GetFloat($"{guard[2..]}.hp_percent"), guards.GetFloat($"{guard}.hp_percent")));
        int crystal = map.Playing.Record.GetInt("crystal");
        map.Pass(TimeSpan.FromHours(9));
        map.Greet();
        // The whole field must have come home, with up to 2000 more for what grew at home. With
        // 1000 before and a field of 5000, anything from 6000 to 8000 is right.
        Assert.InRange(map.Playing.Record.GetInt("crystal"), crystal + field.GetInt("crystal"), crystal + field.GetInt("crystal") + 2000);

        // A cave is fought at once.
        JsonTree cave = map.Find("cave", 40);
        // Counts only the items that this cave promises, before the fight.
        Dictionary<string, int> before = cave.GetSubJsonTree("items")!.Keys.ToDictionary(static id => id, Owned);
        UISearch.ShowCastleUI(cave);
        game.Click("MonsterCastleUI", "war_btn");
        map.ChooseTeam();
        map.Fight("LevelCombatSuccessUI");
        Assert.All(before, item => Assert.Equal(item.Value + cave.GetSubJsonTree("items")!.GetInt(item.Key), Owned(item.Key)));

        // Nobody cheers over one that somebody else has emptied meanwhile.
        JsonTree emptied = map.Find("cave", 40);
        UISearch.ShowCastleUI(emptied);
        game.Click("MonsterCastleUI", "war_btn");
        map.ChooseTeam();
        // The cave may be emptied only once the battle has begun; earlier, the client might not
        // get as far as fighting.
        game.WaitForState(GlobalManager.SN_CASTLE_COMBAT);
        GameWorld world = map.Playing.Server.World;
        lock (world.Gate) world.Transactions.RunDue(call => LandBook.Clear(call, Land.Find(world, "1", emptied.GetString("uid"))!));
        // Waits for either end, so a wrongly shown victory ends the wait and fails at the box
        // below instead of running out the time.
        game.Until(static () => UIMgr.instance.IsUIActive("MessageBox") || UIMgr.instance.IsUIActive("LevelCombatSuccessUI"), seconds: 400, what: "the end");
        game.ExpectBox("s_march_too_late");
        game.ClickAnswer(0);
        game.WaitForState(GlobalManager.SN_CITY);

        int Owned(string item) => map.Playing.Actor.GetItemController()!.GetItemCount(item);
    }

    [Fact]
    public void A_castle_is_raided_and_a_rally_takes_a_mine()
    {
        using MapPlayer map = new MapPlayer();
        GameDriver game = map.Game;
        map.Pass(TimeSpan.FromHours(30));
        map.Greet();

        JsonTree neighbour = map.Find("player", 23);
        UISearch.ShowCastleUI(neighbour);
        game.Click("PlayerCastleUI", "war_btn");
        // Whoever goes out to fight folds his own umbrella.
        game.ClickAnswer(0);
        map.ChooseTeam();
        string raid = map.MarchTo(neighbour.GetString("uid"));
        map.Pass(TimeSpan.FromHours(1));
        map.Attack(raid);
        map.Fight("LevelCombatSuccessUI");
        map.Pass(TimeSpan.FromHours(20));
        // Some neighbours have nothing to spare.
        if (game.Waits(static () => UIMgr.instance.IsUIActive("WorldMapCombatSuccessUI"))) map.Greet();

        // At some hours a mine belongs to nobody.
        JsonTree mine = JsonTree.Empty;
        game.Until(() =>
        {
            // Goes on to the next full hour: at 14:20 it passes 40 minutes, at 14:00 a whole hour.
            // Each round thus looks at another hour.
            map.Pass(TimeSpan.FromHours(1) - TimeSpan.FromMinutes(map.Playing.Server.Clock.UtcNow.Minute));
            bool isTold = false;
            map.Playing.Actor.GetUnionMineController()!.GetUnionMineList(_ => isTold = true);
            game.Until(() => isTold, what: "the mines");
            // Takes the last mine of the list, fetched anew in each round, since its owner may
            // have changed.
            mine = map.Playing.Actor.GetUnionMineController()!.FortressList[^1];
            return mine.GetString("owner_name").Length == 0;
        }, what: "a free mine");
        UIUnionMineOccupied.Show(mine);
        game.Click("UnionMineOccupiedUI", "rally");
        game.Click("LaunchRallyUI", "sureBtn");
        game.Click("WorldMapTeamListUI", "addTeamBtn");
        map.ChooseTeam();
        // The rally can be sent only with a team in it, and the chosen one takes a moment to reach
        // the list.
        game.Until(static () => UIWorldMapTeamList.teams.Count == 1, what: "the team");
        game.Click("WorldMapTeamListUI", "sureBtn");
        string rally = map.MarchTo(mine.GetString("uid"));
        // A rally doesn't set out at once as a single march does: it first gathers at home.
        Assert.Equal(ATTACK_STATE.GATHER, map.StateOf(rally));
        map.Pass(TimeSpan.FromMinutes(4));
        // Four minutes on, the rally must already hold marches of its own.
        Assert.NotEmpty(map.Castle.GetRelation(rally)!.GetSubJsonTree("relations")!);
        map.Pass(TimeSpan.FromMinutes(15));
        // After 19 minutes in all, gathering and road are both behind it.
        Assert.Equal(ATTACK_STATE.ARRIVE, map.StateOf(rally));
        map.Attack(rally);
        map.Fight("LevelCombatSuccessUI");
        // Winning isn't the end: the rally has to stay at the mine as its guard.
        game.Until(() => map.StateOf(rally) == ATTACK_STATE.GUARD, what: "the sugar");
    }
}
