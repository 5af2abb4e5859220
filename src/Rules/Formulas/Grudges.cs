namespace Dravo.Rules;

/// <summary>Some foes are far stronger while one certain hero stands against them.</summary>
public static class Grudges
{
    public static IEnumerable<string> HeroesOf(ObjectRow foe, GameTables tables) => (foe.Skill?.Keys ?? []).Select(id => tables.Row<SkillRow>(id))
        .SelectMany(static skill => (skill?.TargetEffect?.Values ?? []).OfType<JsonTree>())
        .Select(effect => tables.Row<EffectRow>(effect.GetString("id"))?.ConditionHeroId.FirstOrDefault()).OfType<string>();
}
