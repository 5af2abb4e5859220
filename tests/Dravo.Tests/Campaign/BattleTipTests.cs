/*
 * Fights each level twelve times in both ways, once with the active skills left on automatic
 * throughout and once with them held back until a single foe stands, and compares the wins.
 */
namespace Dravo.Tests.Campaign;

/// <summary>Whoever does what the loading screens say wins more often. A tip that can be fought out stands here.</summary>
[Collection("client")]
public sealed class BattleTipTests
{
    private const int Fights = 12;

    [Theory]
    [InlineData("2108", 20, "139", "100", "135", "118", "126", "131")]
    [InlineData("1208", 9, "139", "100", "118", "126")]
    public void Ultimates_are_not_to_be_saved_for_the_boss(string level, int heroes, params string[] team)
    {
        using GameDriver game = new GameDriver();
        int atOnce = Won(level, heroes, team, isSaving: false), saved = Won(level, heroes, team, isSaving: true);
        // Fights / 3 is 4: with 5 wins by saving, at least 9 at once are needed.
        Assert.True(atOnce >= saved + Fights / 3, $"{atOnce} of {Fights} won at once, {saved} by saving");
    }

    private static int Won(string level, int heroLevel, string[] team, bool isSaving)
    {
        LevelsRow row = ConfigManager.tables.Need<LevelsRow>(level);
        // Both ways use seeds 1 to 12, so they differ only in when the skills are used.
        return Enumerable.Range(1, Fights).Count(seed =>
        {
            JsonTree foes = BattleHelper.InitLevelPkData(row.SpawnId, row.Level);
            FieldBattleState battle = HeadlessBattle.Start(HeadlessBattle.Between(HeadlessBattle.Side("a", heroLevel, team), foes, seed, row.MaxBattleTime), canFreeze: true);
            while (battle.battleState == BATTLE_STATE.START)
            {
                // Told anew before each step, since the number of living foes changes during the
                // fight.
                battle.aPlayerFormation!.SetTeamAutoUseActiveSkill(!isSaving || battle.bPlayerFormation!.GetCurLivingHeroCount() == 1);
                battle.Run(BattleTime.NominalFrame);
            }
            return battle.Result == "success";
        });
    }
}
