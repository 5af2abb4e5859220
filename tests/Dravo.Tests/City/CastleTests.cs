/*
 * Builds, drills and pays in the city, partly by clicks through the screens and partly by asking
 * the TownController for its rules. Tests with a PlayingClient have a server behind them, so they
 * change the player with SamplePlayer and SampleScenes first, act, and then wait with Until for
 * the answer to arrive. Time passes in two places: Run moves the game on, while Clock.Shift moves
 * the server. The last two tests need no player and work on static prices and a single countdown
 * label.
 */
using Dravo.Engine.Style;
using Dravo.Tests.Ui;

namespace Dravo.Tests.City;

/// <summary>A player builds, through the screens.</summary>
[Collection("client")]
public sealed class CastleTests
{
    [Fact]
    public void The_first_building_is_started_at_once_and_stands_when_the_player_comes_back()
    {
        using PlayingClient player = new PlayingClient();
        player.Do(SamplePlayer.SetLevel(16));
        player.Do(SampleScenes.City());
        Roads.Open("Castle");
        player.Game.Click("PlayerCastleUI", "MyView/store");
        player.Game.Click("UpgradeStoreUI", "upgradeBtn");
        player.Game.Click("WorldBuildUpgradeUI", "upgradeBtn");
        player.Game.Until(() => player.Actor.GetTownController()!.isUpgradingWarehouse, what: "the builders");
        // The job holds a building's number, which GetBuildName turns into the name that the
        // screens use.
        Assert.Equal("store", TownController.GetBuildName(player.Actor.GetTownController()!.GetUpgradeBuildProgressList()[0].GetInt("build")));

        // The countdown of the open screen finishes it. The server's clock doesn't run with the game's.
        player.Server.Clock.Shift = TimeSpan.FromSeconds(ConfigManager.tables.Row<StoreRow>(2)!.NeedTime);
        player.Game.Until(() => player.Actor.GetTownController()!.storelevel == 2, seconds: 60, what: "the second level");
        Assert.False(player.Actor.GetTownController()!.isUpgradingWarehouse);

        player.Game.Run(3);
        player.Game.Click("UpgradeStoreUI", "upgradeBtn");
        player.Game.Click("WorldBuildUpgradeUI", "upgradeBtn");
        player.Game.Until(() => player.Actor.GetTownController()!.isUpgradingWarehouse, what: "the builders again");
        // Called and the scaffolding need the hub in view, so the screens of the second order are
        // cleared away first.
        UIMgr.instance.ResetAllUI();
        UIMgr.instance.ShowUI("MainUI");
        SceneObject store = GlobalManager.FindObject("/zhucheng_logic/town_store")!;
        player.Game.Until(() => store.Find("scaffolding")!.ActiveInHierarchy, what: "the scaffolding");
        // Checked while the work still runs; otherwise a mark that was lit from the start would
        // pass for the call below.
        Assert.False(Called());
        // The shift replaces the earlier one and isn't added to it. Seven days have to outlast the
        // building time of level 3.
        player.Server.Clock.Shift = TimeSpan.FromDays(7);
        player.Ask("sync/slowSync");
        // Read without waiting: the answer to slowSync must already be in the client's data when
        // Ask returns.
        Assert.Equal(3, player.Actor.GetTownController()!.storelevel);
        player.Game.Until(Called, what: "the call of the finished building");
        player.Game.Until(() => !store.Find("scaffolding")!.ActiveInHierarchy, what: "the end of the scaffolding");
        // Visiting the store's screen is what takes the call away.
        Roads.Open("UpgradeStoreUI");
        player.Game.Run(1);
        Assert.False(Called());

        // Looks at the whole hierarchy, so a mark inside a hidden plate doesn't count. MainUI has
        // to exist when this is asked.
        bool Called() => UIMgr.instance.FindUI("MainUI")!.GetComponentsInChildren<TownPlate>().Any(static plate => plate.xSubObject("ready")!.ActiveInHierarchy);
    }

