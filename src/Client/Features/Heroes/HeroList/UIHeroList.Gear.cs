/*
 * Fills the equipment and gem places of the hero in m_hero. Equipment slots are numbered by the
 * order of the children, gem slots by the children's names, so the layout of the scene decides
 * what each place shows.
 */
namespace Dravo.Client;

/// <summary>What the chosen hero wears: equipment around him, gems below.</summary>
public sealed partial class UIHeroList
{
    private void UpdataHeroEquip()
    {
        if (m_hero?.As<HeroRecord>() is not { } hero) return;
        int slot = 0;
        // The number rises before use, so the first child is slot 1; the red points below count
        // alike.
        foreach (SceneObject place in xSubObject("equip")!.Children) place.GetComponent<XEquipViewBox>()!.SetHeroAndSlot(hero, ++slot);
        UpdateHeroEquipRedPointState();
    }

    private void UpdateHeroEquipRedPointState()
    {
        if (m_hero?.As<HeroRecord>().Uid is not { } uid) return;
        int slot = 0;
        foreach (SceneObject place in xSubObject("equip")!.Children)
            place.GetComponent<XEquipViewBox>()!.SetGuidePoint(m_guideCtrl.IsHeroEquipSlotNeedHandle(uid, ++slot));
    }

    /// <summary>
    /// Needs a chosen hero; UpdateHeroView checks for one before calling.
    /// </summary>
    private void __update_hero_gems()
    {
        foreach ((string row, string group) in (ReadOnlySpan<(string, string)>)[("atk_gems", Gems.Attack), ("def_gems", Gems.Defence)])
            foreach (SceneObject place in xSubObject(row)!.Children)
                GemSlots.Show(place.GetComponent<XViewBox>()!, m_hero!, group, int.Parse(place.Name, CultureInfo.InvariantCulture));
    }
}
