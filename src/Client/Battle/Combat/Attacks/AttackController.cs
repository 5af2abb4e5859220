namespace Dravo.Client;

/// <summary>
/// One use of a skill at work: it shows its effects, hits its targets and summons, all on a clock of its own, and ends when
/// nothing of that is left to do. Hits are in AttackController.Hits.cs.
/// </summary>
public abstract partial class AttackController : XFreezableBehaviour
{
    public enum STATE { START = 0, END = 1 }

    /// <summary>An attack that waits longer waits for something that never comes.</summary>
    private const float MaxLifeTime = 30;

    private static readonly SimplePool<AttackEvent> s_aePool = new();

    private readonly List<AttackEvent> m_eventTable = [];
    private readonly List<SceneObject> m_targets = [];
    private readonly List<Vector3> m_spots = [];
    private CsCallbackFunc? m_shake;
    private float m_maxLifeTime;

    /// <summary>Effects on their way.</summary>
    protected int m_wait_attack_fx;

    /// <summary>Those of them that fly at somebody, not at a place.</summary>
    private int m_towardsTargets;

    /// <summary>Open pieces of work: waiting calls, and routines of the attack type.</summary>
    protected int m_waitForFinishCallbackCount;

    protected AttackContext m_attackCxt;

    public STATE state { get; private set; } = STATE.END;

    public string attackType { get; internal set; } = "";

    public AttackContext attackCxt => m_attackCxt;

    /// <summary>Keeps lists of its own: whoever searched the targets uses his again while the attack still runs.</summary>
    public void SetContext(in AttackContext cxt)
    {
        m_attackCxt = cxt;
        m_targets.Clear();
        m_targets.AddRange(cxt.targets);
        m_spots.Clear();
        m_spots.AddRange(cxt.spots);
        (m_attackCxt.targets, m_attackCxt.spots) = (m_targets, m_spots);
    }

    public void DoAttack()
    {
        (m_wait_attack_fx, m_towardsTargets, m_waitForFinishCallbackCount) = (0, 0, 0);
        state = STATE.START;
        TimeInit(true);
        m_maxLifeTime = GetTime() + MaxLifeTime;
        StartAttack();
    }

    /// <summary>Each type starts with this, and stops when the attack is over after it.</summary>
    protected virtual void StartAttack()
    {
        if (IsAttackerDead())
        {
            Log.Info("attker is dead");
            AttackEnd();
            return;
        }
        AddMyselfEffect();
        CreateShakeFx();
        ListenToFreeze();
    }

    public virtual void AttackEnd()
    {
        if (state == STATE.END) return;
        state = STATE.END;
        if (!IsAttackerDead() && m_attackCxt.attacker!.GetEventController() is { } bus && bus.IsHeard("attack_end"))
            bus.FireEvent("attack_end", JsonTree.Create("skill_id", m_attackCxt.skillProp.Id, "broken", false, "targets", m_attackCxt.targets));
        StopListeningToFreeze();
        // Those left are never called; a running walk finds them marked.
        foreach (AttackEvent e in m_eventTable) e.triggered = true;
        AttackMgr.instance.Free(attackType, this);
    }

    public bool IsAttackerDead() => m_attackCxt.attacker.IsNullOrDead();

    /// <summary>Calls back on the attack's own clock and keeps the attack open until then; at once without a delay.</summary>
    public new void DelayCall(float t, CsCallbackFunc cb)
    {
        if (t <= 0)
        {
            cb(XEvent.Empty);
            return;
        }
        m_waitForFinishCallbackCount++;
        AttackEvent e = s_aePool.Allocate();
        e.Init(GetTime() + t, cb);
        m_eventTable.Add(e);
    }

    public override void CheckFreeze(XEvent e)
    {
        if (CombatFreezeManager.IsShouldBeFreeze(m_attackCxt.attacker, m_attackCxt.skillProp.Id)) Pause();
        else Resume();
    }

    public override void OnLogicFrameUpdate()
    {
        FireDueCalls();
        if (state != STATE.START) return;
        if (m_waitForFinishCallbackCount <= 0 && m_wait_attack_fx <= 0)
        {
            AttackEnd();
        }
        else if (GetTime() > m_maxLifeTime)
        {
            Log.Error($"attack ctrl time out:skill id{m_attackCxt.skillProp.Id},callback {m_waitForFinishCallbackCount}, attack_fx {m_wait_attack_fx}");
            AttackEnd();
        }
    }

    private void FireDueCalls()
    {
        if (m_eventTable.Count == 0) return;
        float now = GetTime();
        for (int i = 0; i < m_eventTable.Count; i++)
        {
            AttackEvent e = m_eventTable[i];
            if (e.triggered || !e.IsInRange(now)) continue;
            e.triggered = true;
            Guard.Run(e, static due => due.OnCall(XEvent.Empty));
            m_waitForFinishCallbackCount--;
        }
        for (int i = m_eventTable.Count - 1; i >= 0; i--)
        {
            if (!m_eventTable[i].triggered) continue;
            s_aePool.Free(m_eventTable[i]);
            m_eventTable.RemoveAt(i);
        }
    }

    private void AddMyselfEffect()
    {
        if (m_attackCxt.skillProp.SelfEffect is not { } effects) return;
        foreach ((string _, object? value) in effects)
        {
            if (value is not JsonTree row) continue;
            DelayCall(row.GetFloat("begin_time"), _ =>
            {
                if (!IsAttackerDead()) EffectBuilder.AddXObjectEffect(m_attackCxt.attacker!, m_attackCxt.attacker!, m_attackCxt, row.GetString("id"));
            });
        }
    }

    private void CreateShakeFx()
    {
        if (m_attackCxt.skillProp.ShakeFxId.Length > 0) DelayCall(m_attackCxt.skillProp.ShakeDelay, m_shake ??= Shake);
    }

    private void Shake(XEvent e)
    {
        if (GlobalManager.instance.isBattleStart) BattleNews.Shake(m_attackCxt.skillProp.ShakeFxId);
    }
}
