/*
 * Teleports the fighter from target to target, with one strike at each stop, and finally back to
 * its starting place. The logic update drives it: PRE leads to FLASH, which picks the next living
 * target and moves to ATTACK, and each strike returns to FLASH until nobody is left and BACK ends
 * the round. m_targets is the shared work list, filled in Start and shortened by each strike. The
 * armour put on in Start is taken off by the base class's End.
 */
namespace Dravo.Client;

/// <summary>Appears beside each target in turn, strikes it, and returns.</summary>
public sealed class XFlashAttack(string name, BehaviorController ctrl) : XArmouredAttackState(name, ctrl)
{
    private new enum STATE { PRE = 0, FLASH = 1, ATTACK = 2, BACK = 3, END = 4 }

    private const string Clip = "Attack2_2";

    /// <summary>
    /// A separate copy, because Strike removes entries and the search result in m_find_r should
    /// keep its own.
    /// </summary>
    private readonly List<SceneObject> m_targets = [];
    private STATE m_state = STATE.END;
    private float m_overTime;
    private SceneObject? m_target;
    private Vector3 m_oldPos;

    public override bool IsTrackable => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_targets.Clear();
        m_targets.AddRange(m_find_r.targets);
        if (m_targets.Count == 0)
        {
            Leave();
            return;
        }
        PutOnArmour();
        m_oldPos = sceneObject.Position;
        // A deadline of 0 has already passed, so PRE gives way on the first update with a time
        // above 0.
        m_overTime = 0;
        m_state = STATE.PRE;
    }

    public override void OnLogicFrameUpdate()
    {
        if (m_state == STATE.END) return;
        // Stands before the time check, so the way back does not wait for a deadline.
        if (m_state == STATE.BACK)
        {
            MoveController.Teleport(sceneObject, m_oldPos, m_oldPos + GlobalManager.GetAttackDirection(sceneObject));
            Leave();
            return;
        }
        if (m_overTime >= GetTime()) return;
        if (m_state == STATE.PRE) m_state = STATE.FLASH;
        else if (m_state == STATE.FLASH) AppearAtNext();
        else Strike();
    }

    private void AppearAtNext()
    {
        // The dead are skipped but stay in the list; the round ends when no living target is
        // found, not when the list is empty.
        m_target = m_targets.Find(static t => !t.IsNullOrDead());
        if (m_target is null)
        {
            m_state = STATE.BACK;
            return;
        }
        int cell = GridManager.instance.FindEmptyGridNearby(m_target, front_to_behind: false, rand: false);
        MoveController.Teleport(sceneObject, GridManager.instance.GetPlaceInField(cell), m_target);
        PlayWithSound(Clip, true, "flash_attack_s_attack2");
        BattleNews.SetAbout(sceneObject, m_skillProp, m_target);
        // The strike waits for the full length of the clip started above.
        m_overTime = GetTime() + m_animCtrl.GetAnimationLength(Clip);
        m_state = STATE.ATTACK;
    }

    private void Strike()
    {
        AttackContext context = GetAttackContext();
        context.targets = m_targets;
        AttackMgr.instance.ExecSkillAttack(context);
        // Removed only after the attack has been given the list, so the current target is still in
        // it. With A, B and C alive, the three attacks start with A, B and C in turn.
        m_targets.Remove(m_target!);
        m_state = STATE.FLASH;
    }

    private void Leave()
    {
        // END comes before resuming, so further updates do nothing even if the fighter is dead and
        // nothing is resumed.
        m_state = STATE.END;
        ResumeIfAlive();
    }
}
