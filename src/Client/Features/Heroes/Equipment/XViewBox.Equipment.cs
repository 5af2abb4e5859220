/*
 * Adds enchantment stars and gem slots to an item box on first need. Later calls find the part
 * again and only set its values, and ClearEquipment sets both back to zero without removing them.
 */
namespace Dravo.Client;

/// <summary>What only equipment shows. Few boxes hold any, so its marks are added when the first piece does.</summary>
public partial class XViewBox
{
    private XGemSlot? m_gem_slots;

    public void SetEnchantStar(int enchant_level)
    {
        SceneObject? stars = Part("equip_star");
        // Level 0 never creates the part, but does reset one that exists.
        if (stars is null && enchant_level > 0) stars = AddPart("equip_star");
        stars?.GetComponentInChildren<XEnhantLevelStar>(includeInactive: true)?.SetEnchantStar(enchant_level);
    }

    private void ShowGems(JsonTree item)
    {
        int count = EquipHelper.GetGemSlotCount(item);
        // Looked up again when the old widget is gone; without gem slots nothing is added.
        if (!m_gem_slots.IsAlive() && count > 0) m_gem_slots = (Part("gem_slots") ?? AddPart("gem_slots"))?.GetComponentInChildren<XGemSlot>();
        if (!m_gem_slots.IsAlive()) return;
        m_gem_slots.SetSlotCount(count);
        // Gems are stored under numbers from 1, such as "gem.1".
        for (int slot = 1; slot <= count; slot++) m_gem_slots.SetGem(slot, item.GetString($"gem.{slot}"));
    }

    partial void ClearEquipment()
    {
        SetEnchantStar(0);
        ClearGems();
    }

    private void ClearGems()
    {
        if (m_gem_slots.IsAlive()) m_gem_slots.SetSlotCount(0);
    }

    /// <summary>
    /// Without an actor or controller the comparison with null is false, and no mark is shown.
    /// </summary>
    private void ShowCanUseHero(JsonTree item) =>
        SetGuidePoint(GlobalManager.main_actor?.GetComponent<EquipController>()?.GetItemCanOnEquipHeroList(item.GetString("id")).Count > 0);

    private SceneObject? AddPart(string name)
    {
        SceneObject? made = XStyleMgr.AddWidget(Object, name);
        if (made is not null) made.Name = name;
        m_parts[name] = made;
        return made;
    }
}
