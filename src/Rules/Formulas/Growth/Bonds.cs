namespace Dravo.Rules;

/// <summary>Two heroes who know each other make each other stronger once both have joined, by the level of the weaker one.</summary>
public sealed class Bonds : IHeroSystem
{
    /// <summary>Below this quality a bond stays at its first level.</summary>
    private const int GrowingQuality = 5;

    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        if (hero.As<HeroRecord>().Fetter is not { Count: > 0 }) return;
        int own = LevelOf(QualityStep.Of(hero));
        foreach (JsonTree bond in hero.As<HeroRecord>().FetterList)
            sums.AddEffect(bond.GetString("effect_id"), Math.Min(own, bond.GetInt("friend_level", 1)), tables);
    }

    public static int LevelOf(QualityStep step) => step.Quality < GrowingQuality ? 1 : 5 * step.Quality + step.SubQuality - 23;

    /// <summary>The steps of quality that make a bond stronger, with its level there. Its effect ends before the qualities do.</summary>
    public static IEnumerable<(QualityStep Step, int Level)> Rises(string effect, GameTables tables) => tables.Rows<QualityLevelRow>()
        .Select(row => (Step: QualityStep.Of(row), Level: LevelOf(QualityStep.Of(row))))
        .Where(rise => rise.Level > 1 && rise.Level <= tables.Need<EffectRow>(effect).MaxLevel)
        .DistinctBy(rise => rise.Level);

    /// <summary>By friend, the bonds between a hero and all others who have joined.</summary>
    public static JsonTree Of(HeroRecord hero, IReadOnlyList<JsonTree> joined, GameTables tables)
    {
        string id = hero.Id;
        JsonTree bonds = new JsonTree();
        foreach (FetterRow row in tables.Rows<FetterRow>())
        {
            string friendId = row.HeroId == id ? row.TriggerHeroId : row.TriggerHeroId == id ? row.HeroId : "";
            if (friendId.Length == 0 || joined.FirstOrDefault(other => other.GetString("id") == friendId) is not { } friend) continue;
            int level = LevelOf(QualityStep.Of(friend));
            bonds[friendId] = JsonTree.Create("id", friendId, "level", Math.Min(level, LevelOf(QualityStep.Of(hero))), "friend_level", level, "effect_id", row.EffectId);
        }
        return bonds;
    }
}
