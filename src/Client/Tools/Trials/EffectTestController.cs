/*
 * Runs its scenarios one after another in a test battle, on the two fighters that the base class
 * creates and keeps. Offer hands an effect to fighter B, and Add also forces the update that lets
 * it take hold, so a scenario can go on in the same frame. Instead of waiting for effects to run
 * out, most scenarios push their time forward by hand. Fighters survive from one scenario to the
 * next, together with whatever was changed on them.
 */
namespace Dravo.Client;

/// <summary>Puts effects on a fighter and takes them off again. What fails is in the log.</summary>
[ActorComponent(37)]
public sealed class EffectTestController : TestControllerBase
{
    private const int SkillLevel = 60;
    private const string TestFx = "10634";

    /// <summary>
    /// Looked up on each use, because B may be replaced by a new fighter between two scenarios or
    /// effects; B must exist by then.
    /// </summary>
    private EffectController Effects => m_bHero!.GetEffectController()!;

    /// <summary>
    /// Null when B has no skill in its first place.
    /// </summary>
    private JsonTree? SkillOfB => m_bHero!.GetCombatController()!.GetSkillObjectByIndex(0)?.skillProp;

    public override IEnumerator Test()
    {
        yield return StartRoutine(EnterBatteleState());
        yield return StartRoutine(CreateAHero());
        foreach (Func<IEnumerator> scenario in (Func<IEnumerator>[])[TestAddEffect, TestCurse, TestCannotBeHealed, TestCompositeEffects, TestAddAllSpecialEffects])
            yield return StartRoutine(scenario());
    }

    /// <summary>Levels at which an effect just misses, and just hits.</summary>
    public IEnumerator TestAddEffect()
    {
        yield return StartRoutine(CreateHeroes());
        Effects.RemoveAllEffect();
        int level = ConfigManager.tables.Formula.EffectHitRateFactor;
        PropController prop = m_bHero!.GetPropController()!;
        prop.SetInt("level", level - 1, true);
        prop.SetString("type", "monster", true);
        prop.SetInt("level", level, true);
        Effects.RemoveAllEffect();
        m_aHero!.GetEffectController()!.RemoveAllEffect();
    }

    public IEnumerator TestCurse()
    {
        yield return StartRoutine(CreateHeroes());
        Effects.RemoveAllEffect();
        if (Add("Curse", 10, "count", 5) is not { } curse) yield break;
        // Four steps of 2.1 seconds make 8.4, so the curse is updated repeatedly while still
        // within its 10 seconds.
        for (int i = 0; i < 4; i++)
        {
            curse.AddSeconds(2.1f);
            curse.SmartUpdate();
        }
        curse.SmartUpdate();
    }

    /// <summary>Heals once while nothing heals, and once when that is over.</summary>
    public IEnumerator TestCannotBeHealed()
    {
        yield return StartRoutine(CreateHeroes());
        XEffect? ban = Add("CanNotBeHeal", 10);
        PropController prop = m_bHero!.GetPropController()!;
        // Halved so that there is something to heal; at full health the two heals could not be
        // told apart.
        prop.SetInt("hp", prop.GetInt("hp") / 2, true);
        HealB();
        // Just past the ban's 10 seconds; the forced update then lets it end before the second
        // heal.
        ban?.AddSeconds(10.1f);
        Effects.__UpdateStateImmediately();
        HealB();
    }

    public IEnumerator TestCompositeEffects()
    {
        yield return StartRoutine(CreateHeroes());
        Effects.RemoveAllEffect();
        // These three are only offered, without a forced update, so that they meet in the
        // fighter's ordinary updates during the two seconds that follow.
        Offer("Dizzy", 10, "fx_id", TestFx);
        Offer("Frozen", 5, "fx_id", TestFx);
        Offer("HitBack", 10, "distance", 5f);
        yield return new WaitSeconds(2);
        // The battle goes on during the wait, so B may have fallen.
        if (m_bHero.IsNullOrDead()) yield break;
        Add("Frozen", 5, "fx_id", TestFx);
        // Moves only the Frozen part past its 5 seconds, then has the behavior decide again with
        // the other parts still in place. Nothing is moved if the current state is not a composite
        // one.
        BehaviorController behavior = m_bHero.GetBehaviorController()!;
        (behavior.currentState as XCompositeState)?.GetSubState("Frozen")?.AddSeconds(5.1f);
        behavior.Think();
    }

    public IEnumerator TestAddAllSpecialEffects()
    {
        foreach (EffectRow effect in ConfigManager.tables.Rows<EffectRow>())
        {
            if (effect.EffectType is "" or null || effect.EffectType.Contains("Numeric")) continue;
            // Makes a new B only if the last effect has killed it; otherwise the same fighter goes
            // on.
            yield return StartRoutine(CreateBHero());
            if (m_bHero.IsNullOrDead()) yield break;
            Log.Info("add effect " + effect.Id);
            if (effect.SkillId is { Length: > 0 } skill) m_bHero.GetCombatController()!.CheckAddSkill(skill, SkillLevel);
            string uid = Effects.AddEffect(m_bHero, effect.EffectType == "Summon" ? SkillThatSummons(effect.Id) : SkillOfB, effect.Id);
            Effects.__UpdateStateImmediately();
            // An effect may not have taken hold or may already be over, so it is looked up before
            // it is removed. The update after that clears it away before the next row is tried.
            if (Effects.GetEffect(uid) is not null) Effects.RemoveEffect(uid);
            Effects.__UpdateStateImmediately();
        }
    }

    /// <summary>Only the skill that brings such an effect knows whom it calls.</summary>
    private JsonTree? SkillThatSummons(string effect)
    {
        // Takes the first skill whose SelfEffect holds an entry with this effect's id. If there is
        // none, B's own first skill has to do.
        SkillRow? row = ConfigManager.tables.Rows<SkillRow>().FirstOrDefault(row => (row.SelfEffect ?? JsonTree.Empty).Values.OfType<JsonTree>().Any(one => one.GetString("id") == effect));
        return row is null ? SkillOfB : m_bHero!.GetCombatController()!.CheckAddSkill(row.Id, SkillLevel)?.skillProp;
    }

    /// <summary>
    /// Keeps fighters that are still alive, so this is cheap to call at the start of each scenario.
    /// </summary>
    private IEnumerator CreateHeroes()
    {
        yield return StartRoutine(CreateAHero());
        yield return StartRoutine(CreateBHero());
    }

    /// <summary>
    /// The further arguments are pairs of key and value. Type and time are set after them and win
    /// over pairs of the same name.
    /// </summary>
    private string Offer(string type, float time, params ReadOnlySpan<object?> more)
    {
        JsonTree ps = JsonTree.Create(more);
        ps.SetString("effect_type", type);
        ps.SetFloat("keep_time", time);
        return Effects.AddEffect(m_bHero!, SkillOfB, ps);
    }

    /// <summary>Offers an effect and lets it take hold at once.</summary>
    private XEffect? Add(string type, float time, params ReadOnlySpan<object?> more)
    {
        // The uid alone does not show success; the lookup after the update gives null if the
        // effect did not take hold.
        string uid = Offer(type, time, more);
        Effects.__UpdateStateImmediately();
        return Effects.GetEffect(uid);
    }

    private void HealB() => DoHeal(m_aHero!, m_bHero!, 1, SkillOfB);
}
