/*
 * Lists the discount rows in one pass at OnStart, so a table changed later shows up when the page
 * is next started.
 */
namespace Dravo.Client;

/// <summary>What each VIP rank pays for the packages of the shop.</summary>
[Screen("VipShopDiscountUI")]
public sealed class UIVipShopDiscount : XUI
{
    [Sample]
    public static void ShowUI() => UIMgr.instance.ShowUI("VipShopDiscountUI");

    /// <summary>
    /// The pattern keeps up to two decimals and drops trailing zeros.
    /// </summary>
    public static string Percent(float discount) => LocalizationMgr.Habits.Percent(discount, "0.##");

    public override void OnStart()
    {
        base.OnStart();
        List<VipShopDiscountRow> rows = [.. ConfigManager.tables.Rows<VipShopDiscountRow>()];
        xWidget<XList>("list")!.Fill(rows, static (line, row) =>
        {
            line.GetWidget<Label>("VipLevel")!.Text = "VIP " + row.VipLevelRange;
            line.GetWidget<Label>("Discount")!.Text = Percent(row.Discount);
        });
    }
}
