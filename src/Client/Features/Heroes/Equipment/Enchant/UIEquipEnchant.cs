/*
 * Lets the player feed materials to one worn piece and previews level, properties and cost before
 * anything is sent. OnShow notes hero and slot; UpdateUI loads the piece, empties the choice and
 * draws the page; each change of the choice then calls UpdatePreview. The preview leaves its
 * results in m_curEnchantLevel, m_needMoney, m_needItems and m_nextAddNcp, which Enchant checks
 * and Send uses. When EnchantEquip calls back, UpdateUI starts again from the piece as it is then.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>
/// Feeds energy items and spare equipment to a worn piece. Everything shown follows from the same rules that the server applies,
/// so the preview is what will be.
/// </summary>
[Screen("EquipEnchantUI")]
public sealed partial class UIEquipEnchant : XUI
{
    /// <summary>Stands among the properties of body armour.</summary>
    private const string RoomForGems = "s_gem_capacity";

    private string m_heroUID = "";
    private int m_slot;
    /// <summary>
    /// The worn piece with its own level and stored energy, and the table row of its id with
    /// quality, category and base properties.
    /// </summary>
    private ItemRecord m_equip = JsonTree.Empty, m_equip_cfg = JsonTree.Empty;
    /// <summary>
    /// m_enchantItems maps the uid of a material to the number chosen; m_needItems maps an item id
    /// to the number demanded for the previewed level.
    /// </summary>
    private JsonTree m_enchantItems = new(), m_nextAddNcp = new(), m_needItems = new();
    private List<JsonTree> m_hasEquips = [];
    /// <summary>
    /// m_energy is the piece's stored energy plus that of the choice. m_enchantLevel is the level
    /// it has, m_curEnchantLevel the one it would reach; they are equal while too little is chosen.
    /// </summary>
    private int m_energy, m_enchantLevel, m_curEnchantLevel, m_maxEnhantLevel, m_needMoney;

    private static SceneObject Actor => GlobalManager.main_actor!;

    private static int Money => Actor.GetMainActorController()!.money;

    public static void Show(string hero_uid, int slot) => UIMgr.instance.ShowUI("EquipEnchantUI", JsonTree.Create("hero_uid", hero_uid, "slot", slot));

    [Sample]
    private static void OpenSample() => Show(Actor.GetHeroController()!.First().GetString("uid"), 2);

    public override void OnStart()
    {
        base.OnStart();
        xButton("OKBtn").SetListener(Enchant);
        xButton("AutoSelectBtn").SetListener(AotuSelectEquips);
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items"], this, () =>
        {
            // Who has begun to choose goes on with what he has chosen.
            if (m_enchantItems.Count == 0) UpdateEnchantItems();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_heroUID, m_slot) = (e.ps.GetString("hero_uid"), e.ps.GetInt("slot"));
        Guard.Run(this, static screen => screen.UpdateUI());
    }

    private void UpdateUI()
    {
        // An empty uid, an unknown hero or, below, a piece without a table row ends the update
        // before anything is drawn.
        if (m_heroUID.Length == 0 || Actor.GetHeroController()!.GetHeroByUID(m_heroUID)?.As<HeroRecord>() is not { } hero) return;
        m_equip = EquipController.GetEquip(hero, m_slot);
        if (ConfigManager.tables.Row<ItemRow>(m_equip.Id) is not { } row) return;
        m_equip_cfg = row.Tree;
        m_energy = m_equip.EnhanceExp;
        m_enchantLevel = m_curEnchantLevel = m_equip.EnhanceLevel;
        m_maxEnhantLevel = EquipController.GetMaxEnhantLevel(m_equip);
        // Must be emptied before UpdateEnchantItems, because the rows read their chosen numbers
        // from it.
        m_enchantItems = new JsonTree();
        UpdataViewBox();
        UpdateEnchantItems();
        ScrollView.At(xWidget<XList>("EnchantItems")!.Object)?.ResetPosition();
        SetProcessBar();
        UpdatePreview();
        bool canRise = m_enchantLevel < m_maxEnhantLevel;
        foreach (string button in (ReadOnlySpan<string>)["OKBtn", "AutoSelectBtn"]) xButton(button)!.IsInteractable = canRise;
    }

    private void UpdataViewBox()
    {
        int quality = m_equip_cfg.Quality;
        XViewBox box = xWidget<XViewBox>("CurSEquip")!;
        box.showTip = false;
        box.SetItem(m_equip_cfg);
        box.SetEnchantStar(m_enchantLevel);
        xLabel("SEquipName")!.SetItemName(m_equip_cfg);
        xLabel("QualityName")!.SetQualityTextKey($"s_item_quality_{quality}", quality);
    }

    /// <summary>The bar only draws; what counts is reckoned beside it.</summary>
    private void SetProcessBar() =>
        xWidget<XGrowSlideBar>("NextProcessBar")!.SetTargetValue(m_energy, m_enchantLevel, m_maxEnhantLevel, EquipController.GetEnchantGrowList(m_equip_cfg.Quality));

    /// <summary>Level, stars, properties and price of what is selected.</summary>
    private void UpdatePreview()
    {
        // Takes only the added energy: with 30 stored and 80 in m_energy that is 50. It also sets
        // m_curEnchantLevel, so it must run before the stars, properties and costs below, which
        // read it.
        m_needMoney = EquipController.GetEnchantNeedMoney(m_equip, m_energy - m_equip.EnhanceExp, out m_curEnchantLevel);
        xWidget<XEnhantLevelStar>("CurStar")!.SetEnchantStar(m_enchantLevel);
        xWidget<XEnhantLevelStar>("NextStar")!.SetEnchantStar(m_curEnchantLevel);
        xLabel("levels")!.Text = $"+{m_enchantLevel}";
        xLabel("nextLevels")!.Text = $"+{m_curEnchantLevel}";
        UpdataNcp();
        UpdateCost();
    }

    private void UpdataNcp()
    {
        (JsonTree now, JsonTree next) = (At(m_enchantLevel), At(m_curEnchantLevel));
        // Kept for Send, which shows these gains when the level has risen.
        m_nextAddNcp = GainsAt(m_curEnchantLevel);
        ShowPromise();
        xWidget<XList>("pslayout")!.Fill(now.GetKeysArray(), (row, name) =>
        {
            row.GetWidget<Label>("name")!.SetTextKey(name);
            row.GetWidget<Label>("oValue")!.Text = PropertyFormatMgr.FormatPropValue(name, now.GetFloat(name));
            row.GetWidget<Label>("nValue")!.Text = PropertyFormatMgr.FormatPropValue(name, next.GetFloat(name));
            // Taken from the numbers as they are shown; without a gain the label is emptied.
            float gain = PropertyFormatMgr.ShownGain(name, now.GetFloat(name), next.GetFloat(name));
            row.GetWidget<Label>("aValue")!.Text = gain > 0 ? $"(+{PropertyFormatMgr.FormatPropValue(name, gain)})" : "";
        });
    }

    private JsonTree At(int level)
    {
        // The base properties times the level's factor; a piece without any starts from an empty
        // tree. For armour the number of gem slots joins as one more property, so the lists and
        // comparisons treat it like the rest.
        JsonTree gives = EquipController.GetEnchantNcp(m_equip_cfg.NCp ?? JsonTree.Empty, EquipController.GetEnchantAddPercent(level));
        if (m_equip_cfg.Category == Equipment.Armour) gives.SetInt(RoomForGems, Equipment.GemSlots(level));
        return gives;
    }

    private JsonTree GainsAt(int level)
    {
        JsonTree gains = EquipController.CompaerNcp(At(m_enchantLevel), At(level));
        // A level that opens no new slot would otherwise list a gain of 0 for gems.
        if (gains.GetInt(RoomForGems) == 0) gains.Remove(RoomForGems);
        return gains;
    }

    /// <summary>What the next level is worth, as long as too little is chosen to reach it.</summary>
    private void ShowPromise()
    {
        // Example with a highest level of 10: a +3 piece shows the worth of +4 until the preview
        // reaches +4. A +10 piece shows nothing, as there is no next level to ask about.
        bool isOpen = m_curEnchantLevel == m_enchantLevel && m_enchantLevel < m_maxEnhantLevel;
        xSubObject("promise")!.SetActive(isOpen);
        if (!isOpen) return;
        JsonTree gains = GainsAt(m_enchantLevel + 1);
        xLabel("promise")!.Text = Localization.Get("s_enchant_promise", m_enchantLevel + 1,
            LocalizationMgr.Habits.List(gains.GetKeysArray().Where(name => !PropertyFormatMgr.IsValueTooSmall(name, false, gains.GetFloat(name))).Select(name => $"{Localization.Get(name)} +{PropertyFormatMgr.FormatPropValue(name, gains.GetFloat(name))}")));
    }

    private void UpdateCost()
    {
        Label money = xLabel("need_money_Label")!;
        // A lonely 0 would look like an empty purse.
        xSubObject("price")!.SetActive(m_needMoney > 0);
        money.Text = m_needMoney < 1 ? "0" : WidgetEx.Share(Money, m_needMoney);
        money.TextColour = Money < m_needMoney ? SKColors.Red : SKColors.White;
        // Only armour asks for further items; for other categories the tree is empty and the area
        // hidden. The field keeps them for the check in Enchant.
        JsonTree needs = m_needItems = m_equip_cfg.Category == Equipment.Armour ? EquipController.GetEnchantNeedItems(m_equip, m_curEnchantLevel) : JsonTree.Empty;
        SceneObject area = xSubObject("need_area")!;
        area.SetActive(needs.Count > 0);
        area.GetWidget<XList>("NeedList")!.Fill(needs.GetKeysArray(), (row, id) =>
        {
            XItemNeed need = row.Object.GetComponentInChildren<XItemNeed>()!;
            (need.item_id, need.need_count) = (id, needs.GetInt(id));
        });
    }

    private void Enchant()
    {
        // Numbers are summed, not keys counted, so something picked and returned adds 0. The tests
        // run in the order choice, money, materials, and the first that fails ends the attempt; a
        // lacking material opens the window of its sources. AskToUseUp gets the chosen equipment,
        // not the energy items.
        if (m_enchantItems.GetKeysArray().Sum(uid => m_enchantItems.GetInt(uid)) == 0) UIMgr.instance.ShowMessage("s_error_pls_select_enchant_items");
        else if (Money < m_needMoney) UIMgr.instance.ShowMessage("s_not_enough_money");
        else if (m_needItems.GetKeysArray().FirstOrDefault(id => Goods.Owned(id) < m_needItems.GetInt(id)) is { } missing) UIItemOutput.ShowItemOutputUI(missing);
        else ItemController.AskToUseUp(m_hasEquips.Where(IsChosenEquip).Select(static item => item.As<ItemRecord>()), Send, m_equip_cfg.Quality);
    }

    private bool IsChosenEquip(JsonTree item) => ItemController.IsEquip(item) && m_enchantItems.GetInt(item.As<ItemRecord>().Uid) > 0;

    private void Send()
    {
        // Gains and text are fixed before the call, since UpdateUI resets the fields they come
        // from. UpdataNcp puts a new tree into m_nextAddNcp, so this one keeps its content.
        JsonTree gains = m_nextAddNcp;
        // An empty text means that the level rises. Otherwise it names the energy fed and the next
        // level: 50 and 4 for a +3 piece fed with 50.
        string fed = m_curEnchantLevel > m_enchantLevel ? ""
            : Localization.Get("s_enchant_fed", WidgetEx.Digits(m_energy - m_equip.EnhanceExp), m_enchantLevel + 1);
        // Only the redraw goes through WhileShown; the tips below are shown outside it.
        Action<bool> done = WhileShown<bool>(_ => UpdateUI());
        Actor.GetEquipController()!.EnchantEquip(m_heroUID, m_slot, m_enchantItems, () =>
        {
            if (fed.Length > 0) UIFlowTip.FlowTip(Vector3.Zero, fed, "flow_tip", "", 0);
            else UIFlowTip.FlowEquipNcpChange(gains);
            done(true);
        });
    }
}
