namespace Dravo.Rules;

/// <summary>Groups of the Hall of Friends. Their members gain together, by the one who has come least far; "hall" says what the others allow.</summary>
public sealed class Halls : IHeroSystem
{
    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        if (hero.As<HeroRecord>().Hall is not { Count: > 0 } hall) return;
        int level = Math.Min(QualitySteps.LevelOf(QualityStep.Of(hero), tables), hall.GetInt("others")) - hall.GetInt("start");
        if (level >= 0) sums.AddEffect(hall.GetString("effect_id"), level, tables);
    }

    /// <summary>What a hero's group allows him; empty while somebody is missing.</summary>
    public static JsonTree Of(HeroRecord hero, IReadOnlyList<JsonTree> joined, GameTables tables)
    {
        string id = hero.Id;
        if (tables.Rows<HeroCollectionRow>().FirstOrDefault(row => row.Heros.Contains(id)) is not { } group) return new JsonTree();
        int others = QualitySteps.HighestLevel;
        foreach (string other in group.Heros.Where(other => other != id))
        {
            if (joined.FirstOrDefault(one => one.GetString("id") == other) is not { } member) return new JsonTree();
            others = Math.Min(others, QualitySteps.LevelOf(QualityStep.Of(member), tables));
        }
        return JsonTree.Create("effect_id", group.EffectId, "start", group.StartQLevel, "others", others);
    }
}
