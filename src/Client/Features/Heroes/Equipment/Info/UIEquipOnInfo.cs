/*
 * Draws the piece that a hero wears in one slot and leads on to enchanting, changing or removing
 * it. Show passes the hero's uid and the slot to OnShow, which keeps them and calls UpdateUI. That
 * resolves the hero, his worn record and its item row, in this order, and the drawing methods read
 * the three fields, so they may only run once all are set. Coming back to the foreground repeats
 * the whole lookup. Every way out by a button, except the rules, ends with closing the screen.
 */
namespace Dravo.Client;

/// <summary>A worn piece: what it gives, its gems, and what can be done with it.</summary>
[Screen("EquipOnInfoUI")]
public sealed class UIEquipOnInfo : XUI
{
    /// <summary>
    /// Empty until OnShow has run; UpdateUI then does nothing, so an early OnForeground is
    /// harmless.
    /// </summary>
    private string m_heroUID = "";
    /// <summary>
    /// m_equip is the hero's own record of the piece, with gems and enchantment; m_item is the
    /// table row with what all such pieces share, such as quality, category and skill.
    /// </summary>
    private JsonTree m_hero = JsonTree.Empty, m_equip = JsonTree.Empty, m_item = JsonTree.Empty;
    private int m_slot;

    private static EquipController Equips => GlobalManager.main_actor!.GetEquipController()!;

    /// <summary>
    /// The key "solt" is spelt the same way in OnShow; change both or neither, or the slot is not
    /// found.
    /// </summary>
    public static void Show(string hero_uid, int slot) => UIMgr.instance.ShowUI("EquipOnInfoUI", JsonTree.Create("hero_uid", hero_uid, "solt", slot));

    [Sample]
    private static void OpenSample() => Show(GlobalManager.main_actor!.GetHeroController()!.First().GetString("uid"), 2);

    public override void OnStart()
    {
        base.OnStart();
        xButton("ruleBtn").SetListener(static () => UIRule.Show(UIRule.RULE_TYPE.EQUIP));
        xButton("EnchantBtn").SetListener(() => Leave(() => UIEquipEnchant.Show(m_heroUID, m_slot)));
        xButton("ChangeBtn").SetListener(() => Leave(() => UIEquipList.Show(m_hero, m_slot)));
        xButton("RemoveBtn").SetListener(TakeOff);
    }

