namespace Dravo.Client;

/// <summary>Points at slots for which the bag holds something better.</summary>
public sealed partial class EquipController
{
    /// <summary>The bag is read once for all heroes, and the kinds of a slot once for each class.</summary>
    public void CheckIsEquipNeedHandle()
    {
        if (m_guideCtrl is null || m_itemCtrl is null) return;
        ILookup<string, JsonTree> bag = m_itemCtrl.GetItems(ITEM_TYPE.EQUIP).ToLookup(static item => item.As<ItemRecord>().Category);
        Dictionary<(string Talent, int Slot), List<Offer>> offers = [];
        foreach (HeroRecord hero in Heroes)
        {
            (string uid, string talent, int level) = (hero.Uid, hero.Talent.ToString(), hero.Level);
            ItemRecord worn = hero.Equip ?? JsonTree.Empty;
            for (int slot = 1; slot <= Equipment.Slots; slot++)
            {
                if (!offers.TryGetValue((talent, slot), out List<Offer>? fitting)) offers[(talent, slot)] = fitting = OffersFor(hero, slot, bag);
                ItemRecord piece = worn.Tree.GetSubJsonTree(s_slots[slot]) ?? JsonTree.Empty;
                (int, int) rank = fitting.Count == 0 || piece.Tree.Count == 0 ? default : (Tables.Row<ItemRow>(piece.Id)?.Quality ?? 0, piece.EnhanceLevel);
                bool isBetter = false;
                foreach (Offer offer in fitting)
                {
                    if (offer.Rank.CompareTo(rank) <= 0) break;
                    if (isBetter = offer.Level <= level) break;
                }
                m_guideCtrl.SetRedPromptState($"actor.hero.{uid}.equips.{slot}", isBetter);
            }
        }
    }

    private static readonly string[] s_slots = [.. Enumerable.Range(0, Equipment.Slots + 1).Select(static slot => slot.ToString(CultureInfo.InvariantCulture))];

    /// <summary>What counts of a piece in the bag when it is compared.</summary>
    private readonly record struct Offer((int Quality, int Enchanted) Rank, int Level);

    /// <summary>The best first.</summary>
    private static List<Offer> OffersFor(HeroRecord hero, int slot, ILookup<string, JsonTree> bag) => [.. GetEquipType(hero, slot).SelectMany(category => bag[category])
        .Select(static item => new Offer((item.As<ItemRecord>().Quality, item.As<ItemRecord>().EnhanceLevel), item.As<ItemRecord>().LimitLevel)).OrderByDescending(static offer => offer.Rank)];
}
