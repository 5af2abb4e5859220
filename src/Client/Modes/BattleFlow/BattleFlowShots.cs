/*
 * Brings a sample player into a known state and opens one screen for each picture. Most shots run
 * Player first, then show a screen with made-up data and wait until it has settled. Combat
 * prepares its own player and enters a real level; Pause and Effects carry on from it, as Details
 * does from Statistics. TeamOf, With and the private Victory supply the data. The steps are
 * coroutines, so each must be yielded for the next to find its result.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the screens around a battle.</summary>
public static class BattleFlowShots
{
    [Shot("team")]
    public static IEnumerator Team()
    {
        // Must be done before TeamOf, which takes the heroes from this player.
        yield return Player();
        UIAdjustTeam.ShowAdjustTeamUI(TeamOf("139", "101", "125", "117", "133"), static _ => { }, null);
    }

    /// <summary>After some fights: hurt, fainted and away, with the mouse on somebody who can't come.</summary>
    [Shot("team-worn")]
    public static IEnumerator WornTeam()
    {
        yield return Player();
        // Hero 137 is in both, so one member of the team itself is shown hurt.
        JsonTree team = TeamOf("139", "137"), away = TeamOf("137", "125", "117", "109");
        // The states below take the uids by position, so all four heroes must be found: with one
        // missing, uids[3] would be out of range.
        string[] uids = away.GetKeysArray();
        JsonTree states = JsonTree.Create(
            uids[0], JsonTree.Create("hp_percent", 0.35f, "rage_percent", 0.8f), uids[1], JsonTree.Create("hp_percent", 0f),
            uids[2], JsonTree.Create("start_out", true), uids[3], JsonTree.Create("hp_percent", 0.7f, "rage_percent", 0.2f));
        UIAdjustTeam.ShowAdjustTeamUI(team, states, null, static _ => { }, null);
        yield return PlayerHand.WaitFor("AdjustTeamUI");
        // 117 is the third of the heroes above, the one with start_out.
        SceneObject absent = PlayerHand.Find("AdjustTeamUI", "MyHeroList/117");
        // Scrolled into view first, and given half a second, because the pointer is sent to the
        // place where the row then is.
        ScrollView.At(absent)!.SetSceneObjectOnView(absent, true);
        yield return new WaitSeconds(0.5f);
        World.Current.Input.Report(new InputEvent(InputKind.PointerMove, PlayerHand.PlaceOf(absent)));
        yield return new WaitSeconds(1.5f);
    }

    [Shot("victory")]
    public static IEnumerator Victory() => Victory(JsonTree.Create(
        "star_level", 2, "first_pass", true, "money", 4800, "actor_exp", 60, "hero_exp", 120,
        "drop_items", JsonTree.Create("5004", 3, "5016", 2, "5005", 6)), "mainline", 7);

    /// <summary>Without stars, and before everything has come.</summary>
    [Shot("victory-plain")]
    public static IEnumerator PlainVictory() => Victory(new JsonTree(), "battle", 3);

    [Shot("defeat")]
    public static IEnumerator Defeat()
    {
        yield return Player();
        HeadlessBattle.Fight(HeadlessBattle.Between(BattleHelper.InitMainPlayerPkDataByFormation("mainline", 0), BattleHelper.InitLevelPkData("10308", 100)));
        UILevelCombatFail.ShowCombatLevelFail("mainline");
        yield return new WaitSeconds(2);
    }

    [Shot("defeat-castle")]
    public static IEnumerator LostCastle()
    {
        yield return Player();
        UILevelCombatFail.ShowCombatLevelFailYingZhan("castle_combat", true, JsonTree.Create("wood", 1200, "water", 860, "crystal", 45));
        yield return new WaitSeconds(2);
    }

    [Shot("combat-statistics")]
    public static IEnumerator Statistics()
    {
        yield return Player();
        JsonTree own = new JsonTree();
        foreach ((string uid, object? hero) in TeamOf("139", "101", "125", "117", "133"))
        {
            // Counted before the hero is added, so n runs from 0 to 4.
            int n = own.Count;
            JsonTree record = JsonTree.Create("id", ((JsonTree)hero!).GetString("id"), "level", 42, "quality", 4, "cp", HeroController.GetCombatProps((JsonTree)hero));
            // Gives uneven bars: damage is 5200, 8300, 11400, 7500 and 10600, as % binds before +.
            // Damage taken falls from 7400 to 2200, and only the fifth hero heals.
            own[uid] = With(record, 5200 + 3100 * n % 7000, 900 * (n % 3), n == 4 ? 6100 : 0, 7400 - 1300 * n);
        }
        JsonTree enemies = new JsonTree();
        // Count is read before the entry is stored, so damage rises from 2600 to 5400 and damage
        // taken from 3900 to 7100.
        foreach (string id in (string[])["201", "202", "203", "204", "311"])
            enemies[id] = With(JsonTree.Create("id", id, "level", 40), 2600 + 700 * enemies.Count, 0, 0, 3900 + 800 * enemies.Count);
        UICombatStat.Show(JsonTree.Create("a", own, "b", enemies));
        yield return new WaitSeconds(2);
    }

    [Shot("combat-details")]
    public static IEnumerator Details()
    {
        yield return Statistics();
        UIDetailBattleView.Show();
        yield return new WaitSeconds(1);
    }

    /// <summary>Six heroes before a boss, steered by hand, some ready for their great moment.</summary>
    [Shot("combat")]
    public static IEnumerator Combat()
    {
        yield return SampleScenes.RichPlayer();
        yield return SamplePlayer.Command("setHeroQuality", "quality", 4);
        yield return SamplePlayer.Command("activateAllMainline");
        yield return SamplePlayer.SetLevel(24);
        // UpdateTeam reports through a callback; the loop below lets frames pass until then, so
        // that the level isn't entered with the team still unsaved.
        bool isSaved = false;
        MainlineController campaign = GlobalManager.main_actor!.GetMainlineController()!;
        campaign.UpdateTeam(TeamOf("139", "101", "125", "117", "133", "109"), _ => isSaved = true);
        while (!isSaved) yield return null;
        campaign.EnterMainlineLevel(JsonTree.Create("area_id", "2", "dungeon_id", "21", "level_id", "2108"));
        yield return PlayerHand.Click("CombatUI", "AutoBtn");
        yield return new WaitSeconds(14);
        // Needs the battle to be running still after the wait above. Two heroes get full rage, and
        // the second that follows gives the screen time to show it.
        foreach (SceneObject hero in GlobalManager.instance.currentBattleState!.aPlayerFormation.Take(2)) hero.GetCombatController()!.FillRage(true);
        yield return new WaitSeconds(1);
    }

    [Shot("combat-pause")]
    public static IEnumerator Pause()
    {
        yield return Combat();
        UIBattlePause.Show();
        yield return new WaitSeconds(0.5f);
    }

    [Shot("combat-effects")]
    public static IEnumerator Effects()
    {
        yield return Combat();
        UIBuffBook.Show();
        yield return new WaitSeconds(0.5f);
    }

    /// <summary>
    /// Each number is wrapped, so damage 5200 becomes "dmg" with "val" 5200 inside. The record
    /// passed in is itself changed and returned.
    /// </summary>
    private static JsonTree With(JsonTree record, int damage, int ofElements, int healing, int taken)
    {
        foreach ((string name, int value) in (ReadOnlySpan<(string, int)>)[("dmg", damage), ("e_dmg", ofElements), ("heal", healing), ("be_dmg", taken)])
            record[name] = JsonTree.Create("val", value);
        return record;
    }

    /// <summary>
    /// Callers choose the time, as a victory with stars and drops takes longer to unfold than a
    /// plain one.
    /// </summary>
    private static IEnumerator Victory(JsonTree rewards, string type, float time)
    {
        yield return Player();
        JsonTree team = TeamOf("139", "101", "125", "117", "133");
        string[] uids = team.GetKeysArray();
        // Spreads the experience so that the bars differ: 300, 590, 880, 1170 and 1460.
        foreach (string uid in uids) GlobalManager.main_actor!.GetPropController()!.SetInt($"hero.{uid}.exp", 300 + uids.IndexOf(uid) * 290, false);
        // Written into the caller's tree, so even the plain victory has one hero who rises. This
        // is the third, and the fourth is the dead one, so at least four heroes must be found.
        rewards["level_up_heros"] = JsonTree.Create(uids[2], true);
        List<string> dead = [uids[3]];
        UIMgr.instance.ShowUI("LevelCombatSuccessUI", JsonTree.Create("type", type, "rewards", rewards, "team", team.ValuesList<JsonTree>(), "dead", dead));
        yield return new WaitSeconds(time);
    }

    /// <summary>
    /// The common start: the player first, since the command works on his heroes, then the city as
    /// the background and a second for it to appear.
    /// </summary>
    private static IEnumerator Player()
    {
        yield return SampleScenes.RichPlayer();
        yield return SamplePlayer.Command("setHeroQuality", "quality", 4);
        yield return SampleScenes.City();
        yield return new WaitSeconds(1);
    }

    /// <summary>
    /// Heroes by uid, looked up by their id. An id that the player has no hero for is left out
    /// without a word, so the team can be smaller than the list.
    /// </summary>
    private static JsonTree TeamOf(params ReadOnlySpan<string> ids)
    {
        JsonTree team = new JsonTree();
        foreach (string id in ids)
            if (GlobalManager.main_actor!.GetHeroController()!.GetHeroByID(id)?.As<HeroRecord>() is { } hero) team[hero.Uid] = hero;
        return team;
    }
}
