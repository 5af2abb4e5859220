using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Battles as a player sees them, on the road that a player takes to them.</summary>
public static class BattleShots
{
    [Shot("level-battle")]
    public static Film LevelBattle() => new(static look => Fight(look, "1", "11", "1101"));

    private static IEnumerator Fight(Func<string, IEnumerator> look, string area, string dungeon, string level)
    {
        yield return SampleScenes.RichPlayer();
        GlobalManager.main_actor!.GetMainlineController()!.EnterMainlineLevel(JsonTree.Create("area_id", area, "dungeon_id", dungeon, "level_id", level));
        while (!GlobalManager.instance.isBattleStart) yield return null;
        yield return Wait(0.3f);
        yield return look("1-opening");
        yield return Wait(3);
        yield return look("2-fight");
        for (int i = 0; !CombatFreezeManager.instance!.IsCombatFreezeState() && i < 900; i++) yield return null;
        yield return Wait(0.7f);
        yield return look("3-rage");
        while (!GlobalManager.instance.isBattleEnd) yield return null;
        yield return Wait(0.5f);
        yield return look("4-end");
        yield return Wait(2);
        yield return look("5-close-up");
    }

    private static IEnumerator Wait(float seconds)
    {
        yield return new WaitSeconds(seconds);
    }
}
