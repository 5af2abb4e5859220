/*
 * Fights randomly drawn battles back to back until the time budget is spent, and fails with a
 * description of the battle that broke a rule. RandomTeams supplies the line-ups, alternating fair
 * and wild ones, and HeadlessBattle turns them into a running battle that the inner loop advances
 * one call at a time. CheckFighters inspects the field after each advance, so a bad value is
 * reported close to the step that caused it. Fair battles also feed WinRates, which is printed at
 * the end together with the memory growth.
 */
using System.Diagnostics;
using System.Globalization;
using Xunit.Abstractions;

namespace Dravo.Tests.Battle;

/// <summary>
/// Fights battles of random teams and looks whether anything breaks. DRAVO_SOAK_SECONDS says how long; the win rates stand in
/// the test's output.
/// </summary>
[Collection("client")]
[TakesLong]
public sealed class SoakTests(ITestOutputHelper output)
{
    private const double DefaultSeconds = 5;
    private const int LongestBattle = 120;
    private const long MostGrowth = 24 << 20;

    /// <summary>
    /// A missing or unparsable variable gives the default. Invariant culture makes "0.5" mean half
    /// a second on any machine.
    /// </summary>
    private static double Seconds =>
        double.TryParse(Environment.GetEnvironmentVariable("DRAVO_SOAK_SECONDS"), CultureInfo.InvariantCulture, out double set) ? set : DefaultSeconds;

    [Fact]
    public void Random_battles_end_and_break_nothing()
    {
        using GameDriver game = new GameDriver();
        RandomTeams teams = new RandomTeams(seed: 20_000);
        WinRates rates = new WinRates();
        long memory = 0;
        Stopwatch time = Stopwatch.StartNew();
        int battles = 0;
        for (; time.Elapsed.TotalSeconds < Seconds; battles++)
        {
            // Two counters with different periods mix the cases: battle 0 is fair and may freeze,
            // 1 is wild, 2 is fair, 3 is wild and may freeze, and the pattern repeats after six.
            bool isFair = battles % 2 == 0;
            (string[] a, string[] b, int levelA, int levelB) = isFair ? teams.Fair() : teams.Wild();
            FieldBattleState battle = HeadlessBattle.Start(
                HeadlessBattle.Between(HeadlessBattle.Side("a", levelA, a), HeadlessBattle.Side("b", levelB, b), battles + 1, LongestBattle),
                canFreeze: battles % 3 == 0);
            string fight = $"battle {battles + 1}: {string.Join(' ', a)} ({levelA}) against {string.Join(' ', b)} ({levelB})";
            // The loop has no bound of its own and relies on the battle leaving START, at the
            // latest through the LongestBattle limit handed to it.
            while (battle.battleState == BATTLE_STATE.START)
            {
                battle.Run(1);
                CheckFighters(battle, fight);
            }
            Assert.True(battle.battleState == BATTLE_STATE.END, fight);
            if (isFair) rates.Add(a, b, battle);
            game.Step();
            // The baseline is taken after the 51st battle, so what the first battles load and keep
            // does not count as growth. In a shorter run it stays 0 and the growth is the whole
            // heap, which is why the last assertion only judges runs of 200 battles or more.
            if (battles == 50) memory = GC.GetTotalMemory(forceFullCollection: true);
        }
        long growth = GC.GetTotalMemory(forceFullCollection: true) - memory;
        output.WriteLine($"{battles} battles, memory grew by {growth >> 10} KB\n{rates}");
        Assert.True(battles < 200 || growth < MostGrowth, $"memory grew by {growth >> 20} MB in {battles} battles");
    }

    private static void CheckFighters(FieldBattleState battle, string fight)
    {
        GridManager grid = GridManager.instance;
        foreach (SceneObject fighter in battle.GetAllHeros())
        {
            CombatController combat = fighter.GetCombatController()!;
            string who = $"{fighter.Name} in {fight}, step {battle.tickCount}";
            Assert.True(grid.IsGridInValidRange(grid.GetGridID(fighter)), $"{who} stands outside the field at {fighter.Position}");
            Assert.True(combat.GetHP() >= 0 && combat.GetRage() >= 0, $"{who} has {combat.GetHP()} HP and {combat.GetRage()} rage");
            foreach ((string property, object? _) in combat.GetCombatProps())
            {
                // NaN fails the comparison with zero, and positive infinity passes it, so IsFinite
                // is needed as well.
                float value = combat.GetCombatProps().GetFloat(property);
                Assert.True(value >= 0 && float.IsFinite(value), $"{who} has {value} {property}");
            }
        }
    }
}
