namespace Dravo.Rules;

/// <summary>What a hero has learned in his player's castle.</summary>
public sealed class TownLessons : IHeroSystem
{
    /// <summary>The part of a hero's record that keeps it: amounts and shares of his properties.</summary>
    public const string Member = "lessons";

    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        sums.Add(hero.GetSubJsonTree($"{Member}.n_cp"));
        sums.AddShares(hero.GetSubJsonTree($"{Member}.n_cp_p"));
    }
}
