/*
 * Adds the star and gem parts to a box on first need and passes values on to them; SetGemSlots has
 * to come before SetGem, which otherwise does nothing.
 */
namespace Dravo.Client;

/// <summary>What only equipment shows. Few boxes hold any, so its marks are added when the first piece does.</summary>
public partial class XViewBox
{
    private XGemSlot? m_gem_slots;

    public void SetEnchantStar(int enchant_level)
    {
        SceneObject? stars = Part("equip_star");
        if (stars is null && enchant_level > 0) stars = AddPart("equip_star");
        stars?.GetComponentInChildren<XEnhantLevelStar>(includeInactive: true)?.SetEnchantStar(enchant_level);
    }

    public void SetGemSlots(int count)
    {
        // Clear passes 0, which must not build a row but still has to reach an existing one to
        // hide it.
        if (!m_gem_slots.IsAlive() && count > 0) m_gem_slots = (Part("gem_slots") ?? AddPart("gem_slots"))?.GetComponentInChildren<XGemSlot>();
        if (m_gem_slots.IsAlive()) m_gem_slots.SetSlotCount(count);
    }

    public void SetGem(int slot, string gem_id)
    {
        if (m_gem_slots.IsAlive()) m_gem_slots.SetGem(slot, gem_id);
    }

    private SceneObject? AddPart(string name)
    {
        SceneObject? made = XStyleMgr.AddWidget(Object, name);
        if (made is not null) made.Name = name;
        // Stored under its path, so Part finds it next time without a search.
        m_parts[name] = made;
        return made;
    }
}
