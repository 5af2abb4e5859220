/*
 * Lists requests about tasks, sign-ins, gift packages and activities for the tests that are built
 * on RequestCases. Cheats holds requests that must be refused, together with the expected answer;
 * Orders holds requests with no refusal to expect. A new request of this kind belongs in one of
 * the two lists.
 */
namespace Dravo.Tests.Activities;

internal sealed class ActivityRequests : RequestCases
{
    /// <summary>
    /// A row is the path, the fields of the body and the text key of the refusal. Some paths come
    /// more than once because a different check should stop them: box 1 is known but lacks the
    /// score, while box 9 is refused as Input. The id "1001.value" is there because a dotted key
    /// reaches into nested data.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("task/takeReward", [("task_type", "1001")], Input),
        ("task/takeReward", [("task_type", "1001.value")], Input),
        ("task/takeReward", [("task_type", "1800")], Input),
        ("task/takeReward", [("task_type", "500")], Input),
        ("task/openDailyRewardBox", [("box_id", 1)], "s_no_enough_daily_score"),
        ("task/openDailyRewardBox", [("box_id", 9)], Input),
        // A client may only say of itself what nobody else can know, and gets nothing for it.
        ("task/inc_task_progress", [("task_type", "1001")], Input),
        ("task/inc_task_progress", [("task_type", "500")], Input),
        ("task/incTaskProgress", [("task_type", 600)], Input),
        ("task/incTaskProgress", [("task_type", 2001)], Input),
        ("signin/getConsecSigninRewards", [], "s_error_consec_signin_count_no_enough"),
        ("online_reward/openOnlineReward", [], "s_online_wait"),
        // The club is there only for players of one platform.
        ("qqyellow/getNoviceReward", [], "s_yellow_diamond_members_only"),
        ("qqyellow/getDailyReward", [("level", 7)], "s_yellow_diamond_members_only"),
        ("qqyellow/getLevelReward", [("level", 10)], Input),
        ("activity/redeem", [("code", "HELLO")], "s_redeem_wrong"),
        ("activity/getActivityShowInfo", [("id", "no such thing")], "s_activity_is_over"),
        ("gift_package/wantToBuy", [("package_id", "no such thing")], Input),
        ("gift_package/refresh", [], TooFew),
        ("activity/getActivity", [("id", "no such thing")], "s_activity_is_over"),
        ("activity/getActivity", [("id", "levels")], Input),
        ("activity/getActivityRank", [("id", "levels")], Input),
        ("activity/getScoreActivityRank", [("id", "levels")], Input),
        ("activity/takeActivtiyReward", [("id", "levels"), ("index", 1)], Input),
        ("activity/getActLotteryRewardPond", [("id", "levels"), ("type", "1")], Input),
        // Too low for the tent, whatever month it is.
        ("activity/doActLottery", [("activity_id", "levels"), ("type", "1"), ("times", 1)], "s_feature_no_open"),
        ("activity/activityExGoods", [("id", "levels"), ("index", 1)], Input),
        ("activity/activityScoreExGoods", [("id", "levels"), ("ex_id", 0)], Input),
    ];

    /// <summary>
    /// These rows carry no expected refusal. The code here is the counterpart of "HELLO", which
    /// Cheats expects to be turned down.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) =>
    [
        ("signin/signin", []),
        ("activity/redeem", [("code", "SOUP-FOR-ALL")]),
    ];
}
