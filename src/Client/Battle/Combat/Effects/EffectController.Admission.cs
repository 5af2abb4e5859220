namespace Dravo.Client;

/// <summary>Which effects a fighter takes.</summary>
public sealed partial class EffectController
{
    private const int MostOfOneId = 24;
    private const int OneOfType = 1;
    private const int OneOfId = 2;

    /// <summary>Offers an effect; returns its uid, "" when the fighter doesn't take it.</summary>
    public string AddEffect(XEffect? effect)
    {
        if (effect is null || IsImmune(effect.effectID) || IsTooMany(effect)) return "";
        if (!MayHave(effect)) return "";
        if (effect.StartsWhenOffered) Run(effect, static e => e.Start());
        m_addEffects.Add(effect);
        return effect.uid;
    }

    public string AddEffect(SceneObject source, SkillRecord? skillProp, string effect_id) => AddEffect(source, skillProp, JsonTree.Create("effect_id", effect_id));

    public string AddEffect(SceneObject source, SkillRecord? skillProp, EffectRecord effect_prop)
    {
        EffectBuilder.FillBySender(effect_prop, source, Object, skillProp);
        return AddEffect(EffectBuilder.CreateEffect(effect_prop));
    }

    public bool CanTriggerEffect(string effect_id, SceneObject? source, SceneObject? target) => true;

    private bool MayHave(XEffect effect) => effect.IsCanAddOnDeathState() || !Object.IsDead();

    private bool IsImmune(string id)
    {
        BehaviorController? behavior = Object.GetBehaviorController();
        if (behavior is { isBati: true } && EffectBuilder.IsBatiImmunityEffect(id)) BattleNews.Say(Object, "flow_bati");
        else if (behavior is { isWudi: true } && !EffectBuilder.IsBufEffect(id)) BattleNews.Say(Object, "flow_wudi");
        else return false;
        return true;
    }

    /// <summary>Only effects that have taken hold count: several of the same moment all come through.</summary>
    private bool IsTooMany(XEffect effect)
    {
        int same = GetEffectCount(effect.effectID);
        if (same >= MostOfOneId)
        {
            Log.Info("effect count> 24 " + effect.effectID);
            return true;
        }
        return effect.overlayType switch
        {
            OneOfType => GetEffectCountByType(effect.effectType) >= 1,
            OneOfId => same >= 1,
            _ => false,
        };
    }

    /// <summary>The newest first. Those that starting effects offer wait for the next update.</summary>
    private void AdmitWaiting()
    {
        for (int i = m_addEffects.Count - 1; i >= 0; i--)
        {
            // A starting effect may have killed the fighter, which empties the list.
            if (i >= m_addEffects.Count) continue;
            XEffect effect = m_addEffects[i];
            if (m_effects.ContainsKey(effect.uid))
            {
                Log.Error("effect add multi :id" + effect.effectID);
                continue;
            }
            m_addEffects.RemoveAt(i);
            Admit(effect);
        }
    }

    private void Admit(XEffect effect)
    {
        if (!MayHave(effect))
        {
            Drop(effect);
            return;
        }
        m_effects.Add(effect.uid, effect);
        if (effect.state == XEffect.STATE.IDLE) Run(effect, static e => e.Start());
        // In another's freeze its time does not begin yet.
        effect.Pause();
    }

    private void DropWaiting(Func<XEffect, bool> isMeant)
    {
        // Stopping one may offer another: those belong to what comes after and stay.
        XEffect[] dropped = [.. m_addEffects.Where(isMeant)];
        foreach (XEffect effect in dropped) m_addEffects.Remove(effect);
        foreach (XEffect effect in dropped) Drop(effect);
    }

    /// <summary>One that has already taken hold is undone.</summary>
    private static void Drop(XEffect effect)
    {
        if (effect.state != XEffect.STATE.IDLE) Run(effect, static e => e.Stop());
    }
}
