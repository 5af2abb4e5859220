/*
 * Lists what can be fed to the worn piece and keeps the choice, made by hand or automatically.
 * Picks and returns go through Change, which updates m_enchantItems and m_energy, moves the bar,
 * redraws the row and calls UpdatePreview. That last call renews m_curEnchantLevel and
 * m_needMoney, on which the next pick and the automatic choice depend. Rows and m_hasEquips share
 * one order, so index i means the same material in both.
 */
namespace Dravo.Client;

/// <summary>What the player picks as food.</summary>
public sealed partial class UIEquipEnchant
{
    private void UpdateEnchantItems()
    {
        ItemController items = Actor.GetItemController()!;
        // Energy items come first, without those that aren't found, then equipment from the least
        // energy up. The automatic choice walks this order.
        m_hasEquips = [.. Enchanting.EnergyItems.Select(items.GetItemByID).OfType<JsonTree>(),
            .. items.GetItems(ITEM_TYPE.EQUIP).OrderBy(EquipController.GetEnhantEnergy)];
        xWidget<XList>("EnchantItems")!.Fill(m_hasEquips, (element, material) =>
        {
            XViewBox box = element.GetWidget<XViewBox>("vb")!;
            box.showTip = false;
            box.SetItem(material);
            box.SetListener(material, _ => AddEnchantItem(material, element));
            SetEquipBox(element, material);
            element.GetWidget<Button>("ReduceBtn")!.SetListener(() => ReduceEnchantItem(material, element));
        });
    }

    private void SetEquipBox(Widget element, JsonTree material)
    {
        XViewBox box = element.GetWidget<XViewBox>("vb")!;
        (int selected, int count) = (m_enchantItems.GetInt(material.GetString("uid")), material.GetInt("count"));
        box.SetRbText(selected > 0 ? WidgetEx.Share(selected, count) : WidgetEx.Digits(count));
        box.selected?.SetActive(selected > 0);
        element.Object.FindSubObjectRecursive("ReduceBtn")!.SetActive(selected > 0);
    }

    /// <returns>Whether one more was taken.</returns>
    private bool AddEnchantItem(JsonTree material, Widget element)
    {
        string uid = material.GetString("uid");
        // The limit is the count of this one entry, as choices are kept by uid, not by item id.
        if (m_enchantItems.GetInt(uid) >= material.GetInt("count")) return false;
        if (m_curEnchantLevel >= m_maxEnhantLevel)
        {
            UIMgr.instance.ShowMessage("s_error_sequip_enchant_max_level");
            return false;
        }
        Change(material, element, 1);
        return true;
    }

    private void ReduceEnchantItem(JsonTree material, Widget element)
    {
        if (m_enchantItems.GetInt(material.GetString("uid")) > 0) Change(material, element, -1);
    }

    private void Change(JsonTree material, Widget element, int count)
    {
        // Signed: a material worth 10 gives 10 when taken and -10 when returned. The bar wants the
        // amount without its sign.
        int energy = EquipController.GetEnhantEnergy(material) * count;
        m_enchantItems.AddInt(material.GetString("uid"), count);
        m_energy += energy;
        XGrowSlideBar bar = xWidget<XGrowSlideBar>("NextProcessBar")!;
        if (energy > 0) bar.AddValue(energy, true);
        else bar.ReduceValue(-energy, true);
        SetEquipBox(element, material);
        UpdatePreview();
    }

    private void AotuSelectEquips()
    {
        int before = m_energy;
        // The choice is made inside this chain of conditions. If the money ends, what was picked
        // before stays chosen.
        if (m_curEnchantLevel >= m_maxEnhantLevel) UIMgr.instance.ShowMessage("s_error_sequip_enchant_max_level");
        else if (!SelectForNextLevel()) UIMgr.instance.ShowMessage("s_not_enough_money");
        else if (m_energy == before) UIMgr.instance.ShowMessage(m_hasEquips.Count == 0 ? "s_enchant_nothing" : "s_enchant_nothing_spare");
    }

    /// <summary>Takes what comes first and nobody will miss until the next level is reached.</summary>
    /// <returns>False: the money ended before.</returns>
    private bool SelectForNextLevel()
    {
        // Counted from the piece's real level and aimed one above the preview: a +2 piece already
        // previewed at +3 needs the energy from 2 to 4.
        int target = EquipController.GetUpgradeEnergy(m_enchantLevel, m_curEnchantLevel + 1, m_equip_cfg.Quality);
        XList list = xWidget<XList>("EnchantItems")!;
        for (int i = 0; i < m_hasEquips.Count && m_energy < target; i++)
        {
            // For a piece of quality 3, an unenchanted one of quality 2 may pass, but not one of
            // quality 3 or one with a level. What isn't equipment passes at once.
            if (!IsSpare(m_hasEquips[i])) continue;
            while (m_energy < target && m_enchantItems.GetInt(m_hasEquips[i].GetString("uid")) < m_hasEquips[i].GetInt("count"))
            {
                // The loop has checked the count, so a refusal here means that the highest level
                // is reached.
                if (!AddEnchantItem(m_hasEquips[i], list[i])) return true;
                // m_needMoney is the price of the whole choice, renewed by the pick. The one that
                // made it too dear is given back at once.
                if (m_needMoney <= Money) continue;
                ReduceEnchantItem(m_hasEquips[i], list[i]);
                return false;
            }
        }
        return true;
    }

    /// <summary>Something that may be chosen unasked: neither as good as the piece itself, nor better than what a hero wears.</summary>
    private bool IsSpare(ItemRow item) => !ItemController.IsEquip(item)
        || (item.Tree.As<ItemRecord>().EnhanceLevel == 0 && item.Quality < m_equip_cfg.Quality && Actor.GetEquipController()!.GetItemCanOnEquipHeroList(item.Id).Count == 0);
}
