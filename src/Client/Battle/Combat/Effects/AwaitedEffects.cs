namespace Dravo.Client;

/// <summary>
/// Types whose class is still to be written: until then they show themselves and change nothing. Whoever adds a class with an
/// <see cref="EffectTypeAttribute"/> takes its line off here.
/// </summary>
[EffectType("BloodSacrifice")]
[EffectType("CanNotBeHeal")]
[EffectType("CastFxToSender")]
[EffectType("CombatEventTrigger")]
[EffectType("Composite")]
[EffectType("Condition")]
[EffectType("Curse")]
[EffectType("DamageGenerator")]
[EffectType("Death")]
[EffectType("Heal")]
[EffectType("Kill_Percent")]
[EffectType("Spread")]
[EffectType("StrikeAndReturn")]
[EffectType("SweepingStrike")]
[EffectType("TakeSoul")]
[EffectType("TimerTrigger")]
internal sealed class AwaitedEffect(JsonTree prop) : XObjectEffect(prop);
