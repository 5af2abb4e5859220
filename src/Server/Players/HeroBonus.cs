namespace Dravo.Server.Players;

/// <summary>What a player's features add to a hero. All fixed amounts come first, then all shares together, once.</summary>
internal sealed class HeroBonus
{
    private readonly Dictionary<string, float> _fixed = [];
    private readonly Dictionary<string, float> _shares = [];

    /// <summary>The unit of effects whose value is a share of what the hero has.</summary>
    private const int Share = 2;

    /// <summary>A row of table "effect" at a level of what gives it.</summary>
    public void Add(JsonTree effect, int level)
    {
        Dictionary<string, float> kind = effect.GetInt("unit") == Share ? _shares : _fixed;
        var property = effect.GetString("numeric_type");
        kind[property] = kind.GetValueOrDefault(property) + GrownValue.At(effect, level);
    }

    public void Add(string property, float amount) => _fixed[property] = _fixed.GetValueOrDefault(property) + amount;

    /// <param name="share">0.05 for five percent more.</param>
    public void AddShare(string property, float share) => _shares[property] = _shares.GetValueOrDefault(property) + share;

    public void Apply(JsonTree properties)
    {
        foreach (var (property, amount) in _fixed) properties.AddFloat(property, amount, keepPositiveInt: true);
        foreach (var (property, share) in _shares)
            if (properties.GetFloat(property) is > 0 and var value) properties.AddFloat(property, value * share, keepPositiveInt: true);
    }
}
