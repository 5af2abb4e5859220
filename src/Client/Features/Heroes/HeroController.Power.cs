namespace Dravo.Client;

/// <summary>Combat power of heroes, teams and monsters.</summary>
public sealed partial class HeroController
{
    /// <summary>What the server says of a hero, else what his properties and skills are worth.</summary>
    public static int GetCombatPower(JsonTree hero) => CombatPower.Of(hero, ConfigManager.tables);

    public static JsonTree? GetHeroTotalCp(HeroRecord hero) => CombatPower.PropertiesOf(hero);

    public static int GetTeamCombatPower(List<JsonTree> hero_list) => hero_list.Sum(GetCombatPower);

    public static int GetTeamCombatPower(JsonTree team) => team.Values.OfType<JsonTree>().Sum(GetCombatPower);

    public int GetAllHeroCombatPower() => GetOwnHeros(static _ => true).Sum(GetCombatPower);

    /// <summary>The strongest hero; none while no power is known.</summary>
    public JsonTree? FindMaxCpHero()
    {
        (JsonTree? best, int most) = (null, 0);
        foreach (HeroRecord hero in this)
        {
            if (hero.TCp <= most) continue;
            (best, most) = (hero, hero.TCp);
        }
        return best is null ? null : GetHeroByUID(best.GetString("uid"));
    }

    public static int GetMonsterCombatPower(string id, int level, JsonTree? factor) => CombatPower.OfMonster(id, level, factor, ConfigManager.tables);

    public static int GetMonsterCombatPower(HeroRecord hero) =>
        GetMonsterCombatPower(hero.Id, hero.Level, hero.MonsterFactor);

    public static int GetMonstersCombatPower(List<JsonTree> hero_list) => hero_list.Sum(static hero => GetMonsterCombatPower(hero));

    /// <summary>What a hero's lasting skills add to his properties: amounts, then shares.</summary>
    public static List<JsonTree> GetSkillCpList(HeroRecord hero)
    {
        (JsonTree amounts, JsonTree shares) = CombatPower.SkillBonuses(hero, ConfigManager.tables);
        return [amounts, shares];
    }
}
