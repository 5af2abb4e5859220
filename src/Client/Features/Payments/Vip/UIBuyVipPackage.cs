/*
 * Shows the parcel of one VIP rank and buys it. ShowBuyUI passes the rank's row, which OnShow
 * keeps in m_package and draws; the buy button sends its level to the server, and OnBought closes
 * the page, refreshes the shop and shows the rewards.
 */
namespace Dravo.Client;

/// <summary>The parcel that each VIP rank brings once, for a few diamonds.</summary>
[Screen("BuyVipPackageUI")]
public sealed class UIBuyVipPackage : XUI
{
    private JsonTree m_package = JsonTree.Empty;

    public static void ShowBuyUI(VipRow package) => UIMgr.instance.ShowUI("BuyVipPackageUI", package);

    [Sample]
    private static void OpenSample() => ShowBuyUI(ConfigManager.tables.Row<VipRow>(3)!);

    public override void OnStart()
    {
        base.OnStart();
        // The level is read at the click, so this one listener serves whichever parcel was shown
        // last.
        xButton("buy").SetListener(() => Server.Ask("/vip/buyVipPackage", JsonTree.Create("vip_level", m_package.GetInt("level")), OnBought));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_package = e.ps!;
        xLabel("package_name")!.Text = Localization.Get("s_vip_package_name", m_package.GetString("level"));
        xWidget<SpriteWidget>("package_icon")!.SetSpriteName(m_package.GetString("package_icon"));
        xLabel("orig_price/value")!.Text = m_package.GetString("package_orig_price");
        xLabel("cur_price/value")!.Text = m_package.GetString("package_cur_price");
        List<ID_Count> things = JsonTree.ToID_CountArray(m_package.GetStringList("package_item_list"));
        string hero = m_package.GetString("package_hero_id");
        // The hero joins the list as one more thing, and the cell below recognises it by its id to
        // draw a hero instead of an item.
        if (hero.Length > 0) things.Add(new ID_Count(hero, 1));
        xWidget<XList>("item_list")!.Fill(things, (cell, thing) =>
        {
            XViewBox box = cell.Object.GetComponentInChildren<XViewBox>()!;
            if (thing.id == hero) box.SetHero(ConfigManager.tables.Row<ObjectRow>(hero)!.Tree);
            else box.SetItem(thing.id, thing.count);
        });
    }

    private void OnBought(JsonTree reply)
    {
        // The page may be gone when the reply comes; the shop and the rewards are still served.
        if (this.IsAlive()) CloseUI();
        UIMgr.instance.OnEvent("RechargeShopUI", "UpdatePackageUI", null);
        if (reply.GetSubJsonTree("rewards") is { } rewards)
            UIFlowTip.FlowGetRewards(Vector3.Zero, rewards, "flow_item", 1.5f, () => UIGetHero.ShowGetHeroRewards(rewards));
    }
}
