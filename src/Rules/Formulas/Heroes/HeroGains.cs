namespace Dravo.Rules;

/// <summary>What one road of growth gives a hero now.</summary>
/// <param name="Road">The name of a system, or one of those in <see cref="HeroGains"/>.</param>
/// <param name="Power">Its part of his combat power.</param>
public sealed record HeroGain(string Road, JsonTree Properties, int Power);

/// <summary>
/// Where a hero's strength comes from. A road counts with its own amounts and with its shares of the whole, so all of them together
/// are the hero, and their powers add up to his.
/// </summary>
public static class HeroGains
{
    public const string Levels = "Levels", Memories = "Memories", Stars = "Awakenings", Skills = "Skills";

    public static List<HeroGain> Of(HeroRecord hero, GameTables tables)
    {
        HeroSums whole = HeroStrength.Of(hero, tables);
        List<HeroGain> gains = [];
        (float gathered, int told) = (0, 0);
        foreach ((string road, JsonTree properties) in OfHimself(hero, tables).Concat(HeroSystems.All.Select(system => (system.GetType().Name, OfSystem(system, hero, whole, tables)))))
        {
            // Roundings are passed on to the next road, so that none gets lost.
            gathered += CombatPower.OfProperties(properties, tables);
            int power = (int)MathF.Round(gathered) - told;
            told += power;
            gains.Add(new HeroGain(road, properties, power));
        }
        gains.Add(new HeroGain(Skills, new JsonTree(), HeroStrength.PowerOf(hero, tables) - told));
        return gains;
    }

    public static HeroGain Of(string road, HeroRecord hero, GameTables tables) => Of(hero, tables).Find(gain => gain.Road == road) ?? new HeroGain(road, new JsonTree(), 0);

    private static JsonTree OfSystem(IHeroSystem system, HeroRecord hero, HeroSums whole, GameTables tables)
    {
        HeroSums own = new HeroSums(new JsonTree());
        system.AddTo(own, hero, tables);
        foreach (string name in own.Shares.GetKeysArray()) own.Amounts.AddFloat(name, own.Shares.GetFloat(name) * whole.Amounts.GetFloat(name));
        return own.Amounts;
    }

    /// <summary>What he came with and has grown by levels, then what memories and stars have made of each level.</summary>
    private static IEnumerable<(string, JsonTree)> OfHimself(HeroRecord hero, GameTables tables)
    {
        ObjectRow row = tables.Need<ObjectRow>(hero.Id);
        JsonTree plain = row.NCpGrow ?? JsonTree.Empty;
        JsonTree raised = HeroNumbers.QualityGrowth(row.Id, QualityStep.Of(hero), tables);
        float star = HeroNumbers.StarFactor(HeroNumbers.StarOf(hero, tables), tables);
        (JsonTree levels, JsonTree memories, JsonTree stars) = (new JsonTree(), new JsonTree(), new JsonTree());
        levels.AddNumberic(row.NCp);
        int level = hero.Level;
        foreach (string name in raised.GetKeysArray())
        {
            levels.AddFloat(name, plain.GetFloat(name) * level);
            memories.AddFloat(name, (raised.GetFloat(name) - plain.GetFloat(name)) * level);
            stars.AddFloat(name, raised.GetFloat(name) * (star - 1) * level);
        }
        return [(Levels, levels), (Memories, memories), (Stars, stars)];
    }
}
