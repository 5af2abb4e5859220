namespace Dravo.Client;

/// <summary>Putting on, taking off, enchanting. The records have changed before the callbacks run.</summary>
public sealed partial class EquipController
{
    public void GearEquip(string hero_uid, string item_uid, int slot, Action? cb) =>
        Server.Ask("/equip/gear", JsonTree.Create("hero_uid", hero_uid, "item_uid", item_uid, "slot_id", slot), () => cb?.Invoke());

    public void RemoveEquip(string hero_uid, int slot, Action? cb) =>
        Server.Ask("/equip/remove", JsonTree.Create("hero_uid", hero_uid, "slot_id", slot), () => cb?.Invoke());

    /// <param name="items">By uid, how many of it are fed to the piece.</param>
    public void EnchantEquip(string hero_uid, int slot, JsonTree items, Action? cb) =>
        Server.Ask("/equip/enhance", JsonTree.Create("hero_uid", hero_uid, "slot_id", slot, "items", items), () => cb?.Invoke());

    /// <summary>What a hero had better put on, by slot; empty when he wears the best already.</summary>
    public SortedDictionary<int, JsonTree> FindBest(HeroRecord hero) => BestEquipment.For(hero, m_itemCtrl?.GetItems(ITEM_TYPE.EQUIP) ?? [], Tables);

    /// <summary>
    /// Puts the best of the bag on several heroes; who comes first chooses first, and what he takes off is there for the next. False when
    /// all wear it already.
    /// </summary>
    /// <param name="geared">Called when the last piece is on.</param>
    public bool GearBest(IEnumerable<JsonTree> heroes, Action? geared = null)
    {
        List<JsonTree> left = m_itemCtrl?.GetItems(ITEM_TYPE.EQUIP) ?? [];
        List<(string Hero, string Item, int Slot)> chosen = [];
        foreach (HeroRecord hero in heroes)
            foreach ((int slot, JsonTree piece) in BestEquipment.For(hero, left, Tables))
            {
                chosen.Add((hero.Uid, piece.As<ItemRecord>().Uid, slot));
                // One of a pile is gone; the next hero may want another of it later.
                left = left.FindAll(other => other != piece);
                if (GetEquip(hero, slot) is var old && old.As<ItemRecord>().Uid.Length > 0) left.Add(old);
            }
        for (int i = 0; i < chosen.Count; i++) GearEquip(chosen[i].Hero, chosen[i].Item, chosen[i].Slot, i == chosen.Count - 1 ? geared : null);
        return chosen.Count > 0;
    }
}
