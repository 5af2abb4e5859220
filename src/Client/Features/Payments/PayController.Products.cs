/*
 * Picks the products on sale from RechargeTable and words their names and prices. GetAllSkuList is
 * the common base: it drops what is sold out or doesn't suit the player's month cards, then sorts,
 * and both GetActiveSkuList and FindFund search its result. The direct lookups by tag or price
 * type skip that filter, so they can return a product that is sold out. The purchase history is
 * read from the player's PropController and only read here.
 */
using System.Text.RegularExpressions;

namespace Dravo.Client;

/// <summary>What can be bought just now, and how it is called.</summary>
public sealed partial class PayController
{
    private const int OpenServerFund = 1;
    private const int NamedPack = 2;
    private const int GiftPackage = 3;
    /// <summary>
    /// Outweighs the rounded price in the sort key. Order 2 at 4.99 gives 5 - 2,000,000 and comes
    /// before order 1 at 0.99 with 1 - 1,000,000. The key is an int, so an order must stay within
    /// about 2,147.
    /// </summary>
    private const int OrderWeight = 1_000_000;

    /// <summary>What the shop lists: products that have a place of their own elsewhere are left out.</summary>
    public List<RechargeRow> GetActiveSkuList() => GetAllSkuList().FindAll(static row => row.Tag2 is not (OpenServerFund or NamedPack or GiftPackage));

    /// <summary>Those of a higher order first, then the cheaper ones.</summary>
    public static List<RechargeRow> GetAllSkuList()
    {
        TaskController tasks = GlobalManager.main_actor!.GetTaskController()!;
        PropController record = GlobalManager.main_actor!.GetPropController()!;
        // The second month card is offered only to an owner of the first who lacks the super one.
        // Prices that round alike, such as 4.99 and 5.00, are told apart by ThenBy.
        return [.. RechargeTable.Rows.Where(row => !IsSoldOut(record, row) && row.Mcard switch
        {
            1 => !tasks.IsBoughtMonthCard(),
            2 => tasks.IsBoughtMonthCard() && !tasks.IsBoughtSuperMonthCard(),
            _ => true,
        }).OrderBy(static row => (int)MathF.Round(row.Price) - OrderWeight * row.Order).ThenBy(static row => row.Price)];
    }

    public static RechargeRow? GetSkuCfgByTag(string tag) => RechargeTable.FindTag(tag);

    public static RechargeRow? GetSkuCfgByGiftPriceType(string priceType) =>
        RechargeTable.Rows.FirstOrDefault(row => row.GiftPackagePriceType == priceType);

    public static string GetOpenServerFundPrice() => FindFund() is { } row ? RechargeTable.PriceOf(row) : "";

    public static void RechargeOpenServerFund()
    {
        if (FindFund() is { } row) GlobalManager.main_actor!.GetPayController()!.RequestPay(row);
    }

    public static string GetOrderOnlyName(string orderId)
    {
        // An unknown order id goes on with a blank row instead of failing.
        RechargeRow row = RechargeTable.Find(orderId) ?? new();
        int kind = row.Tag2;
        if (row.Mcard != 0 && kind == 0) return Localization.Get(row.Name);
        string price = $"{row.Unit}{row.Price}";
        return kind switch
        {
            0 => Localization.Get("s_recharge_text_0", price),
            OpenServerFund => Localization.Get("s_recharge_text_1"),
            NamedPack => $"{price} {Localization.Get("recharge_110_name")}",
            GiftPackage => $"{price} {Localization.Get("s_gift_package")}",
            _ => Localization.Get("s_recharge_text_0", price),
        };
    }

    public static string GetCurrencyLabel(float price)
    {
        MainActorController player = GlobalManager.main_actor!.GetMainActorController()!;
        return Localization.Get("fbcurrency_" + player.currency, (price * player.usd_exchange_inverse).ToString("f2", LocalizationMgr.Habits));
    }

    /// <summary>What is left of a price without its number.</summary>
    public static string GetUnit(string showPrice) => NumberLetters().Replace(showPrice, "");

    public static int GetGiftPlanRemainingDays(string gift_plan_id) => GlobalManager.main_actor!.GetPropController()!.GetInt($"gift_plan.{gift_plan_id}.days");

    /// <summary>
    /// Searches the filtered list, so a fund that is sold out counts as missing: its price is then
    /// empty and RechargeOpenServerFund does nothing.
    /// </summary>
    private static RechargeRow? FindFund() => GetAllSkuList().Find(static row => row.Tag2 == OpenServerFund);

    /// <summary>
    /// A BuyTimes of 0 sets no limit. With a limit of 2 and 2 purchases the product is gone, until
    /// its Version differs from the recorded one.
    /// </summary>
    private static bool IsSoldOut(PropController record, RechargeRow row)
    {
        string history = "pay.history." + row.Id;
        return row.BuyTimes is > 0 and int most && record.GetInt(history + ".version") == row.Version && record.GetInt(history + ".times") >= most;
    }

    [GeneratedRegex(@"[\d|\.|\,]")]
    private static partial Regex NumberLetters();
}
