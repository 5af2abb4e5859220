/*
 * Plays a level through and asks for six pictures on the way, from the opening to the close-up.
 * The public films differ only in level, hero level and team size. Fight first lets Team prepare
 * the player and save his team, then enters the level and paces the pictures by the battle's state
 * and short waits.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Battles as a player sees them, on the road that a player takes to them.</summary>
public static class BattleShots
{
    private static readonly string[] s_team = ["100", "108", "116", "124", "131", "135"];

    [Shot("level-battle")]
    public static Film LevelBattle() => new(static look => Fight(look, "1108", 6));

    [Shot("level-battle-few")]
    public static Film Few() => new(static look => Fight(look, "1101", 2, 2));

    [Shot("level-battle-swamp")]
    public static Film Swamp() => new(static look => Fight(look, "3308", 32));

    private static IEnumerator Fight(Func<string, IEnumerator> look, string level, int heroLevel, int heroes = 6)
    {
        yield return Team(heroLevel, heroes);
        // Area and dungeon are the first one and two characters of the level: "3308" gives "3" and
        // "33".
        GlobalManager.main_actor!.GetMainlineController()!.EnterMainlineLevel(
            JsonTree.Create("area_id", level[..1], "dungeon_id", level[..2], "level_id", level));
        while (!GlobalManager.instance.isBattleStart) yield return null;
        yield return new WaitSeconds(0.3f);
        yield return look("1-opening");
        yield return new WaitSeconds(3);
        yield return look("2-fight");
        while (!CombatFreezeManager.instance!.IsCombatFreezeState() && !GlobalManager.instance.isBattleEnd) yield return null;
        // A battle that ends without a freeze gets here too, so the later pictures are still asked
        // for.
        yield return new WaitSeconds(0.7f);
        yield return look("3-rage");
        while (CombatFreezeManager.instance.IsCombatFreezeState()) yield return null;
        yield return new WaitSeconds(1.5f);
        yield return look("4-fight");
        while (!GlobalManager.instance.isBattleEnd) yield return null;
        yield return new WaitSeconds(0.5f);
        yield return look("5-end");
        yield return new WaitSeconds(2);
        yield return look("6-close-up");
    }

    private static IEnumerator Team(int heroLevel, int number)
    {
        yield return SamplePlayer.Enter();
        yield return SamplePlayer.Command("activateAllHeros");
        yield return SamplePlayer.SetLevel(heroLevel);
        yield return SamplePlayer.Command("activateAllMainline");
        yield return SamplePlayer.Command("setMainlineAllCondition");
        HeroController heroes = GlobalManager.main_actor!.GetHeroController()!;
        JsonTree team = new JsonTree();
        // Takes ids from the front: 2 gives "100" and "108". A hero who isn't found is left out,
        // which makes the team smaller.
        foreach (string id in s_team.Take(number))
            if (heroes.GetHeroByID(id) is { } hero) team[hero.GetString("uid")] = hero;
        // The callback sets this, and the loop below keeps Fight from entering the level until
        // then.
        bool isSaved = false;
        GlobalManager.main_actor!.GetMainlineController()!.UpdateTeam(team, _ => isSaved = true);
        while (!isSaved) yield return null;
    }
}
