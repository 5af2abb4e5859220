/*
 * Fights sixty seeded battles of five against five without a screen and compares, for both sides,
 * the fallen and the health left as GetHeroState and the FormationController report them.
 */
namespace Dravo.Tests.Battle;

/// <summary>The victory screen, the server and the next fight of a series each read a fight's outcome somewhere else. All must tell the same.</summary>
[Collection("client")]
[TakesLong]
public sealed class OutcomeTests
{
    [Fact]
    public void All_who_tell_how_a_fight_ended_tell_the_same()
    {
        using GameDriver game = new GameDriver();
        game.Step();
        string[] heroes = [.. ConfigManager.tables.Rows<ObjectRow>().Where(static row => row is { Type: "hero", MainActor: true }).Select(static row => row.Id)];
        // Odd seeds take every second hero, even ones take neighbours: seed 1 starts with indexes
        // 1, 3, 5, seed 2 with 2, 3, 4, wrapping at the list's end.
        for (int seed = 1; seed <= 60; seed++)
        {
            // Each time others meet.
            string[] fighters = [.. Enumerable.Range(0, 10).Select(i => heroes[(seed + i * (1 + seed % 2)) % heroes.Length])];
            var battle = HeadlessBattle.Start(
                HeadlessBattle.Between(HeadlessBattle.Side("a", 40, fighters[..5]), HeadlessBattle.Side("b", 40, fighters[5..]), seed), canFreeze: seed % 3 == 0);
            battle.RunToEnd();
            foreach (FormationController side in new[] { battle.aPlayerFormation, battle.bPlayerFormation! })
            {
                JsonTree states = BattleState.GetHeroState(side);
                string fallen = string.Join(' ', states.Keys.Where(uid => states.GetString(uid + ".S") == "D"));
                // The seed stands on both sides so that a failure shows it. The uids are joined
                // into one text, so their order must agree too.
                Assert.Equal((seed, fallen), (seed, string.Join(' ', side.GetInitHeroDeadUidList())));
                Assert.Equal((seed, states.Keys.Sum(uid => states.GetInt(uid + ".hp"))), (seed, side.GetHp()));
            }
        }
    }
}