    [Fact]
    public void Nobody_enters_a_building_before_the_castle_opens()
    {
        using PlayingClient player = new PlayingClient();
        // The building test sets level 16 before this; here the player keeps the level he starts
        // with.
        player.Do(SampleScenes.City());
        player.Game.Run(1);
        TownPlate[] plates = [.. UIMgr.instance.FindUI("MainUI")!.GetComponentsInChildren<TownPlate>()];
        // Without plates the loop would click nothing and no screen could open, which would look
        // like success.
        Assert.NotEmpty(plates);
        foreach (TownPlate plate in plates) UiInput.Current!.Click(plate.Object);
        player.Game.Run(1);
        // Takes the buildings to be numbered from 1 up to the number of plates, and asks for the
        // screen behind each number.
        Assert.DoesNotContain(Enumerable.Range(1, plates.Length).Select(TownController.ScreenOf), UIMgr.instance.IsUIActive);
        Assert.True(UIMgr.instance.IsUIActive("AutoHiddenMessageUI"));
    }

    [Fact]
    public void A_drill_goes_on_while_the_server_starts_again_and_ends_for_diamonds()
    {
        // The server keeps its data in a folder of the test's own, so that the drill is still
        // known after the restart.
        string folder = Directory.CreateTempSubdirectory("dravo-drill-").FullName;
        using (PlayingClient player = new PlayingClient(folder: folder))
        {
            GameDriver game = player.Game;
            // Fetched once and used to the end: the restart concerns the server, while the client
            // with its controllers plays on.
            TownController town = player.Actor.GetTownController()!;
            player.Do(SamplePlayer.SetLevel(16));
            player.Do(SampleScenes.City());
            Roads.Open("BattleTempleUI");
            game.Click("BattleTempleUI", "skillBtn");
            game.Click("BattleSkillUI", "1/0");
            game.Click("BattleSkillStudyUI", "studyBtn");
            game.Click("BattleSkillStudyUI", "studyBtn");
            game.Until(() => town.isBattleTempleSkillUpgrade, what: "the drill");

            player.RestartServer();
            // Read after the restart and just before paying, so that the difference is the price
            // of the hurry alone.
            int diamonds = player.Record.GetInt("diamond");
            // The button that started the drill now leads to the window for shortening it.
            game.Click("BattleSkillStudyUI", "studyBtn");
            game.Click("AccelerateMoreUI", "accelerateBtn");
            game.Click("DiamondMessageBox", "btnList/0");
            game.Until(() => town.GetBattleSkillLevel("1001") == 1, what: "the lesson");
            Assert.Equal(diamonds - 1, player.Record.GetInt("diamond"));
            game.Until(static () => !UIMgr.instance.IsUIActive("AccelerateMoreUI") && !UIMgr.instance.IsUIActive("BattleSkillStudyUI"), what: "the grid of drills");
        }
        // Comes after the block, because client and server must be disposed of before their files
        // are removed.
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void What_can_not_be_built_says_why()
    {
        using PlayingClient player = new PlayingClient();
        player.Do(SamplePlayer.SetLevel(16));
        player.Do(SampleScenes.City());
        TownController town = player.Actor.GetTownController()!;
        BuildingRow next = town.getNextStoreLevelCfg!;
        (int wood, int water, int crystal) = (next.WoodConsume, next.WaterConsume, next.CrystalConsume);
        // Exactly the price is enough; one wood less, in the next check, is not.
        Assert.True(town.IsMeetConditions(next, wood, water, crystal, 1));
        Assert.False(town.IsMeetConditions(next, wood - 1, water, crystal, 1));
        // Building 2 would have to stand at level 5. The row names no prices, so the refusal comes
        // from this condition.
        Assert.False(town.IsMeetConditions(JsonTree.Create("pre_build_condition", new List<int> { 2, 5 }), 0, 0, 0, 1));
        Assert.False(town.IsMeetConditions(null, wood, water, crystal, 1));
        Assert.True(town.CheckAllHandele().GetBool("store"));

        // Both orders go straight to the server. Two jobs fill the queue, and from then on no
        // building is reported as ready to upgrade, whatever the player owns.
        player.Ask("town/updateStoreLevel");
        player.Ask("castle_wall/upgradeCastleWall");
        Assert.True(town.UpgradeQueueMax());
        Assert.DoesNotContain(true, town.CheckAllHandele().Values);
        // The jobs are listed in the order in which they were started.
        Assert.Equal(["UpgradeStoreUI", "CityWallUI"], town.GetUpgradeBuildProgressList().Select(static job => job.GetString("open_ui")));
    }

    [Fact]
    public void A_building_that_waits_for_another_sees_it_ready()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        player.Do(SampleScenes.City());
        TownBuilding waiting = TownBuilding.Store;
        // Finds the lowest level of the store that asks for another building above level 1, so
        // that the other one can stand one level short of it. With a condition of 2 and 5,
        // building 2 is put at 4 and then at 5.
        BuildingRow next = Enumerable.Range(1, 30).Select(level => ConfigManager.tables.Row<BuildingRow>(waiting.Name, level)!).First(static row => row.PreBuildCondition is [_, > 1, ..]);
        TownBuilding first = TownBuilding.Find(next.PreBuildCondition[0])!;
        SetLevel(waiting, next.Level - 1);
        SetLevel(first, next.PreBuildCondition[1] - 1);
        UIWorldBuildUpgrade.Show(waiting.Type);
        game.WaitFor("WorldBuildUpgradeUI");
        Assert.Equal(Palette.Bad, Needed());
        SetLevel(first, next.PreBuildCondition[1]);
        // No colour of its own means that the label is drawn as usual: the condition is met.
        Assert.Null(Needed());

        object? Needed() => game.Widget("WorldBuildUpgradeUI", "list/0/level").GetComponent<Label>()!.TextColour;

        void SetLevel(TownBuilding building, int level)
        {
            // Changes the client's data without asking the server. The last argument fires the
            // event that lets the open screen follow.
            player.Actor.GetPropController()!.SetInt(building.LevelPath, level, true);
            game.Run(0.2f);
        }
    }

