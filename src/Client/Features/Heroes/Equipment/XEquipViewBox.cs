/*
 * Shows one slot of a hero and sends a click to the right screen. SetHeroAndSlot is the way in: it
 * clears the box, draws what is worn, sets the click and adds the plus if nothing is there. These
 * steps share isEmpty, so their order matters.
 */
namespace Dravo.Client;

/// <summary>One equipment slot of a hero: what he wears there, or a plus. A click leads on from either.</summary>
public sealed class XEquipViewBox : XViewBox
{
    private const string Plus = "Button_Plus_3";

    private HeroRecord m_hero = JsonTree.Empty;

    public int m_slot { get; set; }

    public bool isEmpty { get; set; } = true;

    public void SetHeroAndSlot(HeroRecord hero, int slot)
    {
        (m_hero, m_slot) = (hero, slot);
        Clear();
        UpdataOnEquip();
        UpdataListener();
        if (isEmpty) SetCnPlus(true);
    }

    /// <summary>
    /// An id without an item row counts as empty too, since GetEquip returns an empty record for
    /// both. After calling this alone, call UpdataListener as well, or a click may follow the old
    /// state.
    /// </summary>
    public void UpdataOnEquip()
    {
        ItemRecord worn = EquipController.GetEquip(m_hero, m_slot);
        if (worn.Tree.Count > 0)
        {
            showTip = false;
            this.SetItem(worn);
        }
        isEmpty = worn.Tree.Count == 0;
    }

    public void UpdataListener()
    {
        (JsonTree hero, int slot) = (m_hero, m_slot);
        SetListener(null, isEmpty ? _ => UIEquipList.Show(hero, slot) : _ => UIEquipOnInfo.Show(hero.As<HeroRecord>().Uid, slot));
    }

    public void SetCnPlus(bool b)
    {
        if (b) SetCnImg(Plus);
        else Object.Find("Img/cnImg")?.SetActive(false);
    }

    public void SetCnImg(string spriteName)
    {
        if (Object.Find("Img/cnImg") is not { } image) return;
        image.SetActive(true);
        image.GetComponent<SpriteWidget>()!.SetSpriteName(spriteName);
    }

    public override void Clear()
    {
        base.Clear();
        isEmpty = true;
    }
}
