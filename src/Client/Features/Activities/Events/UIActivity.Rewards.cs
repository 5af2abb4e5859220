/*
 * Fills the reward part of the activity page from the flat list of strings in a record's Reward.
 * UpdateRewardInfo cuts the list by activity type into steps of two parts, ranking places or swaps
 * of six, and fills one layout while emptying the others. ShowStep and ShowSwap draw single rows.
 * A swap asks the server and then redraws, for points by way of ScoreExGoodsCb, which fetches the
 * activity anew.
 */
namespace Dravo.Client;

/// <summary>What an activity brings: steps, places of a ranking, or things to swap for.</summary>
public sealed partial class UIActivity
{
    /// <summary>
    /// A swap is two things with a count each, then the price and the limit.
    /// </summary>
    private const int PartsOfSwap = 6;

    /// <summary>A ranking of diamonds is no longer true when the player's own diamonds change.</summary>
    private bool close;

    private void UpdateRewardInfo(ActivityRecord record)
    {
        var type = (ACTIVITY_TYPE)record.Type;
        close = type is ACTIVITY_TYPE.RECHARGE_RANK or ACTIVITY_TYPE.CONSUME_DIAMOND_RANK;
        bool isSwap = type is ACTIVITY_TYPE.EXCHANGE_GOODS or ACTIVITY_TYPE.SCORE_EXCHANGE_GOODS;
        // All three lists are filled each time, those that do not apply with nothing, so that rows
        // of the activity shown before disappear.
        xWidget<XList>("reward_layout")!.Fill(isSwap || close ? [] : StepsOf(record, type), (row, step) => ShowStep(row, record, step.Goal, step.Reward));
        xWidget<XList>("rank_layout")!.Fill(close ? RankedReward.Of(record) : [], (row, group) => group.Show(row, record, record.Tree.GetString("type")));
        // An incomplete group at the end is dropped: 14 strings make two swaps, and the last two
        // are ignored.
        List<(int Number, string[] Parts)> swaps = isSwap ? [.. record.Reward.Chunk(PartsOfSwap).Where(static group => group.Length == PartsOfSwap).Select(static (group, i) => (i, group))] : [];
        xWidget<XList>("swap_layout")!.Fill(swaps, (row, swap) => ShowSwap(row, record, swap.Number, swap.Parts));
        xLabel("footnote")!.Text = type == ACTIVITY_TYPE.SCORE_EXCHANGE_GOODS ? Localization.Get("s_activity_score_have", record.Value)
            : isSwap || record.Reward.Count == 0 ? "" : Localization.Get(close ? "s_events_by_mail_later" : "s_events_by_mail");
    }

    /// <summary>
    /// Turns the record into pairs of goal and reward key. A first charge has no goal, so its goal
    /// is empty and ShowStep shows a general heading.
    /// </summary>
    private static List<(string Goal, string Reward)> StepsOf(ActivityRecord record, ACTIVITY_TYPE type) => type switch
    {
        ACTIVITY_TYPE.FIRST_CHARGE => [("", record.Tree.GetString("reward"))],
        // Their text says it all.
        ACTIVITY_TYPE.BUY_MONTHLY_CARD or ACTIVITY_TYPE.LIMIT_HERO_GET => [],
        _ => [.. record.Reward.Chunk(2).Where(static pair => pair.Length == 2).Select(static pair => (pair[0], pair[1]))],
    };

    private static void ShowStep(Widget row, ActivityRecord record, string goal, string reward)
    {
        row.GetWidget<Label>("goal")!.Text = goal.Length > 0 ? GoalText(record, goal) : Localization.Get("s_activity_reward");
        row.GetWidget<XRewardRow>("rewards")!.SetRewards(RunningActivity.RewardOf(record, reward));
        // Progress is shown only for a goal that is a whole number and a record that has a value.
        // With a goal of 10, a value of 7 shows the share and no mark; from 10 on, the mark
        // appears and the share goes.
        bool isCounted = int.TryParse(goal, CultureInfo.InvariantCulture, out int needed) && record.Tree.HaveProperty("value");
        int value = record.Value;
        row.GetWidget<SpriteWidget>("done")!.Object.SetActive(isCounted && value >= needed);
        row.GetWidget<Label>("have")!.Text = isCounted && value < needed ? WidgetEx.Share(value, needed) : "";
    }

