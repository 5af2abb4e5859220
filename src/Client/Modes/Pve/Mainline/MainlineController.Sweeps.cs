/*
 * Lets the player sweep levels, buy more tries and open the star boxes of an area. A sweep passes
 * through three steps: SweepsLevel checks team, VIP level and tries left, PaySweeps makes sure of
 * tickets or a yes to diamonds, and __SweepsLevel asks the server. With no tries left the path
 * turns to BuyTries, which opens the restock window instead. Tickets, diamonds and tries are only
 * read here, so a caller learns of a sweep through the callback or the "sweep_mainline_level"
 * event.
 */
namespace Dravo.Client;

/// <summary>What the campaign gives without a fight: sweeps, more tries for a day, and the star boxes of an area.</summary>
public sealed partial class MainlineController
{
    private const string Diamonds = "2";
    /// <summary>
    /// Both a text key and an error the server may answer with; __SweepsLevel compares replies with
    /// it, so the two must stay the same.
    /// </summary>
    private const string NeedsVip = "s_error_multi_sweep_need_vip";

    private static int VipOfMultiSweeps => ConfigManager.misc.MainlineMultiSweepsVip;

    /// <summary>Several times at once.</summary>
    internal bool MayMultiSweep => m_propCtrl.GetInt("vip_level") >= VipOfMultiSweeps;

    /// <param name="levelInfo">area_id, dungeon_id and level_id.</param>
    /// <param name="callback">Gets the server's reply, only after a sweep.</param>
    public void SweepsLevel(JsonTree levelInfo, bool multi, Action<JsonTree>? callback)
    {
        if (JsonTree.IsNullOrEmpty(team))
        {
            UIMgr.instance.ShowMessage("s_not_enough_team_hero");
            return;
        }
        if (multi && !MayMultiSweep)
        {
            ShowNeedsVip();
            return;
        }
        // With 3 tries left on a boss, multi sweeps 3 times and a single sweep once; with 0 left
        // both give 0 and lead to the purchase below.
        int left = CountOfMultiSweep(levelInfo.GetString("level_id")), count = multi ? left : Math.Min(1, left);
        if (count < 1)
        {
            ResetBossLevel(levelInfo.GetString("area_id"), levelInfo.GetString("dungeon_id"), levelInfo.GetString("level_id"));
            return;
        }
        PaySweeps(count, () => __SweepsLevel(levelInfo, multi, callback));
    }

    /// <summary>Asks before diamonds stand in for tickets.</summary>
    public void PaySweeps(int count, Action sweep)
    {
        // Exactly enough tickets will do. With 3 tickets for 5 sweeps, the price is asked for all
        // 5, not for the 2 that are missing.
        if (Object.GetItemController()!.GetItemCount(sweepsTicketItemID) >= count) sweep();
        else AskForDiamonds(Prices.Sweeps(ConfigManager.tables, count), sweep);
    }

    /// <summary>
    /// Checks neither team, VIP level nor payment, so come here by way of SweepsLevel. If the
    /// server refuses, the callback isn't called and only a message appears.
    /// </summary>
    public void __SweepsLevel(JsonTree levelInfo, bool multi, Action<JsonTree>? callback)
    {
        JsonTree body = IDs(levelInfo);
        body.SetBool("multi", multi);
        Server.Ask("/mainline/sweepsLevel", body, reply =>
        {
            GlobalManager.instance.eventService.FireEvent("sweep_mainline_level", JsonTree.Create("level_id", levelInfo.GetString("level_id"), "multi", multi));
            callback?.Invoke(reply);
        }, failed: static error =>
        {
            // This text has a place for the VIP level, which ShowNeedsVip fills in; other errors
            // are shown as they come.
            if (error == NeedsVip) ShowNeedsVip();
            else UIMgr.instance.ShowMessage(error);
        });
    }

    public void ResetBossLevel(string areaID, string dungeonID, string levelID) => BuyTries(areaID, dungeonID, levelID, isBoss: true);

