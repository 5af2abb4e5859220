namespace Dravo.Rules;

/// <summary>How strong a hero is by all that his record tells: level, quality, stars, and what each system adds.</summary>
public static class HeroStrength
{
    public static HeroSums Of(HeroRecord hero, GameTables tables) =>
        Of(hero, HeroNumbers.QualityGrowth(hero.Id, QualityStep.Of(hero), tables), tables);

    /// <summary>The same as if the hero had reached another step of quality.</summary>
    public static HeroSums Of(HeroRecord hero, QualityStep step, GameTables tables) => Of(QualitySteps.Raised(hero, step), tables);

    /// <summary>The same with the growth of his quality, for whoever reckons many heroes and keeps it.</summary>
    public static HeroSums Of(HeroRecord hero, JsonTree qualityGrowth, GameTables tables)
    {
        HeroSums sums = new HeroSums(HeroNumbers.Properties(hero, qualityGrowth, tables));
        foreach (IHeroSystem system in HeroSystems.All) system.AddTo(sums, hero, tables);
        return sums;
    }

    /// <summary>The combat power that a record deserves, whatever power is written in it.</summary>
    public static int PowerOf(HeroRecord hero, GameTables tables) => CombatPower.Reckon(Of(hero, tables).Whole(), hero, tables);
}
