namespace Dravo.Server.Neighbours;

/// <summary>
/// What a feature gives the neighbours: what one of his level wears, owns or has reached. A class in the feature's own
/// folder; every one that derives from this is found by itself. The same neighbour must always get the same, so draw with
/// <see cref="Neighbour.Luck"/> and never with the world's dice. Several threads may ask at once.
/// </summary>
internal abstract class NeighbourTrait
{
    public GameTables Tables { get; init; } = null!;

    /// <summary>Adds to a hero before his numbers are reckoned; <paramref name="place"/> is how far this hero was raised.</summary>
    public virtual void Equip(Neighbour neighbour, HeroRecord hero, RoadPlace place)
    {
    }

    /// <summary>Adds to the finished record.</summary>
    public virtual void Complete(Neighbour neighbour, JsonTree record)
    {
    }

    /// <summary>What he has reached on the boards of the feature: the name of a ranking and his score.</summary>
    public virtual IEnumerable<(string Board, int Score)> Scores(Neighbour neighbour) => [];
}
