/*
 * Films that drive the real client through battles and take named pictures on the way. Each script
 * is a coroutine with the same order: Player prepares the account, Team sets the level and saves
 * the line-up, Enter starts a level and waits for it, and then look takes pictures between timed
 * waits. Fight follows one battle to its end, Moment takes one picture from a battle, and Land
 * walks through the map, the area page and two battles. The waits give screens and fights time to
 * reach the state that the picture is named after.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Battles as a player sees them, on the road that a player takes to them.</summary>
public static class BattleShots
{
    /// <summary>
    /// Fight takes the first few of these, so its number of heroes must lie between 0 and 6. Two
    /// heroes means "100" and "108".
    /// </summary>
    private static readonly string[] s_team = ["100", "108", "116", "124", "131", "135"];

    [Shot("level-battle")]
    public static Film LevelBattle() => new(static look => Fight(look, "1108", 6));

    [Shot("level-battle-few")]
    public static Film Few() => new(static look => Fight(look, "1101", 2, 2));

    [Shot("level-battle-swamp")]
    public static Film Swamp() => new(static look => Fight(look, "3308", 32));

    /// <summary>A moment of each of ten fights, every time with another team: can everybody be told apart?</summary>
    [Shot("battle-moments")]
    public static Film[] Moments()
    {
        string[] levels = ["1105", "1206", "1308", "2103", "2206", "2305", "3107", "3204", "3302", "3208"];
        // The place in the list goes along as number and decides both the team and the time of the
        // picture.
        return [.. levels.Select(static (level, number) => new Film(look => Moment(look, level, number)))];
    }

    /// <summary>Each land as a player comes to know it: from above, its levels, a common battle and its last boss.</summary>
    [Shot("lands")]
    public static Film[] Lands() => [.. Enumerable.Range(1, 10).Select(static area => new Film(look => Land(look, $"{area}")))];

    private static IEnumerator Land(Func<string, IEnumerator> look, string area)
    {
        const string common = "05", boss = "08";
        // The last dungeon of the area. A level id is the dungeon id with two more digits, so "11"
        // and "08" make "1108".
        string dungeon = ConfigManager.tables.Row<MainlineAreaRow>(area)!.DungeonIds[^1];
        yield return Player();
        // The team is set five levels above the boss level and serves for the common battle too.
        yield return Team(ConfigManager.tables.Row<LevelsRow>(dungeon + boss)!.Level + 5, s_team);
        UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("areaID", area, "dungeonID", dungeon));
        yield return new WaitSeconds(1.5f);
        // Closed before the picture, so that the map is seen without it.
        UIMgr.instance.CloseUI("LevelInfoUI");
        yield return new WaitSeconds(0.5f);
        yield return look($"{area}-map");
        UIMgr.instance.ShowUI("MainLineUI");
        yield return new WaitSeconds(1);
        // Recenter counts from 0 while areas count from 1, so area "3" is index 2.
        UIMgr.instance.GetCurrentFullScreenUI()!.xWidget<UICenterXListOnScrollView>("SubPanel")!.Recenter(int.Parse(area) - 1);
        yield return new WaitSeconds(2);
        yield return look($"{area}-area");
        foreach (string level in (string[])[common, boss])
        {
            yield return Enter(dungeon + level);
            yield return new WaitSeconds(5);
            yield return look(level == boss ? $"{area}-boss" : $"{area}-battle");
            // The battle must be left before the next Enter, whose wait would end at once while
            // isBattleStart is still true.
            GlobalManager.instance.currentBattleState!.ForceLeaveBattlefield();
            yield return new WaitSeconds(2);
        }
    }

    private static IEnumerator Moment(Func<string, IEnumerator> look, string level, int number)
    {
        const int stride = 7;
        yield return Player();
        yield return Team(ConfigManager.tables.Row<LevelsRow>(level)!.Level + 2, new RandomTeams((uint)number).Mixed());
        yield return Enter(level);
        // Spreads the pictures over early and late moments. Number 3 gives 21 % 10 = 1 and waits 3
        // + 1.5 = 4.5 seconds. As 7 and 10 share no divisor, the numbers 0 to 9 get ten different
        // waits, from 3 to 16.5 seconds.
        yield return new WaitSeconds(3 + number * stride % 10 * 1.5f);
        yield return look(level);
    }

    private static IEnumerator Enter(string level)
    {
        // The ids are cut from the end, so an area of two digits works as well: "1108" gives area
        // "1", dungeon "11" and level "1108".
        GlobalManager.main_actor!.GetMainlineController()!.EnterMainlineLevel(
            JsonTree.Create("area_id", level[..^3], "dungeon_id", level[..^2], "level_id", level));
        while (!GlobalManager.instance.isBattleStart) yield return null;
    }

    private static IEnumerator Fight(Func<string, IEnumerator> look, string level, int heroLevel, int heroes = 6)
    {
        yield return Player();
        yield return Team(heroLevel, s_team[..heroes]);
        yield return Enter(level);
        yield return new WaitSeconds(0.3f);
        yield return look("1-opening");
        yield return new WaitSeconds(3);
        yield return look("2-fight");
        while (!CombatFreezeManager.instance!.IsCombatFreezeState() && !GlobalManager.instance.isBattleEnd) yield return null;
        // The loop above ends with the battle too, so a fight without any freeze doesn't hang here
        // and still gets all its pictures.
        yield return new WaitSeconds(0.7f);
        yield return look("3-rage");
        while (CombatFreezeManager.instance.IsCombatFreezeState()) yield return null;
        yield return new WaitSeconds(1.5f);
        yield return look("4-fight");
        while (!GlobalManager.instance.isBattleEnd) yield return null;
        yield return new WaitSeconds(0.5f);
        yield return look("5-end");
        yield return new WaitSeconds(1.2f);
        yield return look("6-close-up");
    }

    private static IEnumerator Player()
    {
        yield return SamplePlayer.Enter();
        yield return SamplePlayer.Command("activateAllHeros");
        yield return SamplePlayer.Command("activateAllMainline");
        yield return SamplePlayer.Command("setMainlineAllCondition");
    }

    private static IEnumerator Team(int heroLevel, string[] ids)
    {
        yield return SamplePlayer.SetLevel(heroLevel);
        HeroController heroes = GlobalManager.main_actor!.GetHeroController()!;
        JsonTree team = new JsonTree();
        // Heroes whom the account doesn't have are left out without a word, which is why Player
        // has to run before Team.
        foreach (string id in ids)
            if (heroes.GetHeroByID(id)?.As<HeroRecord>() is { } hero) team[hero.Uid] = hero;
        // The team is saved through a callback. Waiting for it keeps Enter from starting a level
        // before the save has been answered.
        bool isSaved = false;
        GlobalManager.main_actor!.GetMainlineController()!.UpdateTeam(team, _ => isSaved = true);
        while (!isSaved) yield return null;
    }
}
