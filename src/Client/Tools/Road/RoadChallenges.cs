namespace Dravo.Client;

/// <summary>Plays what a day's challenges offer, with care and by the road that a player takes.</summary>
public static class RoadChallenges
{
    private const int LargestTeam = 6;
    private const int MarchBattles = 25;
    private const int Ahead = 4;
    private const float Frame = 1 / 30f;
    private const int HalfASecond = 15;
    private const int Patience = 3000;

    private static SceneObject Actor => GlobalManager.main_actor!;

    /// <summary>Whoever is fittest goes on, until nobody can or all have had enough.</summary>
    public static void March()
    {
        Orders.Ask("blood_battle/reset", "mode", 1);
        BloodBattleController march = Actor.GetBloodBattleController()!;
        for (int battles = 0; battles < MarchBattles && !march.IsAllLevelPass && Fittest(march) is { Count: > 0 } team; battles++)
            if (!Orders.Ask("blood_battle/enter", "team", team) || Orders.Ask("blood_battle/leave", BloodBattleController.Outcome(HeadlessBattle.Fight(march.NextBattle(), canFreeze: true).Result)) != "ok") return;
    }

    /// <summary>Every watch that is left today, from its first wave until the guard falls.</summary>
    public static void Watch()
    {
        while (Actor.GetEndlessController()!.canCombat)
        {
            UIMgr.instance.ResetAllUI();
            Actor.GetEndlessController()!.EnterLevel(1);
            if (!Wait(static () => GlobalManager.instance.isBattleStart)) return;
            EndlessBattleState battle = (EndlessBattleState)GlobalManager.instance.currentBattleState!;
            while (GlobalManager.instance.isBattleStart)
            {
                CallBest(battle);
                World.Current.Step(Frame);
            }
            Wait(static () => UIMgr.instance.IsUIActive("EndlessEndUI") || UIMgr.instance.IsUIActive("LevelCombatFailUI"));
            UIMgr.instance.ResetAllUI();
        }
    }

    /// <returns>False when it did not come about in time.</returns>
    private static bool Wait(Func<bool> isSo)
    {
        for (int frames = 0; frames < Patience && !isSo(); frames++)
        {
            World.Current.Step(Frame);
            if (frames > HalfASecond) Task.Delay(1).Wait(); // answers arrive in real time
        }
        return isSo();
    }

    /// <summary>The six who can do most as hurt as they are.</summary>
    private static JsonTree Fittest(BloodBattleController march)
    {
        JsonTree states = march.herosState;
        float Fitness(JsonTree hero) => HeroController.GetCombatPower(hero) * (states.GetSubJsonTree(hero.As<HeroRecord>().Uid)?.GetFloat("hp_percent") ?? 1);
        JsonTree team = new JsonTree();
        foreach (HeroRecord hero in Actor.GetHeroController()!.Where(hero => Fitness(hero) > 0).OrderByDescending(Fitness).Take(LargestTeam)) team[hero.Uid] = new JsonTree();
        return team;
    }

    /// <summary>Whoever waits and is strongest comes as soon as there is energy.</summary>
    private static void CallBest(EndlessBattleState battle)
    {
        if (battle.WhyNot() is not null || battle.m_guardHero is not { IsDestroyed: false } guard) return;
        if (battle.battle_heros.MaxBy(HeroController.GetCombatPower) is not { } next) return;
        string id = next.GetString("id");
        if (battle.GetPrepareHero(id) is null) GlobalManager.instance.StartRoutine(battle.PrepareHero(next));
        PropController place = guard.GetPropController()!;
        if (EndlessPlaces.CheckHeroXZ(battle.m_hero_xz, place.GetInt("init_x"), place.GetInt("init_z") + Ahead, out int x, out int z)) battle.EnterHero(id, x, z, null);
    }
}
