namespace Dravo.Client;

/// <summary>
/// Base of attacks that go from target to target at a fixed pace. Their effects are only on show: the hits come on the
/// attack's own clock, which stands still while the battle does.
/// </summary>
public abstract class SerialAttackController : AttackController
{
    protected const float Pace = 0.3f;

    private readonly CsCallbackFunc m_arrive;
    private int m_next;

    protected SerialAttackController() => m_arrive = Arrive;

    protected override void StartAttack()
    {
        base.StartAttack();
        if (state == STATE.END || m_attackCxt.targets.Count == 0) return;
        m_next = 0;
        Begin();
        GoOn();
    }

    protected virtual void Begin() { }

    /// <summary>The attack sets out for a target.</summary>
    protected virtual void SetOut(SceneObject target) { }

    protected virtual bool CanHit(SceneObject target) => !target.IsNullOrDead();

    protected void ShowEach(SceneObject from, string aim, object at)
    {
        // The last one hit may be gone for good by now.
        if (!from.IsAlive() || m_attackCxt.skillProp.ExecuteFx is not { } table) return;
        foreach ((string _, object? value) in table)
        {
            if (value is not JsonTree row) continue;
            string id = row.GetString("id");
            if (ConfigManager.tables.Row<FxRow>(id) is null) Log.Error("unknown fx ,id:" + id);
            else BattleNews.Show(JsonTree.Create("fx_id", id, "sender", m_attackCxt.attacker, "src_object", from, aim, at, "fly_time", Pace));
        }
    }

    private void GoOn()
    {
        for (; m_next < m_attackCxt.targets.Count; m_next++)
        {
            SceneObject target = m_attackCxt.targets[m_next];
            if (target.IsNullOrDead() || !target.IsTrackable()) continue;
            SetOut(target);
            DelayCall(Pace, m_arrive);
            return;
        }
    }

    private void Arrive(XEvent e)
    {
        SceneObject target = m_attackCxt.targets[m_next++];
        if (CanHit(target)) Do_Damage(target);
        GoOn();
    }
}

/// <summary>Jumps from each target to the next.</summary>
[AttackType("chain_many")]
public sealed class ChainManyAttackController : SerialAttackController
{
    private SceneObject? m_last;

    protected override void Begin() => m_last = m_attackCxt.attacker;

    protected override void SetOut(SceneObject target)
    {
        ShowEach(m_last!, "target_object", target);
        m_last = target;
    }
}

/// <summary>One thing flies through all targets.</summary>
[AttackType("fly_many")]
public sealed class FlyManyAttackController : SerialAttackController
{
    /// <summary>The effects get a list of their own: they may still fly when the attack's is used again.</summary>
    protected override void Begin()
    {
        if (m_attackCxt.targets.Exists(CanHit)) ShowEach(m_attackCxt.attacker!, "targets", new List<SceneObject>(m_attackCxt.targets));
    }

    protected override bool CanHit(SceneObject target) => base.CanHit(target) && target.IsTrackable();
}