    private static string GoalText(ActivityRecord record, string goal)
    {
        // Types without a text of their own yield null, and the goal itself is shown.
        string? text = (ACTIVITY_TYPE)record.Type switch
        {
            ACTIVITY_TYPE.LEVEL_UP => "s_act_levelup_reward",
            ACTIVITY_TYPE.LOGIN_REWARD or ACTIVITY_TYPE.LOGIN_REWARD_BY_TIMES or ACTIVITY_TYPE.OPEN_SERVER_FUND => "s_act_login_reward",
            ACTIVITY_TYPE.LEVEL_WIN_COUNT => record.Name + "_goal",
            ACTIVITY_TYPE.ACCU_CHARGE => "s_accu_recharge",
            ACTIVITY_TYPE.CONSUME_DIAMOND => "s_accu_consume",
            ACTIVITY_TYPE.SINGLE_CHARGE => "s_single_recharge",
            ACTIVITY_TYPE.NOBILITY_LEVEL_UP => "s_act_nobility_levelup_reward",
            _ => null,
        };
        // The goal is a key of the nobility table here; the level's name replaces it, or the bare
        // key if there is no such row.
        if ((ACTIVITY_TYPE)record.Type == ACTIVITY_TYPE.NOBILITY_LEVEL_UP) goal = Localization.Get(ConfigManager.tables.Row<NobilityRow>(goal)?.Name ?? goal);
        return text is null ? goal : Localization.Get(text, goal);
    }

    /// <summary>Two things with their counts, the price, and how often.</summary>
    private void ShowSwap(Widget row, ActivityRecord record, int number, string[] swap)
    {
        bool isForPoints = record.Type == (int)ACTIVITY_TYPE.SCORE_EXCHANGE_GOODS;
        string id = record.Id;
        // Both must be whole numbers, as Parse throws on anything else.
        int price = int.Parse(swap[4], CultureInfo.InvariantCulture), most = int.Parse(swap[5], CultureInfo.InvariantCulture);
        // The two kinds count in different places and ways. The third swap, number 2, is ex.12 in
        // the record for points, the index of its first string, but ex_gds_3 among the player's
        // properties for diamonds. The requests below use the same numbers.
        int done = isForPoints ? record.Tree.GetInt($"ex.{number * PartsOfSwap}.times") : GlobalManager.main_actor!.GetPropController()!.GetInt($"activity.{id}.ex_gds_{number + 1}_tms");
        row.GetWidget<XRewardRow>("rewards")!.SetRewards(swap[..4]);
        row.GetWidget<Label>("swapped")!.Text = Localization.Get("s_activity_exchange", WidgetEx.Share(done, most));
        XPriceButton buy = row.GetWidget<XPriceButton>("swap")!;
        Button take = row.GetWidget<Button>("swap_points")!;
        buy.Object.SetActive(!isForPoints);
        take.Object.SetActive(isForPoints);
        if (isForPoints)
        {
            take.SetTextKey(Localization.Get("s_activity_score_price", price));
            take.IsInteractable = done < most;
            take.SetListener(() => Ask("/activity/activityScoreExGoods", JsonTree.Create("id", id, "ex_id", number * PartsOfSwap), reply =>
            {
                UIFlowTip.FlowGetRewards(Vector3.Zero, JsonTree.Create("item_list", reply.GetStringList("items")), "flow_item", 1.5f, null);
                // The count of a swap for points lies in the activity's record, so that is fetched
                // again before the page is drawn.
                ScoreExGoodsCb(record, UpdateUI);
            }));
            return;
        }
        buy.Object.GetComponent<Button>()!.IsInteractable = done < most;
        buy.SetPrice("diamond", price, () => Ask("/activity/activityExGoods", JsonTree.Create("id", id, "index", number + 1), () =>
        {
            UIFlowTip.FlowGetRewards(Vector3.Zero, JsonTree.Create("item_list", swap[..4].ToList()), "flow_item", 1.5f, null);
            // The count for diamonds is read from the player's properties, so the same record can
            // be drawn again.
            UpdateRewardInfo(record);
        }));
    }

    private void ScoreExGoodsCb(ActivityRecord activity, Action cb) => Ask("activity/getActivityShowInfo", JsonTree.Create("id", activity.Id), reply =>
    {
        // Looked up when the answer arrives. If the list no longer holds the old record, only the
        // selection takes the new one; both must be set before cb redraws.
        int place = m_actList.IndexOf(activity);
        if (place >= 0) m_actList[place] = reply;
        m_selected = reply;
        cb();
    });
}
