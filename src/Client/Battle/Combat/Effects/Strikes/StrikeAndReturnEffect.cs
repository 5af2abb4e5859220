/*
 * Runs in two phases, told apart by m_isStriking. While it is set, the base class takes the beats,
 * and Pulse hurts one picked target and books the loss under its uid. The last beat calls FlyBack,
 * which clears the flag and sends one effect per living target to the sender. The effect then
 * stays started until m_finishCount has reached the number of targets.
 */
namespace Dravo.Client;

/// <summary>
/// Strikes some of an attack's targets, whom it picks anew each time. After the last strike a part of what each has lost flies
/// back to the sender.
/// </summary>
[EffectType("StrikeAndReturn")]
public sealed class StrikeAndReturnEffect : PulsingEffect
{
    private readonly float m_depth;
    private readonly float m_percent;
    private readonly SceneObject? m_bone;
    private readonly List<SceneObject> m_targets;
    private readonly Dictionary<string, int> m_damageList = [];
    private bool m_isStriking;
    private int m_finishCount;

    public StrikeAndReturnEffect(EffectRecord prop) : base(prop)
    {
        m_depth = prop.Depth;
        m_percent = prop.Share;
        m_pulses = Pulses.Over(keep_time, prop.Times);
        m_targets = prop.Targets as List<SceneObject> ?? [];
        m_bone = FindBone();
    }

    public Vector3 pos => PositionOf(m_bone);

    public override bool Start()
    {
        m_isStriking = base.Start();
        return m_isStriking;
    }

    public override void SmartUpdate()
    {
        if (!m_isStriking) return;
        if (m_targets.Count > 0)
        {
            base.SmartUpdate();
            return;
        }
        Log.Info("m_targets == null");
        Stop();
    }

    public void DoDamage(SceneObject enemy)
    {
        string uid = enemy.GetPropController()!.GetString("uid");
        int lost = DoEffectDamage(enemy, m_depth, GetDamageType(), 0).value;
        // Adds up, since later beats may pick the same target again.
        m_damageList[uid] = m_damageList.GetValueOrDefault(uid) + lost;
        CastEffects(m_prop.AttachEffectId, enemy);
    }

    public void FlyBack()
    {
        // Without this the next update would find the beats over and fly everything back again.
        m_isStriking = false;
        string fx = m_prop.CompleteFxId;
        foreach (SceneObject target in m_targets)
        {
            if (target.IsNullOrDead())
            {
                // A dead target sends nothing back, but has to be counted or the effect would
                // never end.
                m_finishCount++;
                continue;
            }
            string uid = target.GetPropController()!.GetString("uid");
            // May call OnReturned before it returns, when nothing can be shown flying.
            SendFx(fx, m_attacker, target.Position, m_attacker, _ => OnReturned(uid));
        }
        // Needed when the last targets are dead, as only OnReturned checks otherwise. A second
        // Stop does nothing.
        CheckEnd();
    }

    public void CheckEnd()
    {
        if (m_finishCount >= m_targets.Count) Stop();
    }

    protected override void OnLastPulse() => FlyBack();

    protected override void Pulse(SceneObject master)
    {
        BattleNews.Show(m_prop.HitFxId, pos, m_attacker);
        SceneObject picked = m_targets[GlobalManager.combatRandom.GetRangedInt(0, m_targets.Count - 1)];
        // A dead pick uses up the beat.
        if (!picked.IsNullOrDead()) DoDamage(picked);
    }

    private void OnReturned(string uid)
    {
        // Strikes of 30 and 15 with a share of 0.5 give 22.5, which rounds to the even 22. A
        // target that was never struck gives 0, yet its return still counts.
        int heal = (int)MathF.Round(m_percent * m_damageList.GetValueOrDefault(uid));
        if (heal > 0 && !m_attacker.IsNullOrDead()) GiveBack(m_attacker, heal);
        m_finishCount++;
        CheckEnd();
    }

    private void GiveBack(SceneObject sender, int heal)
    {
        sender.GetCombatController()!.HealHP(heal);
        BattleNews.Healed(sender, m_attackerUID, heal, "flow_strike_and_return_heal_hp");
    }
}
