namespace Dravo.Client;

/// <summary>
/// Notices a battle in which nobody is hurt or healed any more: a component that failed is switched off for good, and what
/// it should have done may be all that the others wait for.
/// </summary>
internal sealed class BattleWatchdog
{
    /// <summary>Seconds; far longer than any fight goes without a blow.</summary>
    public const int Patience = 90;

    private const int StepsBetweenLooks = 30;

    private int m_lastHp;
    private int m_lastCount;
    private int m_quietLooks;
    private int m_steps;

    public void Reset() => (m_lastHp, m_lastCount, m_quietLooks, m_steps) = (-1, -1, 0, 0);

    public bool IsStuck(BattleState battle)
    {
        if (battle.IsPlayBackState || ++m_steps % StepsBetweenLooks != 0) return false;
        int hp = battle.aPlayerFormation.GetHp() + (battle.bPlayerFormation?.GetHp() ?? 0);
        int count = battle.aPlayerFormation.Count + (battle.bPlayerFormation?.Count ?? 0);
        m_quietLooks = hp == m_lastHp && count == m_lastCount ? m_quietLooks + 1 : 0;
        (m_lastHp, m_lastCount) = (hp, count);
        return m_quietLooks >= Patience;
    }
}
