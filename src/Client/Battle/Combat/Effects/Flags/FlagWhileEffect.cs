namespace Dravo.Client;

/// <summary>
/// Switches one thing about its bearer on and, at its end, off again. Only super armour counts how many effects give it: of
/// any other two that overlap, the first to end switches it off.
/// </summary>
[EffectType("Wudi")]
[EffectType("Bati")]
[EffectType("NoDmg")]
[EffectType("NoDirectDmg")]
[EffectType("NoMiss")]
[EffectType("NoMove")]
[EffectType("NoAutoRestoreHp")]
public sealed class FlagWhileEffect(EffectRecord prop) : XObjectEffect(prop)
{
    private static readonly Dictionary<string, Action<BehaviorController, bool>> s_setters = new()
    {
        ["Wudi"] = static (fighter, on) => fighter.SetWudi(on),
        ["Bati"] = static (fighter, on) => { if (on) fighter.AddBati(); else fighter.ReduceBati(); },
        ["NoDmg"] = static (fighter, on) => fighter.SetNoDamage(on),
        ["NoDirectDmg"] = static (fighter, on) => fighter.SetNoDirectDmg(on),
        ["NoMiss"] = static (fighter, on) => fighter.SetNoMiss(on),
        ["NoMove"] = static (fighter, on) => fighter.SetNoMove(on),
        ["NoAutoRestoreHp"] = static (fighter, on) => fighter.SetNoAutoRestoreHp(on),
    };

    private bool m_isSet;

    public override bool Start()
    {
        base.Start();
        Set(true);
        return true;
    }

    protected override void OnStop()
    {
        // Before the end effects, which the flag may refuse.
        if (m_isSet) Set(false);
        base.OnStop();
    }

    private void Set(bool on)
    {
        m_isSet = on;
        if (m_master?.GetBehaviorController() is { } fighter) s_setters[effectType](fighter, on);
    }
}
