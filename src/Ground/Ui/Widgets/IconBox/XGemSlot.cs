namespace Dravo.Client;

/// <summary>The gems set in a piece of equipment, as a row on its icon box. Slots count from the end of the list.</summary>
public sealed class XGemSlot : XUIBehaviour
{
    private int m_slot_max;

    public void SetSlotCount(int count)
    {
        m_slot_max = count;
        // Every new look at a hero empties and fills his boxes: the gems stay where they are.
        Object.SetActive(count > 0);
        if (count > 0) Object.GetComponent<XList>()!.Resize(count);
    }

    /// <param name="gem_id">An item; an empty id leaves the slot open.</param>
    public void SetGem(int slot, string gem_id)
    {
        if (slot < 1 || slot > m_slot_max) return;
        Object.GetComponent<XList>()![m_slot_max - slot].GetWidget<SpriteWidget>("gem")!
            .SetSpriteName(ConfigManager.tables.Row<ItemRow>(gem_id)?.Icon);
    }
}
