namespace Dravo.Tests.Campaign;

/// <summary>The same heroes win or lose by who of them comes along; the level's window tells beforehand who is in danger.</summary>
[Collection("client")]
public sealed class ChoiceOfTeamTests
{
    private const string Host = "139", Bram = "100", Mimi = "135", Tansy = "118", Seer = "126";
    private const int Fights = 12;

    /// <summary>Heroes without any gear, who lag a little behind.</summary>
    [Theory]
    [InlineData("1108", 4, Tansy, Host, Bram, Mimi)]
    [InlineData("1208", 9, Mimi, Host, Bram, Tansy, Seer)]
    public void A_boss_who_is_after_one_of_them_beats_all_together_and_loses_to_the_others(string level, int heroes, string wanted, params string[] others)
    {
        using GameDriver game = new GameDriver();
        Assert.Equal(wanted, Grudge.In(ConfigManager.tables.Need<LevelsRow>(level))?.HeroId);
        Assert.InRange(Share(level, [.. others, wanted], heroes, static fight => fight.IsWon), 0, 0.25);
        Assert.InRange(Share(level, others, heroes, static fight => fight.IsWon), 0.9, 1);
        Assert.InRange(Lead(level, [.. others, wanted], heroes), 0, Lead(level, others, heroes));
    }

    /// <summary>Boars run past the front, straight at her. The third star wants everybody on his feet.</summary>
    [Fact]
    public void In_her_first_fight_the_archer_shines_and_in_the_next_she_costs_a_star()
    {
        using GameDriver game = new GameDriver();
        Assert.InRange(WithoutLoss("1105", 3, Host, Bram, Mimi, Tansy), 0.75, 1);
        Assert.InRange(WithoutLoss("1106", 4, Host, Bram, Mimi, Tansy), 0, 0.25);
        Assert.InRange(WithoutLoss("1106", 4, Host, Bram, Mimi), 0.75, 1);

        static double WithoutLoss(string level, int heroLevel, params string[] heroes) => Share(level, heroes, heroLevel, static fight => fight is { IsWon: true, Fainted: 0 });
    }

    /// <returns>How both powers compare on the level's page.</returns>
    private static double Lead(string level, string[] heroes, int heroLevel)
    {
        LevelsRow row = ConfigManager.tables.Need<LevelsRow>(level);
        List<JsonTree> team = [.. HeadlessBattle.Side("a", heroLevel, heroes).GetSubJsonTree("team")!.Values.OfType<JsonTree>()];
        return HeroController.GetTeamCombatPower(team) / (double)Grudge.PowerOfFoes(row, row.Level, team);
    }

    /// <returns>In how many of all fights it was so.</returns>
    private static double Share(string level, string[] heroes, int heroLevel, Func<(bool IsWon, int Fainted), bool> isSo) => Fight(level, heroes, heroLevel).Average(fight => isSo(fight) ? 1 : 0);

    private static IEnumerable<(bool IsWon, int Fainted)> Fight(string level, string[] heroes, int heroLevel)
    {
        LevelsRow row = ConfigManager.tables.Need<LevelsRow>(level);
        for (int seed = 1; seed <= Fights; seed++)
        {
            JsonTree foes = BattleHelper.InitLevelPkData(row.SpawnId, row.Level);
            FieldBattleState battle = HeadlessBattle.Fight(HeadlessBattle.Between(HeadlessBattle.Side("a", heroLevel, heroes), foes, seed, row.MaxBattleTime), canFreeze: true);
            yield return (battle.Result == "success", battle.aPlayerFormation!.GetInitHeroDeadCount());
        }
    }
}
