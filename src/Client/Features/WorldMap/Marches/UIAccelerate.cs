/*
 * Shows how long a march still needs and offers the items that shorten it. Show hands the march
 * over, OnShow keeps it in m_relation, and UpdateUI draws it or closes the screen if it isn't
 * marching. From then on news drives the screen: SyncRelation replaces the march, and a change of
 * the player's items fills the item list again. m_relation can become null while the screen
 * closes, so the clicks check it.
 */
namespace Dravo.Client;

/// <summary>Makes one march shorter, with items or with diamonds.</summary>
[Screen("AccelerateUI")]
public sealed class UIAccelerate : XUI
{
    private const string MarchItems = "4";

    private MarchRecord? m_relation;
    private ItemController m_itemCtrl = null!;
    private CastleController m_castleCtrl = null!;

    public UIAccelerate() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(MarchRecord relation) => UIMgr.instance.ShowUI("AccelerateUI", relation);

    [Sample]
    private static void OpenSample() => Show(SampleLand.March(ATTACK_STATE.START_OUT));

    public override void OnStart()
    {
        base.OnStart();
        m_itemCtrl = GlobalManager.main_actor!.GetItemController()!;
        m_castleCtrl = GlobalManager.main_actor!.GetCastleController()!;
        // Counts and buttons in the list are fixed when a row is filled, so a change of "items"
        // has to fill it anew.
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items"], this, ShowItems);
        // While the screen closes, the march may be over.
        xButton("teams").SetListener(() => UIWorldMapTeamList.ShowCheckMyTeam(WorldHelper.TeamsOf(m_relation ?? JsonTree.Empty)));
        xButton("back").SetListener(() =>
        {
            if (m_relation is { } march) m_castleCtrl.Withdraw(march.Uid, null);
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_relation = e.ps;
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (m_relation is not { } march || !WorldHelper.IsMarching(march))
        {
            CloseUI();
            return;
        }
        int remaining = XDateEx.SecondsTo(march.ArriveTime);
        xWidget<XCountdown>("time")!.StartCountdown(march.ArriveTime, null);
        xWidget<XCountDownSlideBar>("progress")!.StartCountDown(remaining, Math.Max(march.TotalSec, remaining), false);
        xWidget<SpriteWidget>("icon")!.SetSpriteName(CastleIcons.OfTarget(march));
        xLabel("target")!.Text = Localization.Get(march.TName);
        // The way back is offered while the march is setting out, or whenever WorldHelper allows a
        // withdrawal.
        xSubObject("back")!.SetActive(WorldHelper.StateOf(march) == ATTACK_STATE.START_OUT || WorldHelper.CanWithdraw(march));
        ShowItems();
    }

    /// <summary>News of a march; only those of the one that is shown here count.</summary>
    [Message]
    public void SyncRelation(JsonTree data)
    {
        if (data.GetString("key") != m_relation?.Uid) return;
        // News without a "relation" leaves null here, which means that the march is over, and the
        // screen closes just as it does when the arrival time has passed.
        m_relation = data.GetSubJsonTree("relation");
        if (m_relation is null || m_relation.ArriveTime <= GlobalManager.serverUTCTime) CloseUI();
        else UpdateUI();
    }

    private void ShowItems()
    {
        // Accelerators for marches are the rows of type 1 with subtype "4", the cheapest in
        // diamonds first.
        IEnumerable<ItemRow> items = ConfigManager.tables.Rows<ItemRow>()
            .Where(static row => row.Type == 1 && row.SubType == MarchItems).OrderBy(static row => row.BuyPriceDiamond);
        xWidget<XList>("item_list")!.Fill([.. items], ShowItem);
    }

    private void ShowItem(Widget row, ItemRow item)
    {
        string id = item.Id;
        int count = m_itemCtrl.GetItemCount(id);
        int price = item.BuyPriceDiamond;
        XViewBox box = row.GetWidget<XViewBox>("viewbox")!;
        box.showCount = count > 0;
        box.SetItem(id, count);
        row.GetWidget<Label>("name")!.SetTextKey(item.Name);
        row.GetWidget<Label>("desc")!.SetTextKey(item.Desc);
        Button button = row.GetWidget<Button>("btn")!;
        button.SetText(count >= 1 ? Localization.Get("s_use") : Localization.Get("s_buy_accelerate_diamond", price));
        // With at least one in the bag the item is used at once. With none the player is asked to
        // pay the price first, and his consent leads to the same call.
        button.SetListener(() =>
        {
            if (count >= 1) UseAccelerate(id);
            else UIDiamondMessageBox.ShowOKCancelDiamondMessageBox(Localization.Get("s_buy_use_accelerate", price), () => UseAccelerate(id), null, "");
        });
    }

    private void UseAccelerate(string itemID)
    {
        // The march is looked up at the click, not when the row was filled, as news may have
        // replaced or ended it while the question was open.
        if (m_relation is { } march) m_castleCtrl.Accelerate(march, itemID);
    }
}
