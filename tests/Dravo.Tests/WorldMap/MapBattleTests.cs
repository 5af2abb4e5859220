using Dravo.Engine.Ui;

namespace Dravo.Tests.WorldMap;

/// <summary>A day outside the gates through the screens: a field, a cave and somebody's castle.</summary>
[Collection("client")]
[TakesLong]
public sealed class MapBattleTests
{
    [Fact]
    public void Teams_fight_for_fields_caves_and_castles_and_bring_home_what_they_win()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = playing.Game;
        CastleController castle = playing.Actor.GetCastleController()!;
        // Nobody else may take anything of what is counted here.
        playing.Command("addItem", "id", "5022", "count", 20);
        for (int umbrella = 0; umbrella < 20; umbrella++) playing.Ask("castle/buyProtect");
        playing.Do(SampleScenes.City());
        Roads.Open("WorldMapUI");
        game.WaitFor("WorldMapUI");
        game.Until(() => castle.GetAllMyRelations().Count > 0, what: "the marches");

        // One team stands before a field already, too weak to take it.
        string weak = March(ATTACK_STATE.ARRIVE).GetString("uid");
        Attack(weak);
        Fight("LevelCombatFailUI");
        game.Until(() => StateOf(weak) == ATTACK_STATE.RETURN_HOME, what: "the way home");
        Pass(TimeSpan.FromHours(30));
        Assert.Empty(castle.GetAllMyRelations());
        Greet();

        JsonTree field = Find("crystal");
        UISearch.ShowCastleUI(field);
        game.Click("ResourceCastleUI", "war_btn");
        ChooseTeam();
        string strong = "";
        game.Until(() => (strong = castle.GetAllMyRelations().Keys.FirstOrDefault(uid => castle.GetRelation(uid)!.GetString("t_uid") == field.GetString("uid"), "")).Length > 0, what: "the march");
        Pass(TimeSpan.FromHours(1));
        Attack(strong);
        Fight("LevelCombatSuccessUI");
        game.Until(() => StateOf(strong) == ATTACK_STATE.GUARD, what: "the gatherers");
        int crystal = playing.Record.GetInt("crystal");
        Pass(TimeSpan.FromHours(9));
        Greet();
        Assert.InRange(playing.Record.GetInt("crystal"), crystal + field.GetInt("crystal"), crystal + field.GetInt("crystal") + 2000);

        // A cave is fought at once.
        JsonTree cave = Find("cave");
        Dictionary<string, int> before = cave.GetSubJsonTree("items")!.Keys.ToDictionary(static id => id, Owned);
        UISearch.ShowCastleUI(cave);
        game.Click("MonsterCastleUI", "war_btn");
        ChooseTeam();
        Fight("LevelCombatSuccessUI");
        Assert.All(before, item => Assert.Equal(item.Value + cave.GetSubJsonTree("items")!.GetInt(item.Key), Owned(item.Key)));

        JsonTree March(ATTACK_STATE state) => castle.GetAllMyRelations().Values.OfType<JsonTree>().First(march => WorldHelper.StateOf(march) == state);

        JsonTree Find(string type)
        {
            bool isFound = false;
            castle.SearchCastle([type], playing.Actor.GetMainActorController()!.level / 10 * 10, _ => isFound = true);
            game.Until(() => isFound, what: type);
            return castle.SearchList[0];
        }

        int Owned(string item) => playing.Actor.GetItemController()!.GetItemCount(item);

        ATTACK_STATE? StateOf(string march) => castle.GetRelation(march) is { } found ? WorldHelper.StateOf(found) : null;

        void Pass(TimeSpan time)
        {
            playing.Server.Clock.Shift += time;
            playing.Ask("sync/slowSync");
            bool isThere = false;
            castle.SyncAllMyRelations(_ => isThere = true);
            game.Until(() => isThere, what: "the marches");
        }

        // Whoever comes home shows what he has brought.
        void Greet()
        {
            game.WaitFor("WorldMapCombatSuccessUI");
            game.Until(() => game.Widget("WorldMapCombatSuccessUI", "Back").ActiveInHierarchy, what: "the way on");
            game.Click("WorldMapCombatSuccessUI", "Back");
            game.Until(() => !UIMgr.instance.IsUIActive("WorldMapCombatSuccessUI"), what: "the end of the greeting");
        }

        void Attack(string march)
        {
            UIContrast.Show(march, castle.GetRelation(march)!, false);
            game.Click("ContrastUI", "attackBtn");
        }

        void ChooseTeam()
        {
            game.WaitFor("AdjustTeamUI");
            UIAdjustTeam.SetTeam([.. playing.Actor.GetHeroController()!.OrderByDescending(HeroController.GetCombatPower).Take(6)], null);
            game.Click("AdjustTeamUI", "OK");
        }

        void Fight(string end)
        {
            game.Until(() => game.Root.currentState?.name == GlobalManager.SN_CASTLE_COMBAT, what: "the battle");
            game.Until(() => UIMgr.instance.IsUIActive("LevelCombatSuccessUI") || UIMgr.instance.IsUIActive("LevelCombatFailUI"), seconds: 400, what: "the end");
            game.WaitFor(end);
            game.Until(() => game.Widget(end, "Back").ActiveInHierarchy, what: "the way back");
            game.Click(end, "Back");
            game.WaitFor("WorldMapUI");
        }
    }
}
