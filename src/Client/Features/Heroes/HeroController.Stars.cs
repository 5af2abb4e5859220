/*
 * Finds a hero's star and turns it into a growth factor from the table of HeroAwakeGrowRow. The
 * growth methods pass that factor to GrowthAt, which scales the hero's quality growth by it. The
 * factor methods look the star up by hero id among the owned heroes, not in the record they are
 * given.
 */
namespace Dravo.Client;

/// <summary>Stars, and how they speed up a hero's growth.</summary>
public sealed partial class HeroController
{
    public static int GetHeroInitStar(string heroID) => ConfigManager.tables.Row<ObjectRow>(heroID)?.Star ?? 0;

    public static int GetHeroStar(HeroRecord hero) => HeroNumbers.StarOf(hero, ConfigManager.tables);

    /// <summary>
    /// A hero who is not owned, or whose awake star is not above zero, falls back to the star in
    /// his table row.
    /// </summary>
    public int GetHeroStar(string heroID) =>
        m_ownHeros.GetValueOrDefault(heroID)?.GetInt("awake.star") is { } star and > 0 ? star : GetHeroInitStar(heroID);

    public float GetHeroStarCpGrowPercent(HeroRecord hero)
    {
        int star = GetHeroStar(hero.Id);
        // Without a row the factor is 1, which leaves growth unscaled.
        if (FactorOf(star) is { } factor) return factor;
        Log.Error($"the table hero_awake_grow has no star {star}");
        return 1;
    }

    public float GetHeroStarCpGrowPercent(string heroID) => GetHeroByID(heroID)?.As<HeroRecord>() is { } hero ? GetHeroStarCpGrowPercent(hero) : 1;

    /// <summary>
    /// Past the last star there is no row, so this quietly gives 1.
    /// </summary>
    public float GetHeroNextStarCpGrowPercent(HeroRecord hero) => FactorOf(GetHeroStar(hero.Id) + 1) ?? 1;

    public float GetHeroPreStarCpGrowPercent(HeroRecord hero) => FactorOf(GetHeroStar(hero.Id) - 1) ?? 1;

    public JsonTree GetHeroCurStarCpGrow(HeroRecord hero) => GrowthAt(hero, GetHeroStarCpGrowPercent(hero));

    public JsonTree GetHeroNextStarCpGrow(HeroRecord hero) => GrowthAt(hero, GetHeroNextStarCpGrowPercent(hero));

    public JsonTree GetHeroPreStarCpGrow(HeroRecord hero) => GrowthAt(hero, GetHeroPreStarCpGrowPercent(hero));

    private static float? FactorOf(int star) => ConfigManager.tables.Row<HeroAwakeGrowRow>(star)?.Grow;

    private static JsonTree GrowthAt(HeroRecord hero, float factor)
    {
        JsonTree growth = MemoryController.GetNormalizedQualityTotalGrow(hero, hero.Quality, hero.SubQuality);
        // Multiplies in place: 12 with a factor of 1.5 becomes 18.
        growth.EachMulNumber(factor);
        return growth;
    }
}
