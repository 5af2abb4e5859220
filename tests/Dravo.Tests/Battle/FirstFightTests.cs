/*
 * Runs one headless battle between two sides of three ids each and writes the result, the battle
 * time, the statistics and the last forty log lines to the test output. It asserts nothing about
 * the outcome, so only an exception makes it fail.
 */
using Dravo.Client;
using Dravo.Rules;
using Dravo.Tests.Support;
using Xunit.Abstractions;

namespace Dravo.Tests.Battle;

[Collection("client")]
public sealed class FirstFightTests(ITestOutputHelper output)
{
    [Fact]
    public void Two_teams_fight_to_a_winner()
    {
        using var game = new GameDriver();
        JsonTree a = HeadlessBattle.Side("a", 10, "100", "108", "116");
        JsonTree b = HeadlessBattle.Side("b", 10, "101", "109", "117");
        FieldBattleState battle = HeadlessBattle.Fight(HeadlessBattle.Between(a, b));
        output.WriteLine($"{battle.Result} {battle.useBattleTimeF}");
        foreach (string side in (string[])["a", "b"])
            foreach ((string uid, object? v) in CombatStatMgr.instance.GetCombatStat().GetSubJsonTree(side)!)
            {
                var r = (JsonTree)v!;
                // Besides the id, only fields whose value is a tree with a "val" key are printed.
                output.WriteLine(uid + " " + r.GetString("id") + " " + string.Join(" ", r.Where(x => x.Value is JsonTree t && t.ContainsKey("val")).Select(x => x.Key + x.Value)));
            }
        foreach (string line in game.LogLines.TakeLast(40)) output.WriteLine(line);
    }
}
