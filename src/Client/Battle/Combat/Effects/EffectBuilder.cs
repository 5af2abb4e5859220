namespace Dravo.Client;

/// <summary>Makes effects from the "effect" table and puts them on fighters.</summary>
public static class EffectBuilder
{
    public static XEffect? CreateEffect(JsonTree ps) => null;

    public static XEffect? CreateSkillNumberEffect(JsonTree ps) => null;

    public static JsonTree FillEffectCreateContext(SceneObject sender, SceneObject target, string effect_id, JsonTree skill_prop) => new();

    public static string AddXObjectEffect(SceneObject? sender, SceneObject target, in AttackContext cxt, string effect_id) => "";

    public static string AddXObjectEffect(
        SceneObject? sender, SceneObject target, string effect_id, JsonTree? skill_prop, string camp, string attacker_id, string attacker_uid,
        JsonTree? attacker_cp, int attacker_level, JsonTree? last_effect_ctx) => "";
}
