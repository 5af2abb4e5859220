/*
 * Runs through the effect table in a test battle: for each effect a B hero is created, given the
 * effect and freed of it again. The steps are nested routines, so each waits for the one before.
 */
namespace Dravo.Client;

/// <summary>Puts every effect of the tables on a fighter and takes it off again. What fails is in the log.</summary>
[ActorComponent(37)]
public sealed class EffectTestController : TestControllerBase
{
    private const int SkillLevel = 60;

    public override IEnumerator Test()
    {
        yield return StartRoutine(EnterBatteleState());
        yield return StartRoutine(TestAddAllSpecialEffects());
    }

    private IEnumerator TestAddAllSpecialEffects()
    {
        foreach ((string id, object? row) in ConfigManager.GetConfig("effect") ?? JsonTree.Empty)
        {
            // Rows without an effect type, and those whose type contains "Numeric", are passed
            // over.
            if (row is not JsonTree effect || effect.GetString("effect_type") is "" or null || effect.GetString("effect_type").Contains("Numeric")) continue;
            yield return StartRoutine(CreateBHero());
            // Ends the whole run, not just this effect, when there is no living hero to test on.
            if (m_bHero.IsNullOrDead()) yield break;
            Log.Info("add effect " + id);
            CombatController combat = m_bHero.GetCombatController()!;
            if (effect.GetString("skill_id") is { Length: > 0 } skill) combat.CheckAddSkill(skill, SkillLevel);
            EffectController effects = m_bHero.GetEffectController()!;
            string uid = effects.AddEffect(m_bHero, combat.GetSkillObjectByIndex(0)?.skillProp, id);
            effects.__UpdateStateImmediately();
            // The update above may already have ended the effect, so it is looked up before it is
            // removed.
            if (effects.GetEffect(uid) is not null) effects.RemoveEffect(uid);
            effects.__UpdateStateImmediately();
        }
    }
}
