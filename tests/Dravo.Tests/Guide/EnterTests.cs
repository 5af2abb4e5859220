namespace Dravo.Tests.Guide;

/// <summary>Somebody who has found out that the Enter key goes on, and presses nothing else.</summary>
[Collection("client"), TakesLong]
public sealed class EnterTests
{
    private const float Pause = 1.3f;

    /// <summary>Some 200 take him to the third land, if none leads in a circle.</summary>
    private const int MostPresses = 250;

    [Fact]
    public void Enter_alone_wins_two_lands_without_going_in_circles()
    {
        using PlayingClient player = new PlayingClient();
        MainlineController campaign = player.Actor.GetMainlineController()!;
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        GuideManager.instance.isMuted = false;
        int presses = 0, defeats = 0;
        while (!campaign.IsLevelPass(campaign.GetLevel("1208")!))
        {
            player.Game.Run(Pause);
            if (GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START } battle)
            {
                if (!battle.IsTeamAutoUseActiveSkill) battle.SwitchTeamAutoUseActiveSkill();
                if (UIGuideClick.Shown is null) continue;
            }
            if (UIMgr.instance.IsUIActive("LevelCombatFailUI")) defeats++;
            player.Game.Press(Key.Enter);
            Assert.True(++presses <= MostPresses, $"after {presses} presses at {campaign.GetLastActivateLevelID()}, in {UIMgr.instance.FrontUI?.uiName}");
        }
        Assert.InRange(defeats, 0, 2);
    }
}
