namespace Dravo.Client;

/// <summary>
/// Somebody who presses rage skills when they are worth most: several heroes closely after each other, and best while an enemy is busy with a
/// skill of his own. He needs a moment to see that, like everybody, and waits for nothing for ever.
/// </summary>
public sealed class GoodHands
{
    /// <summary>Seconds between two looks at the field; he acts on what he has seen at the last one.</summary>
    public const float Pace = 0.25f;

    private const float LongestWait = 4, Follows = 2.5f;
    private const int Enough = 2;

    private bool m_wasOpen;
    private float m_waits, m_pressed = float.NegativeInfinity;

    /// <summary>Looks once, and presses at most one hero.</summary>
    public void Press(BattleState battle)
    {
        bool isOpen = battle.bPlayerFormation!.Any(static enemy => enemy.IsBusyWithSkill());
        bool isMoment = isOpen && m_wasOpen;
        m_wasOpen = isOpen;
        SceneObject[] ready = [.. battle.aPlayerFormation!.Where(static hero => !hero.IsNullOrDead() && hero.GetCombatController() is { activeSkillID.Length: > 0 } combat && combat.SeemsUsable(combat.activeSkillID))];
        m_waits = ready.Length == 0 ? 0 : m_waits + Pace;
        bool follows = battle.useBattleTimeF - m_pressed < Follows;
        if (ready.Length == 0 || !(follows || ready.Length >= Enough || isMoment || m_waits > LongestWait)) return;
        if (!battle.Order("rage", ready[0].GetPropController()!.GetString("uid"))) return;
        (m_waits, m_pressed) = (0, battle.useBattleTimeF);
    }
}
