namespace Dravo.Rules;

/// <summary>Properties of a hero, gathered from everything he has: amounts first, then shares of their sum.</summary>
public sealed class HeroSums(JsonTree amounts)
{
    private const int FixedAmount = 1;

    public JsonTree Amounts { get; } = amounts;

    /// <summary>0.1 adds a tenth of the whole amount. All shares of a property add up and count once.</summary>
    public JsonTree Shares { get; } = new();

    public void Add(JsonTree? properties) => Amounts.AddNumberic(properties, keepPositiveInt: true);

    public void AddShares(JsonTree? shares) => Shares.AddNumberic(shares, keepPositiveInt: true);

    /// <summary>What an effect gives at a level: an amount, or a share for those that count in hundredths.</summary>
    public void AddEffect(string effect, int level, GameTables tables)
    {
        if (tables.Row<EffectRow>(effect) is not { } row) return;
        JsonTree gain = JsonTree.Create(row.NumericType, GrownValue.At(row, level));
        if (row.Unit == FixedAmount) Add(gain);
        else AddShares(gain);
    }

    public JsonTree Whole()
    {
        JsonTree whole = Amounts.CopyTrees();
        whole.AddByPercent(Shares, keepPositiveInt: true);
        return whole;
    }
}

/// <summary>
/// A system that makes heroes stronger. Every class that implements this is found by itself. It reads the hero's record alone,
/// so that a changed copy of a record tells what a change would bring.
/// </summary>
public interface IHeroSystem
{
    void AddTo(HeroSums sums, JsonTree hero, GameTables tables);
}

internal static class HeroSystems
{
    // Always in the same order: sums of floats depend on it.
    public static readonly IHeroSystem[] All = [.. typeof(IHeroSystem).Assembly.GetTypes()
        .Where(static type => !type.IsAbstract && typeof(IHeroSystem).IsAssignableFrom(type))
        .OrderBy(static type => type.Name, StringComparer.Ordinal).Select(static type => (IHeroSystem)Activator.CreateInstance(type)!)];
}
