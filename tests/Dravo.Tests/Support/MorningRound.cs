/*
 * Clears the red points of the main screen by doing what each of them calls for. Follow reads
 * which buttons have a visible point, looks each name up in a table of ways and runs the way found
 * there. Most ways send requests through the player and read his controllers to see what is left
 * to do; the one for letters works the mail screen by clicks. Many loops end only when a
 * controller reports that nothing is left, so they depend on the answers having changed its state.
 */
using Dravo.Tests.Heroes;

namespace Dravo.Tests.Support;

/// <summary>Follows the red points of the hub, as somebody does who wants to see none.</summary>
internal static class MorningRound
{
    /// <summary>What a player does behind each button that has a point.</summary>
    private static readonly Dictionary<string, Action<PlayingClient>> s_ways = new()
    {
        ["Hero"] = FollowHeroes,
        ["Item"] = OpenBoxes,
        ["Lottery"] = Invite,
        ["Luck"] = TryTheSpoon,
        ["Friend"] = SeeFriends,
        ["mail_box"] = TakeLetters,
        ["SignIn"] = SignIn,
        ["Activity"] = ReadNews,
        ["Daily"] = static player => TakeRewards(player, TASK_CATEGORY.DAILY_TASK),
        ["Target"] = static player => TakeRewards(player, TASK_CATEGORY.ACHIEVEMENT),
        ["Guild"] = AnswerApplicants,
        ["portrait_area"] = DressUp,
    };

    /// <summary>The buttons that have a point.</summary>
    public static List<string> Points() => [.. Below(UIMgr.instance.FindUI("MainUI")!).Where(static o => o.Name == "point" && o.ActiveInHierarchy).Select(static o => NameOf(o.Parent!))];

    public static void Follow(PlayingClient player)
    {
        // Points gives a finished list, so a point that lights up while the ways run is left for
        // another call. A button without an entry in the table fails the test.
        foreach (string point in Points())
        {
            Assert.True(s_ways.TryGetValue(point, out Action<PlayingClient>? way), $"The hub has a red point on \"{point}\". Add to MorningRound.s_ways what a player does there.");
            way(player);
        }
        // Ways may leave screens open, as the one for letters does with its mailbox, so the hub is
        // shown anew.
        UIMgr.instance.ResetAllUI();
        UIMgr.instance.ShowUI("MainUI");
        player.Game.Run(6); // some points look at the clock every few seconds
    }

    /// <summary>
    /// The object itself comes first, then everything under it, hidden objects included; Points
    /// does the sifting.
    /// </summary>
    private static IEnumerable<SceneObject> Below(SceneObject o) => o.Children.SelectMany(Below).Prepend(o);

    /// <summary>
    /// A parent without a name is passed over for the nearest ancestor that has one, since the
    /// table is keyed by names.
    /// </summary>
    private static string NameOf(SceneObject o) => o.Name.Length > 0 ? o.Name : NameOf(o.Parent!);

    /// <summary>The gift of the day, or the box for coming several days in a row.</summary>
    private static void SignIn(PlayingClient player)
    {
        // From a count of 3 on, the box is asked for first and the daily gift only if it can still
        // be had. With a count of 2 the daily gift is asked for straight away, without that check.
        bool isComplete = player.Actor.GetSignInController()!.consecSignInCount >= 3;
        if (isComplete) player.Ask("signin/getConsecSigninRewards");
        if (!isComplete || player.Actor.GetSignInController()!.IsCanNormalSignIn()) player.Ask("signin/signin");
    }

    private static void FollowHeroes(PlayingClient player)
    {
        RedPointTests.FollowAll(player);
        // Only heroes not yet activated whose own point is lit are activated.
        foreach (ObjectRow guest in player.Actor.GetHeroController()!.GetNoActivateHeros(static _ => true))
            if (player.Actor.GetGuideController()!.IsNeedHandle($"actor.hero.{guest.Id}.activate")) player.Ask("hero/activate", JsonTree.Create("id", guest.Id));
    }

    private static void DressUp(PlayingClient player)
    {
        player.Actor.GetTitleController()!.ForgetNew();
        // One level is asked for at a time, until the guide no longer flags the ride. CurRide is
        // read again for each request, so a change of ride on the way is followed.
        RideController stable = player.Actor.GetRideController()!;
        while (player.Actor.GetGuideController()!.IsNeedHandle("actor.ride")) player.Ask("ride/levelup", JsonTree.Create("mount_type", stable.CurRide!.Type));
        foreach (SkinListRow outfit in ConfigManager.tables.Rows<SkinListRow>())
            while (player.Actor.GetGuideController()!.IsNeedHandle("actor.skin." + outfit.Id)) player.Ask("skin/upgradeSkin", JsonTree.Create("skin_id", outfit.Id));
    }

    private static void OpenBoxes(PlayingClient player)
    {
        foreach (JsonTree box in player.Actor.GetItemController()!.GetItems(ITEM_TYPE.ANY).FindAll(ItemController.IsBox))
        {
            (string id, int count) = (box.GetString("id"), box.GetInt("count"));
            // Without a list of choices, or with an empty one, the whole pile is opened in one
            // request. Otherwise the first choice is taken, one box per request: a count of 3
            // makes three requests.
            if (ConfigManager.tables.Row<ItemRow>(id)!.SpecialBoxItem is not [{ } choice, ..]) player.Ask("item/openRandomBox", JsonTree.Create("item_id", id, "count", count));
            else
                for (; count > 0; count--) player.Ask("item/openRewardBox", JsonTree.Create("item_id", id, "select_id", choice));
        }
    }

