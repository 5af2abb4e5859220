/*
 * Plays one battle of six against six in equal steps and counts those in which the running thread
 * allocates nothing.
 */
namespace Dravo.Tests.Battle;

[Collection("client")]
public sealed class WarmFightTests
{
    /// <summary>Casts, deaths and summons leave something behind; walking, waiting, striking and flying don't.</summary>
    [Fact]
    public void Most_steps_of_a_warm_fight_make_no_garbage()
    {
        using GameDriver game = new GameDriver();
        // One whole fight goes first, so that what is made only once, on first use, doesn't count
        // against the steps below.
        HeadlessBattle.Fight(SixAgainstSix());
        FieldBattleState battle = HeadlessBattle.Start(SixAgainstSix());
        battle.Run(10);
        int steps = 0, quiet = 0;
        for (; battle.battleState == BATTLE_STATE.START; steps++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            battle.Run(BattleTime.NominalFrame);
            if (GC.GetAllocatedBytesForCurrentThread() == before) quiet++;
        }
        // The comparison is strict: of 1000 steps 751 must be quiet, and a battle without steps
        // fails too.
        Assert.True(quiet > steps * 0.75f, $"only {quiet} of {steps} steps make no garbage");
    }

    private static JsonTree SixAgainstSix() => HeadlessBattle.Between(
        HeadlessBattle.Side("a", 20, "100", "108", "116", "124", "131", "135"),
        HeadlessBattle.Side("b", 20, "101", "109", "117", "125", "132", "136"));
}
