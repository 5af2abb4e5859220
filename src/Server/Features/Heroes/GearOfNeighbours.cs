/*
 * Dresses neighbours' heroes through one Wardrobe, built from the tables when first needed and
 * then kept for later calls.
 */
using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>Neighbours dress their heroes for their level.</summary>
internal sealed class GearOfNeighbours : NeighbourTrait
{
    private Wardrobe? _wardrobe;

    public override void Equip(Neighbour neighbour, HeroRecord hero, RoadPlace place) =>
        (_wardrobe ??= new Wardrobe(Tables)).Dress(hero, place, neighbour.Luck("gear"));
}
