/*
 * Sets up scenes of the bag, the shops and a ten-fold draw for pictures. Every shot first enters
 * with a sample player, then opens its screen and waits for it to settle; some go on to pick a tab
 * or an item. Choose and Detail hold the steps that several shots share.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the bag, the shops and what comes out of boxes.</summary>
public static class ThingShots
{
    [Shot("bag-box")]
    public static IEnumerator BagWithBox() => Detail("chest_wood");

    [Shot("bag-choice")]
    public static IEnumerator BagWithChoice() => Detail("chest_gear");

    /// <summary>
    /// The piece is named in the parameters, so the bag opens at it and no later choice is needed.
    /// </summary>
    [Shot("bag-gear")]
    public static IEnumerator BagWithGear()
    {
        yield return SamplePlayer.Enter(SamplePlayer.Complete);
        UIMgr.instance.ShowUI("PacketUI", JsonTree.Create("tab", "equip", "equipID", "harbour_helm"));
        yield return new WaitSeconds(1);
    }

    [Shot("bag-new")]
    public static IEnumerator BagOfNewPlayer()
    {
        yield return SamplePlayer.Enter();
        UIMgr.instance.ShowUI("PacketUI");
        yield return new WaitSeconds(1);
        // Comes after the wait, because Choose needs the screen to exist already.
        Choose("PacketUI", "Category", "gem");
    }

    /// <summary>
    /// The ten drops are written out rather than drawn, so the picture has the same content each
    /// time. Item "5040" stands there twice, which shows a repeated drop in two places. The wait is
    /// 4 seconds instead of 1.
    /// </summary>
    [Shot("draw-ten")]
    public static IEnumerator TenDraws()
    {
        yield return SamplePlayer.Enter(SamplePlayer.Middle);
        (string, int)[] drops = [("5040", 16), ("GHP1", 35), ("invite_wizard_m", 18), ("5032", 110), ("5045", 4), ("invite_jester_m", 18), ("GATK1", 35), ("5033", 110), ("5040", 16), ("5031", 110)];
        UIBoxReward.OpenBoxRewardUI("lottery", [.. drops.Select(static drop => JsonTree.Create("id", drop.Item1, "count", drop.Item2))], null, JsonTree.Create("lottery_id", "2", "consec_ten", true, "gifts", new List<JsonTree>()));
        yield return new WaitSeconds(4);
    }

    [Shot("shop-vip")]
    public static IEnumerator Packages()
    {
        yield return SamplePlayer.Enter(SamplePlayer.Middle);
        // Waits for the server's answer and for the screen, so the tab can be chosen afterwards.
        // The VIP tab is active only in a mall of more than one shop.
        yield return UIShop.ShowShopAsync("goblin", "");
        yield return new WaitSeconds(1);
        Choose("ShopUI", "shop_tab", "shop_vip");
    }

    [Shot("shop-honour")]
    public static IEnumerator Honour()
    {
        yield return SamplePlayer.Enter(SamplePlayer.Complete);
        // No shop is named, so the first tab of the mall is the one in the picture.
        yield return UIShop.ShowShopAsync("honor", "");
        yield return new WaitSeconds(1);
    }

    /// <summary>
    /// The screen must be open and have the named tabs, otherwise this fails.
    /// </summary>
    private static void Choose(string screen, string tabs, string tab) => UIMgr.instance.FindUI(screen)!.GetWidget<UIToggleEx>(tabs)!.SetTab(tab, true);

    /// <summary>
    /// The item must be among those of the complete sample player, since it is looked up in his
    /// bag. The second wait gives the detail window time to appear over the bag.
    /// </summary>
    private static IEnumerator Detail(string item)
    {
        yield return SamplePlayer.Enter(SamplePlayer.Complete);
        UIMgr.instance.ShowUI("PacketUI");
        yield return new WaitSeconds(1);
        UIItemDetail.Show(GlobalManager.main_actor!.GetItemController()!.GetItemByID(item)!);
        yield return new WaitSeconds(0.5f);
    }
}
