namespace Dravo.Client;

/// <summary>
/// Invitations: heroes and things drawn by chance. The server draws; this checks the price, shows what came and marks the hub's
/// button while a draw is free.
/// </summary>
[ActorComponent(24)]
public sealed class LotteryController : XActorBehaviour
{
    public const string Common = "10";
    public const string Diamond = "2";
    public const string Special = "4";

    private const float RedPointInterval = 5;

    private GuideController m_guideCtrl = null!;
    private ItemController m_itemCtrl = null!;
    private JsonTree m_lottery = JsonTree.Empty;

    public JsonTree diamond_lottery => m_lottery.GetSubJsonTree("diamond") ?? JsonTree.Empty;

    public JsonTree common_lottery => m_lottery.GetSubJsonTree("common") ?? JsonTree.Empty;

    public int commonLotteryFreeTimes => common_lottery.GetInt("free_times");

    /// <summary>Who is the guest of honour.</summary>
    public string specilLotteryHeroID => m_lottery.GetString("shenshi.hero_id") is { Length: > 0 } named ? named : RowOf(Special).Box4.FirstOrDefault("");

    public List<JsonTree> shenshiList => [.. m_lottery.GetStringList("shenshi_ids").Select(static id => ConfigManager.tables.Row<ItemRow>(id)?.Tree).OfType<JsonTree>()];

    public int diamondSingleLotteryCount => m_lottery.GetInt("diamond.s_lottery_count");

    public int shenshiSingleLotteryCount => m_lottery.GetInt("shenshi.s_lottery_count");

    /// <summary>Single draws up to and with the next one that surely brings somebody, or pieces of his invitation.</summary>
    public int diamondSLotteryCanGetNum => LeftOf(diamondSingleLotteryCount);

    public int shenshiSLotteryCanGetNum => LeftOf(shenshiSingleLotteryCount);

    /// <summary>What a draw or ten in a row cost. A festival may lower the price of ten for diamonds.</summary>
    public static int PriceOf(LotteryRow row, bool consec_ten) =>
        Invitations.Price(row, consec_ten, GlobalManager.main_actor?.GetPropController()?.GetFloat(Invitations.DiscountPath, 1) ?? 1);

    /// <summary>Says what is missing when the player can't pay for a draw, or ten in a row.</summary>
    public static bool CanPay(string lottery_id, bool consec_ten)
    {
        LotteryRow row = RowOf(lottery_id);
        return (row.NeedMoney == 0 || UIMgr.CheckHaveMoney(PriceOf(row, consec_ten))) && (row.NeedDiamond == 0 || UIMgr.CheckHaveDiamond(PriceOf(row, consec_ten)));
    }

    public static int LeftOf(int count)
    {
        int run = ConfigManager.misc.SingleLotteryBaseValue;
        return run - count % run;
    }

    public override void OnStart()
    {
        base.OnStart();
        m_lottery = Object.GetPropController()!.GetSubJsonTree("lottery") ?? JsonTree.Empty;
        m_guideCtrl = Object.GetGuideController()!;
        m_itemCtrl = Object.GetItemController()!;
        m_waitInterval = RedPointInterval;
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        if (GlobalManager.instance.currentBattleState is null) CheckIsLotteryNeedHandle();
    }

    public bool IsDiamondLotteryInCD() => RemainingOf(Diamond) >= 1;

    public bool IsCommonLotteryInCD() => RemainingOf(Common) >= 1;

    internal bool IsCommonFree => commonLotteryFreeTimes >= 1 && !IsCommonLotteryInCD();

    internal bool HasStampsForTen => m_itemCtrl.GetItemCount(RowOf(Common).NeedItem) >= PriceOf(RowOf(Common), true);

    /// <summary>Seconds until the next free draw.</summary>
    public double RemainingOf(string lottery_id) => Invitations.SecondsToFree(
        RowOf(lottery_id), (lottery_id == Diamond ? diamond_lottery : common_lottery).GetString("free_lottery_time"), GlobalManager.serverUTCTime);

    public void CheckIsLotteryNeedHandle()
    {
        m_guideCtrl.SetRedPromptState("actor.lottery.diamond", !IsDiamondLotteryInCD());
        m_guideCtrl.SetRedPromptState("actor.lottery.common", IsCommonFree || m_itemCtrl.GetItemCount(RowOf(Common).NeedItem) > 0);
    }

    /// <param name="guest">Whom the player sees: nobody else is invited in his place.</param>
    public void StartLottery(string lottery_id, bool consec_ten, bool free = false, string? guest = null)
    {
        if (!free && !CanPay(lottery_id, consec_ten)) return;
        JsonTree body = JsonTree.Create("lottery_id", lottery_id, "consec_ten", consec_ten, "free", free);
        if (guest is not null) body.SetString("hero_id", guest);
        Server.Ask("/lottery/drop", body, reply =>
        {
            UIMgr.instance.OnEvent("LotteryUI", "UpdateUI", null);
            CheckIsLotteryNeedHandle();
            if (!reply.GetBool("result"))
            {
                UIMgr.instance.ShowMessage(Localization.Get("s_lottery_guest_left", NameOf(guest), NameOf(specilLotteryHeroID)));
                return;
            }
            UIBoxReward.OpenBoxRewardUI("lottery", reply.GetSubJsonTreeList("drops"), null,
                JsonTree.Create("lottery_id", lottery_id, "consec_ten", consec_ten, "guest", guest, "gifts", reply.GetSubJsonTreeList("gifts")));
            GlobalManager.instance.eventService.FireEvent("do_lottery", JsonTree.Create("id", lottery_id, "type", consec_ten ? "ten" : "one"));
        }, failed: error => UIMgr.instance.ShowMessage(WhatIsShort(RowOf(lottery_id), consec_ten) ?? error));
    }

    /// <summary>Only the server knows whether a free draw has come meanwhile, so stamps are counted when it has said no.</summary>
    private static string? WhatIsShort(LotteryRow row, bool consec_ten) =>
        row.NeedItem is { Length: > 0 } ticket ? Goods.LackOf(ticket, PriceOf(row, consec_ten)) : null;

    private static string NameOf(string? hero) => Localization.Get(ConfigManager.tables.Row<ObjectRow>(hero ?? "")?.Name2 ?? "");

    private static LotteryRow RowOf(string id) => ConfigManager.tables.Row<LotteryRow>(id) ?? new();
}

public static partial class SceneObjectComponentEx
{
    public static LotteryController? GetLotteryController(this SceneObject o) => o.GetComponent<LotteryController>();
}
