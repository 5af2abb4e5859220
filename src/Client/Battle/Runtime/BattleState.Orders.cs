namespace Dravo.Client;

/// <summary>
/// What the player orders during a fight, each with the step before which it came. The same sides, seed and orders give the same fight,
/// so whoever has these can fight it again.
/// </summary>
public partial class BattleState
{
    private readonly List<string> m_orders = [];

    /// <summary>As "step order whom", in the order in which they came.</summary>
    public List<string> OrderLog => m_orders;

    /// <summary>Obeyed at once: between two steps nothing else of the fight moves.</summary>
    /// <returns>Whether anything came of it.</returns>
    public bool Order(string order, string whom = "")
    {
        if (m_battleState != BATTLE_STATE.START) return false;
        Note(order, whom);
        return Obey(order, whom);
    }

    private void Note(string order, string whom = "") => m_orders.Add($"{m_tickCount} {order} {whom}");

    public void RunToEnd() => RunToEnd([], isLesson: false);

    /// <summary>Fights to the end, with what was ordered when the same fight was fought before. That came before the clock moved on.</summary>
    /// <param name="isLesson">The guide makes heroes ready, each once.</param>
    public void RunToEnd(IEnumerable<string> orders, bool isLesson)
    {
        HashSet<string> pupils = [];
        Queue<string[]> given = new Queue<string[]>(orders.Select(static order => order.Split(' ')));
        while (m_battleState == BATTLE_STATE.START)
        {
            while (given.TryPeek(out string[]? next) && int.Parse(next[0], CultureInfo.InvariantCulture) <= m_tickCount)
            {
                given.Dequeue();
                if (next[1] != "ready" || (isLesson && pupils.Add(next[2]))) Obey(next[1], next[2]);
            }
            // No step is taken in a pause, whatever somebody says he has ordered.
            if (IsPause()) Resume();
            if (m_battleState == BATTLE_STATE.START) StepOnce();
        }
    }

    protected virtual bool Obey(string order, string whom)
    {
        switch (order)
        {
            case "rage":
                if (m_aPlayerFormation.GetHeroByUID(whom)?.GetCombatController() is not { } hero || hero.Object.IsNullOrDead()) return false;
                return hero.IsCanUseSkill(hero.activeSkillID) && hero.UseSkill(hero.activeSkillID) is not null;
            case "ready":
                if (m_aPlayerFormation.GetHeroByUID(whom) is not { } pupil || pupil.IsNullOrDead()) return false;
                MakeReady(pupil);
                return true;
            case "auto":
            case "manual":
                m_aPlayerFormation.SetTeamAutoUseActiveSkill(order == "auto");
                return true;
            case "pause":
                Pause();
                return true;
            case "resume":
                Resume();
                return true;
            case "leave":
                LiftFallen();
                m_battleState = BATTLE_STATE.END;
                return true;
            default:
                throw new InvalidDataException($"nobody can order {order}");
        }
    }

    /// <summary>The guide shows with him what rage skills are.</summary>
    private static void MakeReady(SceneObject hero)
    {
        CombatController combat = hero.GetCombatController()!;
        combat.FillRage(true);
        combat.UnForbidSkill(SKILL_ATTRIBUTE.MAGICAL);
        combat.UnForbidSkill(SKILL_ATTRIBUTE.PHYSICAL);
        if (hero.GetBehaviorController() is { } fighter && !fighter.IsCanUseActivateSkill()) fighter.GotoState("Alert", JsonTree.Create("force", true));
    }
}