    public void ResetCommonLevel(string areaID, string dungeonID, string levelID) => BuyTries(areaID, dungeonID, levelID, isBoss: false);

    public int GetBossLevelCurResetTimes(JsonTree levelprop) => levelprop.GetInt("reset_times");

    public int GetCommonLevelCurResetTimes(JsonTree levelprop) => levelprop.GetInt("reset_times");

    public int GetBossLevelMaxResetTimes() => Object.GetMainActorController()!.max_reset_mainline_boss_level_times;

    public int GetCommonLevelMaxResetTimes() => Object.GetMainActorController()!.max_reset_mainline_common_level_times;

    /// <summary>
    /// The argument is how many times tries have been bought already; without a row for that number
    /// the price is 0.
    /// </summary>
    public int GetResetBossLevelNeedDiamond(int times) => MainActorController.GetBuyResourceCfg(times)?.ResetMainlineBossLevel ?? 0;

    public int GetResetCommonLevelNeedDiamond(int times) => MainActorController.GetBuyResourceCfg(times)?.ResetMainlineLevel ?? 0;

    /// <param name="boxIndex">Counts from 1.</param>
    public bool IsAreaBoxOpened(JsonTree area, int boxIndex) => area.GetBool($"open_star_box_{boxIndex}");

    /// <inheritdoc cref="IsAreaBoxOpened"/>
    /// <param name="cb">Gets the rewards.</param>
    public void OpenAreaStarBox(JsonTree area, int boxIndex, Action<JsonTree> cb) =>
        Server.Ask("/mainline/openAreaStarBox",
            JsonTree.Create("area_id", area.GetString("id"), "box_index", boxIndex.ToString(CultureInfo.InvariantCulture)),
            reply => cb(reply.GetSubJsonTree("rewards") ?? JsonTree.Empty));

    private static void ShowNeedsVip() => UIMgr.instance.ShowMessage(Localization.Get(NeedsVip, VipOfMultiSweeps));

    /// <summary>
    /// Only boss levels count down their tries; any other level gets the configured number every
    /// time. The id has to be in the tables, since GetLevel gives null for others.
    /// </summary>
    private int CountOfMultiSweep(string levelID)
    {
        JsonTree level = GetLevel(levelID)!;
        return TypeOf(level) == MAINLINE_LEVEL_TYPE.Boss ? GetBossLevelRemainingTimes(level) : multiSweepsTimes;
    }

    private void AskForDiamonds(int price, Action sweep)
    {
        string ticket = Localization.Get(ConfigManager.tables.Row<ItemRow>(sweepsTicketItemID)?.Name ?? "");
        UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_sweeps_ticket_not_enough", ticket, price), () =>
        {
            // The balance is read when OK is pressed, not when the question appears, so diamonds
            // spent or won meanwhile count.
            if (m_propCtrl.GetInt("diamond") < price) UIMgr.instance.ShowMessage("s_error_no_enough_diamond");
            else sweep();
        }, null);
    }

    /// <summary>
    /// Under a limit of 3, a level with 2 purchases may have another and one with 3 gets only the
    /// message. A level without a record counts as 0.
    /// </summary>
    private void BuyTries(string areaID, string dungeonID, string levelID, bool isBoss)
    {
        int times = GetLevel(levelID)?.GetInt("reset_times") ?? 0;
        if (times >= (isBoss ? GetBossLevelMaxResetTimes() : GetCommonLevelMaxResetTimes()))
        {
            UIMgr.instance.ShowMessage("s_buy_times_used_up");
            return;
        }
        UIRestock.ShowLevel(Diamonds, isBoss ? GetResetBossLevelNeedDiamond(times) : GetResetCommonLevelNeedDiamond(times), times,
            JsonTree.Create("area_id", areaID, "dungeon_id", dungeonID, "level_id", levelID, "type", isBoss ? "boss" : "common"));
    }
}
