namespace Dravo.Rules;

/// <summary>Dresses a hero as well as his player's bag allows.</summary>
public static class BestEquipment
{
    /// <summary>Less than this is no gain but a rounding.</summary>
    private const float Hair = 0.01f;

    /// <summary>
    /// The pieces to put on, by slot. Each step takes the change that raises the power most, until none raises it any more;
    /// so the weaker of two rings goes first.
    /// </summary>
    /// <param name="bag">Records of equipment with their rows as prototypes.</param>
    public static SortedDictionary<int, JsonTree> For(HeroRecord hero, IReadOnlyCollection<JsonTree> bag, GameTables tables)
    {
        JsonTree shares = HeroStrength.Of(hero, tables).Shares;
        SortedDictionary<int, JsonTree> chosen = [];
        float[] worn = new float[Equipment.Slots + 1];
        List<(int Slot, JsonTree Piece, float Worth)> offers = [];
        for (int slot = 1; slot <= Equipment.Slots; slot++)
        {
            if (hero.Tree.GetSubJsonTree($"equip.{slot}") is { Count: > 0 } piece) worn[slot] = Worth(piece);
            foreach (JsonTree one in bag)
                if (Equipment.MayWear(hero, slot, one, tables)) offers.Add((slot, one, Worth(one)));
        }
        while (offers.Count > 0)
        {
            (int slot, JsonTree piece, float worth) = offers.MaxBy(offer => offer.Worth - worn[offer.Slot]);
            if (worth - worn[slot] < Hair) break;
            (chosen[slot], worn[slot]) = (piece, worth);
            offers.RemoveAll(offer => ReferenceEquals(offer.Piece, piece));
        }
        return chosen;

        float Worth(ItemRow piece)
        {
            JsonTree properties = Equipment.Properties(piece.Tree, withGems: true, tables);
            properties.AddByPercent(shares);
            return CombatPower.OfProperties(properties, tables);
        }
    }
}
