namespace Dravo.Client;

/// <summary>Shows the battle's own clock, which stands still in pauses and while rage skills hold the fight.</summary>
public sealed class XBattleTimeCountDown : XCountdown
{
    public override int GetRemainingSeconds() => Math.Max(0, GlobalManager.instance.currentBattleState?.remainingBattleTime ?? 0);

    /// <summary>At double speed the label tells every second, too.</summary>
    protected override int GetPassedSeconds() => GlobalManager.instance.currentBattleState?.useBattleTime ?? int.MaxValue;
}
