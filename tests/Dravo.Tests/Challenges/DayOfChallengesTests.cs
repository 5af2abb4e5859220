namespace Dravo.Tests.Challenges;

/// <summary>What a day of the challenges brings to somebody who has come as far as most and plays with care. No two days are alike.</summary>
[Collection("client")]
[TakesLong]
public sealed class DayOfChallengesTests
{
    /// <summary>Yawns and crumbs of a day; the shops' prices are made for so many.</summary>
    private const int Planned = 300;

    [Theory]
    [InlineData("25")]
    [InlineData("42")]
    [InlineData("60")]
    [InlineData("85")]
    public void A_march_ends_shortly_before_its_last_battles(string level) => Expect(level, "b_score", days: 6, static playing =>
    {
        playing.Ask("blood_battle/reset", JsonTree.Create("mode", 1));
        BloodBattleController march = playing.Actor.GetBloodBattleController()!;
        while (!march.IsAllLevelPass && Fittest(playing) is { Count: > 0 } team)
        {
            playing.Ask("blood_battle/enter", JsonTree.Create("team", team));
            playing.Ask("blood_battle/leave", BloodBattleController.Outcome(HeadlessBattle.Fight(march.NextBattle()).Result));
        }
    });

    [Fact]
    public void Two_watches_bring_the_crumbs_of_a_day() => Expect("25", "endless_score", days: 5, static playing =>
    {
        while (playing.Actor.GetEndlessController()!.canCombat) Watch(playing);
    });

    private static void Expect(string level, string score, int days, Action<PlayingClient> spendDay)
    {
        using PlayingClient playing = new PlayingClient(level);
        int before = playing.Record.GetInt(score);
        for (int day = 0; day < days; day++)
        {
            playing.Server.Clock.Shift += TimeSpan.FromDays(1);
            playing.Ask("sync/syncActorData");
            spendDay(playing);
        }
        Assert.InRange((playing.Record.GetInt(score) - before) / days, 0.9 * Planned, 1.1 * Planned);
    }

    /// <summary>The six who can do most as hurt as they are.</summary>
    private static JsonTree Fittest(PlayingClient playing)
    {
        JsonTree states = playing.Actor.GetBloodBattleController()!.herosState;
        float Fitness(JsonTree hero) => HeroController.GetCombatPower(hero) * (states.GetSubJsonTree(hero.GetString("uid"))?.GetFloat("hp_percent") ?? 1);
        JsonTree team = new JsonTree();
        foreach (JsonTree hero in playing.Actor.GetHeroController()!.Where(hero => Fitness(hero) > 0).OrderByDescending(Fitness).Take(6)) team[hero.GetString("uid")] = new JsonTree();
        return team;
    }

    /// <summary>From the first wave until the guard falls.</summary>
    private static void Watch(PlayingClient playing)
    {
        UIMgr.instance.ResetAllUI();
        playing.Actor.GetEndlessController()!.EnterLevel(1);
        playing.Game.Until(static () => GlobalManager.instance.isBattleStart, what: "the watch");
        EndlessBattleState battle = (EndlessBattleState)GlobalManager.instance.currentBattleState!;
        while (GlobalManager.instance.isBattleStart)
        {
            CallBest(battle);
            playing.Game.Step();
        }
        playing.Game.Until(static () => UIMgr.instance.IsUIActive("EndlessEndUI") || UIMgr.instance.IsUIActive("LevelCombatFailUI"), what: "the end of the watch");
    }

    /// <summary>Whoever waits and is strongest comes as soon as there is energy.</summary>
    private static void CallBest(EndlessBattleState battle)
    {
        if (battle.WhyNot() is not null || battle.m_guardHero is not { IsDestroyed: false } guard) return;
        if (battle.battle_heros.MaxBy(HeroController.GetCombatPower) is not { } next) return;
        string id = next.GetString("id");
        if (battle.GetPrepareHero(id) is null) GlobalManager.instance.StartRoutine(battle.PrepareHero(next));
        PropController place = guard.GetPropController()!;
        if (EndlessPlaces.CheckHeroXZ(battle.m_hero_xz, place.GetInt("init_x"), place.GetInt("init_z") + 4, out int x, out int z)) battle.EnterHero(id, x, z, null);
    }
}
