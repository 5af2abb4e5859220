/*
 * Sends the festival's requests to the server and spreads the answers. StarCulture draws through
 * DoActLottery, stores the returned activity with Keep, opens the reward window and hands it a
 * callback that updates the festival screens. UpdateActModel shows the guest of an open festival
 * in a panel.
 */
namespace Dravo.Client;

/// <summary>The draws of a festival, and its guest, who stands in the city meanwhile.</summary>
public sealed partial class ActivityController
{
    public ActLotteryGrowRow? GetActLotteryGrowCfg(string activityID, int level) => FestivalGuest.RowOf(ConfigManager.tables, level);

    public void GetActivityRankList(string activityID, Action<JsonTree> cb) => Server.Ask("activity/getActivityRank", JsonTree.Create("id", activityID), cb);

    public void GetActLotteryRewardPond(string activityID, string type, Action<JsonTree> cb) =>
        Server.Ask("/activity/getActLotteryRewardPond", JsonTree.Create("id", activityID, "type", type), cb);

    public void DoActLottery(string activityID, string type, int times, Action<JsonTree> cb) =>
        Server.Ask("/activity/doActLottery", JsonTree.Create("activity_id", activityID, "type", type, "times", times), reply =>
        {
            // The callback goes first, so StarCulture has already stored the new activity when
            // listeners hear of the guest's new scale.
            cb(reply);
            GlobalManager.instance.eventService.FireEvent("update_act_entity", JsonTree.Create("scale", reply.GetFloat("entity.scale")));
        });

    /// <summary>One draw or ten. The answer has the festival as it is now, with the new counts.</summary>
    public void StarCulture(string activityId, int cultureType, bool consecTen, int needPrice) =>
        DoActLottery(activityId, $"{cultureType}", consecTen ? 10 : 1, reply =>
        {
            // Keep puts the answer into the controller's own list and returns the entry held
            // there, which the callbacks below read.
            ActivityRecord record = Keep(reply.GetSubJsonTree("activity")!);
            (string free, string drawn) = ($"free_times_{cultureType}", $"lottery_times_{cultureType}");
            // Repeats the draw with the same type, number and price; it is handed to the reward
            // window and not run here.
            Action again = () => StarCulture(activityId, cultureType, consecTen, needPrice);
            JsonTree told = JsonTree.Create("culture_type", cultureType, "consec_ten", consecTen, "getExp", reply.GetInt("add_exp"),
                "needPrice", needPrice, "freeCount", record.Tree.GetInt(free), "again", again);
            // The screens behind get their new counts through the window's callback, not as soon
            // as the answer comes.
            UIBoxReward.OpenBoxRewardUI("culture", reply.GetSubJsonTreeList("drops"), null, told, () =>
            {
                UIMgr.instance.OnEvent("CultureUI", "UpdateFree", JsonTree.Create("freeCount", record.Tree.GetInt(free)));
                UIMgr.instance.OnEvent("MajorFestivalsUI", "UpdateLeft", JsonTree.Create("entity", record.Entity));
                UIMgr.instance.OnEvent("MajorFestivalsUI", "UpdateRightBottomCulture",
                    JsonTree.Create("cultureType", cultureType, free, record.Tree.GetInt(free), drawn, record.Tree.GetInt(drawn)));
            });
        });

    /// <summary>The festival's guest, as long as he is in town; a click leads to him.</summary>
    public void UpdateActModel(SceneObject panel)
    {
        // A closed road counts as no festival, and then the panel is hidden.
        JsonTree? festival = Roads.IsClosed("actLottery") ? null : GetOpenActivityByType(ACTIVITY_TYPE.ACT_LOTTERY);
        panel.SetActive(festival is not null);
        // Without a guest or a model path there is nothing to preview, and no click listener is
        // set.
        if (festival?.GetSubJsonTree("entity") is not { } guest || guest.GetString("res_path") is not { Length: > 0 } model) return;
        XModelPreviewer view = panel.GetComponentInChildren<XModelPreviewer>(includeInactive: true)!;
        view.PreviewModel(model, guest.GetFloat("scale"), "");
        view.Object.SetListener(UIMajorFestivals.Show);
    }
}