    [Fact]
    public void Prices_of_waiting_follow_the_clock()
    {
        using GameDriver game = new GameDriver();
        // Up to 300 seconds an upgrade is finished for nothing, and 301 already cost 2 diamonds.
        // Production costs 1 even with no time left.
        Assert.Equal([0, 2, 1, 1, 1], new[]
        {
            TownController.CalUpgradeNeedDiamonds(300), TownController.CalUpgradeNeedDiamonds(301), TownController.GetProduceNeedDiamond(0),
            TownController.GetProduceNeedDiamond(60), TownController.GetUpgradeSkillNeedDiamond(61),
        });
        Assert.Equal([1, 1, 0], new[] { "wood", "", "money" }.Select(TownController.GetIndexByResName));
        // 7 is still a building; 0 and 8 lie outside the range and give an empty name instead of
        // an error.
        Assert.Equal(["prison", "", ""], new[] { 7, 0, 8 }.Select(TownController.GetBuildName));
    }

    [Fact]
    public void The_countdown_of_the_castle_looks_at_prices_now_and_then()
    {
        using UiStage stage = new UiStage();
        XCastleCountDown time = stage.Build("<label class=\"XCastleCountDown\"/>").GetComponent<XCastleCountDown>()!;
        List<string> heard = [];
        // A countdown of zero doesn't start: twelve seconds pass without the end or the ten-second
        // interval being heard.
        time.StartCountdownAndIntervalUpdate(0, XCountdown.MODE.M_S, () => heard.Add("over"), 10, () => heard.Add("price"));
        stage.Run(12);
        Assert.Empty(heard);
        time.StartCountdownAndIntervalUpdate(25, XCountdown.MODE.M_S, () => heard.Add("over"), 10, () => heard.Add("price"));
        stage.Run(26);
        // Prices are looked at after 10 and 20 seconds, and the end comes at 25.
        Assert.Equal(["price", "price", "over"], heard);
        stage.Run(5);
        // The interval outlives the countdown: 31 seconds after the start, the look at 30 has been
        // heard too.
        Assert.Equal(["price", "price", "over", "price"], heard);
    }
}
