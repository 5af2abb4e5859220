namespace Dravo.Tests.Battle;

/// <summary>What a player does to a fight is written down, so that it can be fought again.</summary>
[Collection("client")]
public sealed class OrderTests
{
    private static readonly string[] s_team = ["124", "125", "101", "118", "109", "137"];

    /// <summary>In these fights a pause comes while a rage skill holds the battle and its caster has begun something else.</summary>
    [Theory]
    [InlineData(68)]
    [InlineData(243)]
    [InlineData(355)]
    public void A_fight_with_pauses_ends_the_same_when_it_is_fought_again(int seed)
    {
        using GameDriver game = new GameDriver();
        XRandom chance = new XRandom((uint)seed);
        FieldBattleState seen = Begin(seed);
        while (seen.battleState == BATTLE_STATE.START)
        {
            if (chance.value < 0.1) seen.Order("rage", $"a{(int)(chance.value * 6) % 6}");
            if (chance.value < 0.05)
            {
                seen.Pause();
                seen.Resume();
            }
            seen.StepOnce();
        }
        string[] orders = [.. seen.OrderLog];
        string outcome = OutcomeOf(seen);
        game.Run(seconds: 0.1f);

        FieldBattleState again = Begin(seed);
        again.RunToEnd(orders, isLesson: false);
        Assert.Equal(outcome, OutcomeOf(again));
    }

    [Fact]
    public void A_lesson_about_several_heroes_ends_the_same_when_it_is_fought_again()
    {
        using GameDriver game = new GameDriver();
        FieldBattleState seen = Begin(1);
        while (seen.tickCount < 120) seen.StepOnce();
        foreach (string hero in (string[])["a0", "a1"]) seen.Order("ready", hero);
        foreach (string hero in (string[])["a0", "a1"]) Assert.True(seen.Order("rage", hero));
        while (seen.battleState == BATTLE_STATE.START) seen.StepOnce();
        string[] orders = [.. seen.OrderLog];
        string outcome = OutcomeOf(seen);
        game.Run(seconds: 0.1f);

        FieldBattleState again = Begin(1);
        again.RunToEnd(orders, isLesson: true);
        Assert.Equal(outcome, OutcomeOf(again));
    }

    /// <summary>Whoever clicks well fights by the same rules as "Auto": no rage is kept, and nobody forgets his own skill.</summary>
    [Fact]
    public void A_pressed_skill_is_worth_what_it_is_when_the_hero_begins_it_himself()
    {
        using GameDriver game = new GameDriver();
        string own = Fight(static (_, hero) => hero.UseSkill(hero.activeSkillID));
        Assert.Equal(own, Fight(static (battle, hero) => Assert.True(battle.Order("rage", hero.Object.GetPropController()!.GetString("uid")))));

        static string Fight(Action<BattleState, CombatController> begin)
        {
            FieldBattleState battle = Begin(1);
            while (battle.tickCount < 120) battle.StepOnce();
            foreach (string uid in (string[])["a0", "a1", "a2"])
            {
                battle.Order("ready", uid);
                begin(battle, battle.aPlayerFormation!.GetHeroByUID(uid)!.GetCombatController()!);
            }
            while (battle.battleState == BATTLE_STATE.START) battle.StepOnce();
            return OutcomeOf(battle);
        }
    }

    /// <summary>Whoever presses one after another must not see everybody stand still for all of them at the end.</summary>
    [Fact]
    public void A_second_great_skill_holds_the_fight_as_long_as_if_it_were_the_only_one()
    {
        using GameDriver game = new GameDriver();
        int alone = Math.Max(HoldOf("a0"), HoldOf("a1"));
        Assert.InRange(HoldOf("a0", "a1"), 1, alone + 2);

        // Steps for which everybody stands still after the last one was pressed.
        static int HoldOf(params string[] heroes)
        {
            FieldBattleState battle = Begin(1);
            while (battle.tickCount < 120) battle.StepOnce();
            foreach (string hero in heroes) battle.Order("ready", hero);
            foreach (string hero in heroes)
            {
                if (hero != heroes[0])
                    for (int i = 0; i < 30; i++) battle.StepOnce();
                Assert.True(battle.Order("rage", hero));
            }
            int held = 0;
            for (battle.StepOnce(); CombatFreezeManager.instance!.IsCombatFreezeState(); held++) battle.StepOnce();
            return held;
        }
    }

    private static FieldBattleState Begin(int seed) =>
        HeadlessBattle.Start(HeadlessBattle.Between(HeadlessBattle.Side("a", 60, s_team), HeadlessBattle.Side("b", 60, s_team), seed), canFreeze: true);

    private static string OutcomeOf(BattleState battle) => RestlessFighter.Outcome(battle.Result, battle.tickCount, battle.GetHeroState(), null);
}