    /// <summary>The bag holds something better for this place.</summary>
    internal bool IsOutdone => Equips.FindBest(m_hero).ContainsKey(m_slot);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_heroUID, m_slot) = (e.ps.GetString("hero_uid"), e.ps.GetInt("solt"));
        UpdateUI();
    }

    /// <summary>
    /// The piece may have changed while another screen lay on top, so everything is read again by
    /// uid and slot.
    /// </summary>
    public override void OnForeground()
    {
        UpdateUI();
        base.OnForeground();
    }

    private void UpdateUI()
    {
        if (m_heroUID.Length == 0 || GlobalManager.main_actor?.GetHeroController()?.GetHeroByUID(m_heroUID)?.As<HeroRecord>() is not { } hero) return;
        m_hero = hero;
        m_equip = EquipController.GetEquip(hero, m_slot);
        // An empty slot gives an empty record, for which there is no row, and the update ends
        // here. By then m_hero and m_equip are new, while m_item and the widgets keep what they
        // had.
        if (ConfigManager.tables.Row<ItemRow>(m_equip.As<ItemRecord>().Id) is not { } item) return;
        m_item = item;
        UpdataHead();
        UpdataProp();
        __update_gems();
        __update_skill();
        xWidget<XGivesNow>("gives_now")!.Show(nameof(Dravo.Rules.Equipment), hero);
        xButton("EnchantBtn")!.IsInteractable = m_item.As<ItemRecord>().Quality >= Enchanting.LeastQuality;
    }

    private void UpdataHead()
    {
        int quality = m_item.As<ItemRecord>().Quality;
        xLabel("EquipName")!.SetItemName(m_item);
        xLabel("qualitity")!.SetQualityTextKey($"s_item_quality_{quality}", quality);
        XViewBox box = xWidget<XViewBox>("itembox")!;
        box.showTip = false;
        box.SetItem(m_equip);
        xLabel("type")!.SetTextKey(ConfigManager.tables.Row<EquipCategoryRow>(m_item.As<ItemRecord>().Category)?.Name);
        // One icon for each class whose entry in the category's table is 1.
        xWidget<XList>("talent_gg")!.Fill(EquipController.GetEquipNeedTalent(m_item),
            static (row, talent) => row.Object.GetComponentInChildren<SpriteWidget>()!.SetSpriteName(HeroController.GetClassIconName(talent)));
    }

    private void UpdataProp()
    {
        JsonTree properties = EquipController.GetEquipNcp(m_equip, true);
        xWidget<XList>("BaseProperty")!.Fill(properties.GetKeysArray(), (row, name) =>
        {
            row.GetWidget<Label>("name")!.SetTextKey(name);
            row.GetWidget<Label>("value")!.Text = PropertyFormatMgr.FormatPropValue(name, properties.GetFloat(name));
        });
    }

    /// <summary>
    /// Only armour has gem slots here; for other categories the count is 0 and the panel is hidden.
    /// The panel is switched before the early return, so that one shown for an earlier piece
    /// doesn't stay.
    /// </summary>
    private void __update_gems()
    {
        int count = m_item.As<ItemRecord>().Category == Equipment.Armour ? EquipHelper.GetGemSlotCount(m_equip) : 0;
        SceneObject gems = xSubObject("gems")!;
        gems.SetActive(count > 0);
        if (count == 0) return;
        string group = m_slot.ToString(CultureInfo.InvariantCulture);
        // Gem slots count from 1: a count of 3 fills rows for slots 1, 2 and 3. The group is the
        // equipment slot as text.
        gems.GetComponentInChildren<XList>()!.Fill([.. Enumerable.Range(1, count)],
            (row, slot) => GemSlots.Show(row.Object.GetComponentInChildren<XViewBox>()!, m_hero, group, slot));
    }

    private void __update_skill()
    {
        string id = m_item.As<ItemRecord>().Skill;
        xSubObject("Skill")!.SetActive(id.Length > 0);
        if (id.Length == 0) return;
        // A hero without a record of this skill gets an empty one, and the table row becomes its
        // prototype, as GetEquip does for items. A frozen tree is left as it is. Below level 1 the
        // box is grey and bears no number.
        SkillRecord skill = m_hero.GetSubJsonTree($"equip_skill.{id}") ?? new JsonTree();
        if (!skill.Tree.frozen) skill.Tree.prototype = ConfigManager.tables.Row<SkillRow>(id);
        int level = skill.Level;
        XViewBox box = xWidget<XViewBox>("skill_vb")!;
        box.showTip = false;
        box.SetSkill(skill);
        box.SetGray(level < 1);
        if (level > 0) box.SetRbText(level.ToString(CultureInfo.InvariantCulture));
        SceneObject panel = xSubObject("Skill")!;
        panel.GetWidget<Label>("name")!.SetTextKey(skill.Name);
        panel.GetWidget<Label>("desc")!.SetTextKey(skill.Desc);
        Label effect = panel.GetWidget<Label>("effect")!;
        effect.Text = TagParser.instance.ParseSkillDesc(skill, Localization.Get(skill.LevelupDesc));
        effect.TextColour = XColorTable.NameToColor("green");
    }

    /// <summary>
    /// The next screen is opened first and this one closed after it.
    /// </summary>
    private void Leave(Action next)
    {
        next();
        CloseUI();
    }

    private void TakeOff()
    {
        // Worked out before the request, because the hero's record has already changed when the
        // callback runs and the slot would have nothing left to show as lost.
        JsonTree lost = EquipController.GetEquipNcp(m_equip, true);
        Equips.RemoveEquip(m_heroUID, m_slot, () =>
        {
            UIFlowTip.FlowReduceProp(lost);
            CloseUI();
        });
    }
}
