/*
 * Plays the search for a castle and a whole raid through the client's screens, while the test
 * reaches into the server for what a player cannot do: moving the clock and setting the owner's
 * protection. The raid runs in a fixed order: search, refused attack, team, march, battle, way
 * home. Its local functions all hang on the owner found in the search, and March looks up the
 * relation anew at each call. After every jump of the clock the client has to fetch its marches
 * again, which Pass does.
 */
namespace Dravo.Tests.City;

/// <summary>A team goes to somebody else's castle and comes home with what it took.</summary>
[Collection("client")]
[TakesLong]
public sealed class RaidTests
{
    /// <summary>Nothing lies above the last level, and nobody pays for looking there.</summary>
    [Fact]
    public void Whoever_has_reached_the_last_level_looks_among_his_equals()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        GameDriver game = player.Game;
        player.Do(SampleScenes.City());
        Roads.Open("WorldMapUI");
        game.Click("WorldMapUI", "search");
        game.WaitFor("SearchUI");
        Assert.Equal("90 - 100", game.Widget("SearchUI", "summon_range_area/range_level").GetComponent<Label>()!.Text);
        // The range already stands at the top, so these two presses try to go beyond it.
        for (int band = 0; band < 2; band++) game.Click("SearchUI", "summon_range_area/AddBtn");
        game.Click("SearchUI", "wood");
        game.Click("SearchUI", "search_btn");
        // Before the answer is in, a count of zero would prove nothing.
        game.Until(static () => !GlobalManager.requestMgr.isAwaited, what: "the answer");
        Assert.Equal(0, player.Actor.GetCastleController()!.searchCount);
    }

    [Fact]
    public void A_castle_is_found_attacked_and_robbed()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = player.Game;
        CastleController map = player.Actor.GetCastleController()!;
        // One hero on the wall leaves the others free to march.
        player.Ask("/town/updateTownDefenseTeam", JsonTree.Create("team", JsonTree.Create(player.Record.GetSubJsonTree("hero")!.Keys[^1], new JsonTree())));
        player.Do(SampleScenes.City());
        Roads.Open("WorldMapUI");
        game.Click("WorldMapUI", "search");
        game.Click("SearchUI", "player");
        game.Click("SearchUI", "search_btn");
        game.Until(() => map.SearchList.Count > 0, what: "castles");
        // The owner is the first entry of the list, the same one that "list/0/see" opens below.
        string owner = map.SearchList[0].GetString("uid");
        OpenUmbrella(TimeSpan.FromHours(2));
        game.Click("SearchUI", "list/0/see");
        game.Click("PlayerCastleUI", "war_btn");
        game.WaitFor("AutoHiddenMessageUI");

        // The owner goes out himself and folds it, while the page is still open.
        OpenUmbrella(TimeSpan.Zero);
        // The player's own umbrella folds, so he is asked.
        game.Click("PlayerCastleUI", "war_btn");
        game.ExpectBox("s_my_castle_protect");
        game.ClickAnswer(0);
        game.WaitFor("AdjustTeamUI");
        UIAdjustTeam editor = UIMgr.instance.FindUI("AdjustTeamUI")!.GetComponent<UIAdjustTeam>()!;
        // ToList settles who is free before the first click, so choosing a hero cannot disturb the
        // walk through the others.
        foreach (JsonTree hero in player.Actor.GetHeroController()!.Where(hero => editor.GetHeroState(hero) == HeroStates.Free).ToList())
            game.Click("AdjustTeamUI", $"MyHeroList/{hero.GetString("id")}");
        game.Click("AdjustTeamUI", "OK");
        game.Until(() => March() is not null && !AttackButton().IsInteractable, what: "the march");

        // Half an hour brings the team to the castle; without it there is no battle to open.
        Pass(TimeSpan.FromMinutes(30));
        UIContrast.Show(March()!.GetString("uid"), March()!, false);
        game.Click("ContrastUI", "attackBtn");
        game.Until(static () => GlobalManager.instance.currentBattleState?.battleState == BATTLE_STATE.START, what: "the battle");
        SceneObject[] defenders = [.. GlobalManager.instance.currentBattleState!.bPlayerFormation!];
        float wall = ConfigManager.tables.Row<CityWallRow>(player.Server.World.Records.Get(owner).Tree.GetInt("castle_wall.level"))!.DmgDecr;
        // A wall no better than level 1 would make the comparison below say little about the
        // owner's real level.
        Assert.True(wall > ConfigManager.tables.Row<CityWallRow>(1)!.DmgDecr);
        Assert.All(defenders, defender => Assert.Equal(wall, defender.GetPropController()!.GetFloat("e_cp.dmg_decr"), 0.0001f));
        foreach (SceneObject defender in defenders) defender.GetPropController()!.SetInt("hp", 1, true);
        // The condition does work as well: at each look it sets living defenders back to 1 hp, so
        // those who join later fall as quickly. Once the battle is gone the list is empty and only
        // the screen counts.
        game.Until(() =>
        {
            // Whoever comes after them is no stronger.
            foreach (SceneObject defender in GlobalManager.instance.currentBattleState?.bPlayerFormation ?? [])
                if (defender.IsAlive() && defender.GetPropController() is { } body && body.GetInt("hp") > 1) body.SetInt("hp", 1, true);
            return UIMgr.instance.IsUIActive("LevelCombatSuccessUI");
        }, seconds: 200, what: "the victory");
        game.Until(() => game.Widget("LevelCombatSuccessUI", "FuncBtns").ActiveSelf && !GlobalManager.requestMgr.isAwaited, what: "the way back");
        Assert.Equal(3, game.Widget("LevelCombatSuccessUI", "ItemList").ChildCount);
        game.Click("LevelCombatSuccessUI", "Back");
        game.WaitFor("PlayerCastleUI");
        game.Until(() => !AttackButton().IsInteractable, what: "the page to know that the team is on its way home");

        // The load has to be read now, from the server's record, because the march is gone once
        // the team is home.
        int loot = player.Server.World.Records.Get(player.Record.GetString("uid")).Tree.GetInt($"private.marches.{March()!.GetString("uid")}.load.wood");
        int wood = player.Record.GetInt("wood");
        Assert.True(loot > 0);
        Pass(TimeSpan.FromMinutes(30));
        Assert.Null(March());
        // At least this much, not exactly: other wood may come in during the same half hour.
        Assert.True(player.Record.GetInt("wood") >= wood + loot);

        // Gives null when no relation leads to the owner, which is how the test sees that the
        // march is over.
        JsonTree? March() => map.GetAllMyRelations().Values.OfType<JsonTree>().FirstOrDefault(march => march.GetString("t_uid") == owner);

        // Writes the end of the protection as the server's now plus the time, so zero ends it at
        // once. Wait holds the test until the transaction is through.
        void OpenUmbrella(TimeSpan time) => player.Server.World.Transactions.RunOutside(call => call.Other(owner).Set("town.protect_time", call.Now + time)).Wait();

        Button AttackButton() => game.Widget("PlayerCastleUI", "war_btn").GetComponent<Button>()!;

        void Pass(TimeSpan time)
        {
            // The shift adds up: two calls of 30 minutes put the server an hour ahead. The
            // callback then tells when the client has caught up.
            player.Server.Clock.Shift += time;
            bool isThere = false;
            map.SyncAllMyRelations(_ => isThere = true);
            game.Until(() => isThere, what: "the marches");
        }
    }
}
