namespace Dravo.Client;

/// <summary>Stars, and how they speed up a hero's growth.</summary>
public sealed partial class HeroController
{
    public static int GetHeroInitStar(string heroID) => ConfigManager.tables.Row<ObjectRow>(heroID)?.Star ?? 0;

    public static int GetHeroStar(JsonTree hero) => HeroNumbers.StarOf(hero, ConfigManager.tables);

    public int GetHeroStar(string heroID) =>
        m_ownHeros.GetValueOrDefault(heroID)?.GetInt("awake.star") is { } star and > 0 ? star : GetHeroInitStar(heroID);

    public float GetHeroStarCpGrowPercent(JsonTree hero)
    {
        int star = GetHeroStar(hero.GetString("id"));
        if (FactorOf(star) is { } factor) return factor;
        Log.Error($"the table hero_awake_grow has no star {star}");
        return 1;
    }

    public float GetHeroStarCpGrowPercent(string heroID) => GetHeroByID(heroID) is { } hero ? GetHeroStarCpGrowPercent(hero) : 1;

    public float GetHeroNextStarCpGrowPercent(JsonTree hero) => FactorOf(GetHeroStar(hero.GetString("id")) + 1) ?? 1;

    public float GetHeroPreStarCpGrowPercent(JsonTree hero) => FactorOf(GetHeroStar(hero.GetString("id")) - 1) ?? 1;

    public JsonTree GetHeroCurStarCpGrow(JsonTree hero) => GrowthAt(hero, GetHeroStarCpGrowPercent(hero));

    public JsonTree GetHeroNextStarCpGrow(JsonTree hero) => GrowthAt(hero, GetHeroNextStarCpGrowPercent(hero));

    public JsonTree GetHeroPreStarCpGrow(JsonTree hero) => GrowthAt(hero, GetHeroPreStarCpGrowPercent(hero));

    private static float? FactorOf(int star) => ConfigManager.tables.Row<HeroAwakeGrowRow>(star)?.Grow;

    private static JsonTree GrowthAt(JsonTree hero, float factor)
    {
        JsonTree growth = HeroNumbers.QualityGrowth(hero.GetString("id"), QualityStep.Of(hero), ConfigManager.tables);
        growth.EachMulNumber(factor);
        return HeroNumbers.Normalize(growth);
    }
}
