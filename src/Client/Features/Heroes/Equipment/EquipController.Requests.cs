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
}
