namespace Dravo.Rules;

/// <summary>What level, quality and stars make of a hero, without anything he wears or learned elsewhere.</summary>
public static class HeroNumbers
{
    /// <summary>The stars he was awakened to, else those he came with.</summary>
    public static int StarOf(HeroRecord hero, GameTables tables)
    {
        int awakened = hero.AwakeStar;
        return awakened > 0 ? awakened : tables.Row<ObjectRow>(hero.Id)?.Star ?? 0;
    }

    /// <summary>How much faster a hero of so many stars grows; 1 when the table ends.</summary>
    public static float StarFactor(int star, GameTables tables) => tables.Row<HeroAwakeGrowRow>(star)?.Grow ?? 1;

    /// <summary>Growth a level at a quality: the hero's own, raised by the shares of every step up to there.</summary>
    public static JsonTree QualityGrowth(string hero, QualityStep reached, GameTables tables) => QualityGrowth(hero, QualityFactors(reached, tables), tables);

    /// <summary>What all steps up to there multiply growth by. It is the same for all heroes.</summary>
    public static JsonTree QualityFactors(QualityStep reached, GameTables tables)
    {
        JsonTree factors = new JsonTree();
        foreach ((QualityStep step, JsonTree row) in QualitySteps.Memories(tables))
        {
            if (step.CompareTo(reached) <= 0) factors.AddNumberic(row.GetSubJsonTree("n_cp_grow"), keepPositiveInt: true);
        }
        factors.EachAddNumber(1);
        return factors;
    }

    /// <summary>Growth by the factors of a quality, for whoever reckons many heroes and keeps them.</summary>
    public static JsonTree QualityGrowth(string hero, JsonTree factors, GameTables tables)
    {
        JsonTree growth = new JsonTree();
        growth.Merge(tables.Need<ObjectRow>(hero).NCpGrow ?? JsonTree.Empty);
        growth.mulNumberic(factors);
        return growth;
    }

    /// <summary>The same properties, each as a float.</summary>
    public static JsonTree Normalize(JsonTree growth)
    {
        JsonTree all = new JsonTree();
        foreach (string name in growth.Keys) all.SetFloat(name, growth.GetFloat(name));
        return all;
    }

    /// <summary>All properties of a hero record: the row's own, and the growth of his levels at his quality and stars.</summary>
    public static JsonTree Properties(HeroRecord hero, GameTables tables) => Properties(hero, QualityStep.Of(hero), tables);

    /// <summary>The same as if the hero had reached another step.</summary>
    public static JsonTree Properties(HeroRecord hero, QualityStep step, GameTables tables) =>
        Properties(hero, QualityGrowth(hero.Id, step, tables), tables);

    /// <summary>The same with the growth of his quality, for whoever reckons many heroes and keeps it.</summary>
    public static JsonTree Properties(HeroRecord hero, JsonTree qualityGrowth, GameTables tables)
    {
        JsonTree own = tables.Need<ObjectRow>(hero.Id).NCp ?? JsonTree.Empty;
        // All records of a hero share the names of his properties.
        JsonTree properties = own.CreateAlike();
        properties.AddNumberic(own, keepPositiveInt: true);
        int level = hero.Level;
        float star = StarFactor(StarOf(hero, tables), tables);
        foreach (string name in qualityGrowth.GetKeysArray())
            properties.AddFloat(name, qualityGrowth.GetFloat(name) * level * star, keepPositiveInt: true);
        return properties;
    }
}
