namespace Dravo.Client;

/// <summary>
/// Puts its bearer into the behaviour state of the effect's name. The state reads its numbers from the effect's parameters
/// and decides itself when it ends. A fighter without such a state loses the effect at once.
/// </summary>
[EffectType("LeanBack")]
[EffectType("LeanBackAndDizzy")]
[EffectType("HitBack")]
[EffectType("Dizzy")]
[EffectType("Bounce")]
[EffectType("Frozen")]
[EffectType("Charge")]
[EffectType("Banish")]
[EffectType("HitFly")]
[EffectType("Fuse")]
[EffectType("CircleMove")]
[EffectType("GoAndBackMove")]
[EffectType("JumpAndAttack")]
[EffectType("BlinkGoBack")]
[EffectType("AbsorbStrike")]
[EffectType("FlashAttack")]
[EffectType("MoonRite")]
public sealed class BehavoirEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public string behavior_name => effectType;

    public override bool Start()
    {
        base.Start();
        if (m_master?.GetBehaviorController() is not { } behavior || !behavior.fsm.HaveState(behavior_name))
        {
            Stop();
            return false;
        }
        m_prop.Tree.SetFloat("keep_time", keep_time);
        behavior.GotoState(behavior_name, m_prop);
        return true;
    }

    /// <summary>The state shows itself.</summary>
    public override void AddFx() { }
}