    private static void Invite(PlayingClient player)
    {
        LotteryController lottery = player.Actor.GetLotteryController()!;
        // Free draws come first, each only when its waiting time is over. The tickets are then
        // used up one by one in draws that aren't marked as free.
        if (!lottery.IsDiamondLotteryInCD()) player.Ask("lottery/drop", JsonTree.Create("lottery_id", LotteryController.Diamond, "free", true));
        if (lottery.commonLotteryFreeTimes > 0 && !lottery.IsCommonLotteryInCD()) player.Ask("lottery/drop", JsonTree.Create("lottery_id", LotteryController.Common, "free", true));
        string ticket = ConfigManager.tables.Row<LotteryRow>(LotteryController.Common)!.NeedItem;
        while (player.Actor.GetItemController()!.GetItemCount(ticket) > 0) player.Ask("lottery/drop", JsonTree.Create("lottery_id", LotteryController.Common));
    }

    private static void TryTheSpoon(PlayingClient player)
    {
        player.Ask("jackpot/refreshLuckData"); // as the page does when it opens: beans become tries
        while (player.Actor.GetJackpotController()!.getLuckChance > 0) player.Ask("jackpot/luckDraw", JsonTree.Create("count", 1));
    }

    private static void SeeFriends(PlayingClient player)
    {
        FriendController friends = player.Actor.GetFriendController()!;
        // Requests are agreed to before the friend list is read, so that new friends can be among
        // those whose stamina is taken.
        foreach (string uid in friends.GetFriendRequestList()!.GetKeysArray()) player.Ask("friend/agreeAddFriend", JsonTree.Create("uid", uid));
        foreach (JsonTree friend in friends.GetFriendListBySort().FindAll(friends.IsCanTakeStamina)) player.Ask("friend/takeStamina", JsonTree.Create("uid", friend.GetString("uid")));
    }

    /// <summary>Reads each letter before he takes what is enclosed.</summary>
    private static void TakeLetters(PlayingClient player)
    {
        UIMailBox.ShowMailBox(true);
        player.Game.WaitFor("MailBoxUI");
        // Taking one may bring the next; that waits for another round.
        for (int count = player.Actor.GetMailController()!.mailList.Count; count > 0; count--)
        {
            foreach (string part in (string[])["title_text", "senderName", "text_text"])
            {
                string text = player.Game.TextOf("MailBoxUI", part);
                // An empty text, an unfilled place such as "{0}" or a bare key such as "s_title"
                // fails the test.
                Assert.False(text.Length == 0 || text.Contains('{') || text.StartsWith("s_", StringComparison.Ordinal), $"{part} of a letter says '{text}'");
            }
            player.Game.Run(0.3f);
            // Another may come at the same moment.
            HashSet<string> letters = [.. Letters(player)];
            // True once a letter seen before is gone. From a and b to a, b and c it stays false,
            // as c has only arrived; with b and c it turns true.
            bool IsTaken() => !letters.IsSubsetOf(Letters(player));
            // Each of at most ten passes either closes what covers the mailbox or presses the
            // button. If a press brings nothing within the wait, the next pass tries again; after
            // the last, Until fails with a message.
            for (int presses = 0; presses < 10 && !IsTaken(); presses++)
            {
                if (IsCovered)
                {
                    // News of a new level lies above everything until somebody has read them.
                    player.Game.Press(Key.Enter);
                    player.Game.Run(1);
                }
                else
                {
                    player.Game.Click("MailBoxUI", "take");
                    player.Game.Waits(() => IsTaken() || IsCovered);
                }
            }
            player.Game.Until(IsTaken, what: "the letter's gifts");
        }
    }

    /// <summary>
    /// Nothing in front counts as uncovered. Without a mailbox to compare with, whatever is in
    /// front counts as a cover.
    /// </summary>
    private static bool IsCovered => UIMgr.instance.FrontUI is { } front && front != UIMgr.instance.FindUI("MailBoxUI")?.GetComponent<XUI>();

    private static IEnumerable<string> Letters(PlayingClient player) => player.Actor.GetMailController()!.mailList.Select(static letter => letter.GetString("uid"));

    private static void ReadNews(PlayingClient player)
    {
        bool isThere = false;
        // The list comes through a callback, so game time has to run until it has been called;
        // only then are the ids read.
        player.Actor.GetActivityController()!.SyncAllActivity(_ => isThere = true);
        player.Game.Until(() => isThere, what: "the list of what is on");
        foreach (string id in player.Actor.GetActivityController()!.activityList.GetKeysArray()) player.Ask("activity/viewActivity", JsonTree.Create("activity_id", id));
    }

    private static void TakeRewards(PlayingClient player, TASK_CATEGORY category)
    {
        TaskController tasks = player.Actor.GetTaskController()!;
        // A task can pay several times in a row, so its status and type are read again before each
        // request.
        foreach (JsonTree task in tasks.GetTaskShowList(category, "", isSort: false, includeClosed: false))
            while (task.GetString("status") == "open" && tasks.IsCanTakeReward(task.GetString("type"))) player.Ask("task/takeReward", JsonTree.Create("task_type", task.GetString("type")));
        // Boxes count from 1 and come after the tasks, and the score is read afresh for each. This
        // part runs for both categories.
        for (int box = 1; box <= TaskController.BoxCount; box++)
            if (tasks.DailyIsBoxOpened(box, tasks.dailyScore)) player.Ask("task/openDailyRewardBox", JsonTree.Create("box_id", box));
    }

    private static void AnswerApplicants(PlayingClient player)
    {
        GuildController guild = player.Actor.GetGuildController()!;
        bool isThere = false;
        guild.listRequests(() => isThere = true);
        player.Game.Until(() => isThere, what: "the requests");
        // Every applicant is turned down, which leaves the guild's members as they were.
        foreach (JsonTree request in guild.ReqList) player.Ask("guild/denyRequest", JsonTree.Create("req_uid", request.GetString("uid")));
    }
}
