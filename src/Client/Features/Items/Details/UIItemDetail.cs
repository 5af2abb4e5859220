/*
 * Shows one item of the bag and keeps the screen in step with the player's items. Show hands the
 * item to OnShow through UIMgr; OnShow stores it, listens to "items" and draws with UpdateUI. A
 * later change of "items" arrives in Follow, which draws again and then decides whether to close.
 * UpdateUI sets m_type and m_count first, because ShowKind, PiecesNeeded and UpdateItemDetail read
 * them from the fields.
 */
namespace Dravo.Client;

/// <summary>One item of the bag: what it is and what can be done with it.</summary>
[Screen("ItemDetailUI")]
public sealed partial class UIItemDetail : XUI
{
    private const string ScreenName = "ItemDetailUI";

    private ItemRecord m_item = JsonTree.Empty;
    private ITEM_TYPE m_type;
    private int m_count;

    public UIItemDetail()
    {
        modal = MODAL_TYPE.NONE;
        animationMode = ANIMATION_MODE.NONE;
        mutexGroup = "item_op";
    }

    public static void Show(ItemRow item) => UIMgr.instance.ShowUI(ScreenName, JsonTree.Create("item", item));

    [Sample]
    private static void OpenSample() => Show(ConfigManager.tables.Row<ItemRow>("chest_gem")!);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_item = e.ps.GetSubJsonTree("item") ?? JsonTree.Empty;
        m_choice = null;
        // A tree with no values of its own can still be a full item that reads everything from its
        // prototype, the table row. Only when both are missing is there nothing to draw, and then
        // no listener is set either.
        if (m_item.Tree.Count == 0 && m_item.Tree.prototype is null) return;
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener("items", this, _ => Follow());
        UpdateUI();
    }

    public void UpdateUI()
    {
        m_type = (ITEM_TYPE)m_item.Type;
        m_count = GlobalManager.main_actor?.GetItemController()?.GetItemCount(m_item.Id) ?? 0;
        xSubObject("Chest")!.SetActive(false);
        int quality = m_item.Quality;
        xWidget<XViewBox>("Header")!.SetItem(m_item);
        Text("EquipName").SetItemName(m_item);
        ShowKind(quality);
        UpdateItemDetail();
        update_btns();
    }

    /// <summary>Also one in a part that is hidden for this item.</summary>
    private Label Text(string name) => Object.GetWidget<Label>(name)!;

    /// <summary>The last one has been used up: there is nothing left to show.</summary>
    private void Follow()
    {
        // The items can change while this screen is not active; nothing is drawn or closed then.
        if (!IsActive()) return;
        UpdateUI();
        // m_count is the sum over records with the same id, so after one of two equal swords is
        // sold it is 1 and the screen stays. An item without a uid, such as a plain table row,
        // stays open even at 0.
        if (m_count == 0 && m_item.Uid.Length > 0) CloseUI();
    }

    private void ShowKind(int quality)
    {
        bool isEquipment = m_type == ITEM_TYPE.EQUIP;
        Label rank = Text("equip_quality");
        rank.Object.SetActive(isEquipment);
        rank.SetQualityTextKey($"s_item_quality_{quality}", quality);
        xSubObject("ItemCount")!.SetActive(!isEquipment);
        // With 30 pieces owned and 80 needed the label gets both numbers; a need of 0 falls back
        // to the plain count.
        Text("ItemCount").Text = PiecesNeeded() is > 0 and var need ? Localization.Get("s_detail_pieces", m_count, need)
            : Localization.Get("s_has_item_count", WidgetEx.Digits(m_count));
        xSubObject("equip_talent")!.SetActive(isEquipment);
        if (isEquipment) Object.GetWidget<XList>("talent_gg")!.Fill(EquipController.GetEquipNeedTalent(m_item), static (icon, talent) =>
            icon.Object.GetComponent<SpriteWidget>()!.SetSpriteName(HeroController.GetClassIconName(talent)));
    }

    /// <summary>For a guest who isn't here yet.</summary>
    private int PiecesNeeded()
    {
        string hero = m_item.HeroId;
        // Without a player or hero controller the lookup is null as well, so the hero counts as
        // absent and the need is still shown.
        bool isGuest = m_type == ITEM_TYPE.HERO_MEMORY && GlobalManager.main_actor?.GetHeroController()?.GetHeroByID(hero) is null;
        return isGuest ? ConfigManager.tables.Row<ObjectRow>(hero)?.ActivateItemCount ?? 0 : 0;
    }

    private void UpdateItemDetail()
    {
        Text("Desc").SetTextKey(m_item.Desc);
        // Equipment has its properties worked out by EquipController, other items bring their own.
        // Null becomes an empty tree, which hides the block below, as does a tree of zeros.
        JsonTree properties = (m_type == ITEM_TYPE.EQUIP ? EquipController.GetEquipNcp(m_item, true) : m_item.NCp) ?? JsonTree.Empty;
        string[] names = [.. properties.GetKeysArray().Where(name => properties.GetFloat(name) != 0)];
        xSubObject("BaseProperty")!.SetActive(names.Length > 0);
        Object.GetWidget<XList>("BaseProperty")!.Fill(names, (row, name) =>
        {
            row.GetWidget<Label>("name")!.SetTextKey(name);
            row.GetWidget<Label>("value")!.Text = PropertyFormatMgr.FormatPropValue(name, properties.GetFloat(name));
        });
    }
}
