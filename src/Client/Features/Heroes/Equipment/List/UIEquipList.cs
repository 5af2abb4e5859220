/*
 * Lists the bag's pieces that fit one slot of a hero, and puts on the one whose button is pressed.
 * OnShow takes the hero and slot from the event and fills the list, best first. Each row compares
 * the hero's power with the piece to his power now, and that gain decides text, colour and button
 * style. PutOn sends the request, then shows the changed properties and closes the screen.
 */
namespace Dravo.Client;

/// <summary>What the bag holds for a slot, the best first.</summary>
[Screen("EquipListUI")]
public sealed class UIEquipList : XUI
{
    private HeroRecord m_hero = JsonTree.Empty;
    private int m_slot;
    /// <summary>
    /// In the same order as the rows on screen, so an index into it, such as Best, is also a row
    /// number.
    /// </summary>
    private List<JsonTree> m_items = [];

    /// <summary>Which row has the piece that the hero had better put on here; -1 if there is none.</summary>
    internal int Best => Equips.FindBest(m_hero).GetValueOrDefault(m_slot)?.As<ItemRecord>() is { } best ? m_items.FindIndex(item => item.As<ItemRecord>().Uid == best.Uid) : -1;

    private static EquipController Equips => GlobalManager.main_actor!.GetEquipController()!;

    public static void Show(HeroRecord hero, int slot) => UIMgr.instance.ShowUI("EquipListUI", JsonTree.Create("hero", hero, "slot", slot));

    [Sample]
    private static void OpenSample() => Show(GlobalManager.main_actor!.GetHeroController()!.First(), 2);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero = e.ps.GetSubJsonTree("hero") ?? JsonTree.Empty;
        m_slot = e.ps.GetInt("slot");
        // Without a hero there is nothing to compare with, so the list isn't filled.
        if (m_hero.Tree.Count > 0) UpdataEquipList();
    }

    private void UpdataEquipList()
    {
        List<string> categories = EquipController.GetEquipType(m_hero, m_slot);
        xLabel("Desc")!.Text = string.Join("/", categories.Select(static id => Localization.Get(ConfigManager.tables.Row<EquipCategoryRow>(id)!.Name)));
        // Pieces for later levels are shown, too: they are something to look forward to.
        m_items = GlobalManager.main_actor!.GetItemController()!.GetEquipsByCagetory(categories, int.MaxValue);
        // CompaerEquip gives 1 when its first argument is better, and Sort puts lower results
        // first. Hence the swap: if a is the better one, comparing b with a gives -1 and a comes
        // first.
        m_items.Sort(static (a, b) => EquipController.CompaerEquip(b, a));
        XList list = xWidget<XList>("equipList")!;
        list.Fill(m_items, (row, item) => ShowItem(row, item));
        ScrollView.At(list.Object)?.ResetPosition();
    }

    private void ShowItem(Widget row, ItemRow item)
    {
        int quality = item.Quality;
        row.GetWidget<XViewBox>("view_box")!.SetItem(item.Tree);
        row.GetWidget<Label>("name")!.SetItemName(item);
        row.GetWidget<Label>("qualityLbl")!.SetQualityTextKey($"s_item_quality_{quality}", quality);
        int gain = GainOf(item);
        // The level outweighs the gain: for a hero of level 20 a piece for level 30 shows that
        // level in gray, however strong it is.
        bool isLater = item.LimitLevel > m_hero.Level;
        Label change = row.GetWidget<Label>("change")!;
        change.Text = isLater ? Localization.Get("s_equip_from_level", item.LimitLevel) : Describe(item, gain);
        // A gain of 0 still counts as green here, while the button below stands out only for a
        // gain above 0 on a piece that the hero's level allows.
        change.TextColour = isLater ? XColorTable.NameToColor("gray") : gain >= 0 ? XColorTable.quality_green : XColorTable.NameToColor("red");
        Button button = row.GetWidget<Button>("button")!;
        button.Object.GetComponent<Widget>()!.Style = gain > 0 && !isLater ? "button.primary.small" : "button.secondary.small";
        button.SetListener(() => PutOn(item.Tree));
    }

    /// <summary>
    /// The hero's power with this piece in the slot, less his power now: 950 against 900 gives 50,
    /// and a weaker piece gives a negative number.
    /// </summary>
    private int GainOf(ItemRow piece) => Equipment.PowerWith(m_hero, m_slot, piece, ConfigManager.tables) - HeroController.GetCombatPower(m_hero);

    /// <summary>Something better may be weaker as long as the old piece has more enchantment. That can be moved.</summary>
    private string Describe(ItemRow item, int gain)
    {
        ItemRecord worn = EquipController.GetEquip(m_hero, m_slot);
        // The longer text is only for a piece that compares as better and yet lowers the power;
        // all others get the plain gain.
        if (gain >= 0 || EquipController.CompaerEquip(item, worn) <= 0) return Localization.Get("s_equip_power", Signed(gain));
        ItemRecord heir = Enchanting.Heir(item, worn, ConfigManager.tables);
        // The heir is the new piece with the worn one's enchantment taken over. With a gain of -30
        // now and 45 for the heir, the text receives "-30" and "+45". If the heir gains nothing
        // either, only the first number is shown.
        if (GainOf(heir.Tree) is not (> 0 and var later)) return Localization.Get("s_equip_power", Signed(gain));
        // Only armour is asked for materials, at the level that the heir would have; if there are
        // any, the text differs.
        bool takesMaterials = item.Category == Equipment.Armour && Enchanting.Materials(item.Tree, heir.EnhanceLevel, ConfigManager.tables).Count > 0;
        return Localization.Get(takesMaterials ? "s_equip_power_later_armour" : "s_equip_power_later", Signed(gain), Signed(later));
    }

    /// <summary>
    /// Three formats, for above, below and exactly zero: 1500 becomes "+1,500", -20 becomes "-20"
    /// and 0 stays "0". The separator follows LocalizationMgr.Habits.
    /// </summary>
    private static string Signed(int amount) => amount.ToString("+#,0;-#,0;0", LocalizationMgr.Habits);

    private void PutOn(ItemRecord item)
    {
        // Both sets are taken before the request: once it is answered the slot holds the new
        // piece, and the old properties could no longer be read from it.
        JsonTree before = EquipController.GetEquipNcp(EquipController.GetEquip(m_hero, m_slot), true);
        JsonTree after = EquipController.GetEquipNcp(item, true);
        // The bool carries nothing; it only fills the type parameter, and the callback ignores the
        // true that it is given.
        Action<bool> done = WhileShown<bool>(_ =>
        {
            UIFlowTip.FlowEquipNcpChange(EquipController.CompaerNcp(before, after));
            CloseUI();
        });
        Equips.GearEquip(m_hero.Uid, item.Uid, m_slot, () => done(true));
    }
}
