using Dravo.Tests.Heroes;

namespace Dravo.Tests.City;

/// <summary>The red points of the hub in the morning: few enough to follow, and gone when they were followed.</summary>
[Collection("client"), TakesLong]
public sealed class MorningPointTests
{
    /// <summary>What a player does behind each button that has a point.</summary>
    private static readonly Dictionary<string, Action<PlayingClient>> s_ways = new()
    {
        ["Hero"] = FollowHeroes,
        ["Item"] = OpenBoxes,
        ["Lottery"] = Invite,
        ["Friend"] = SeeFriends,
        ["mail_box"] = TakeLetters,
        ["SignIn"] = static player => player.Ask("signin/signin"),
        ["Activity"] = ReadNews,
        ["Daily"] = static player => TakeRewards(player, TASK_CATEGORY.DAILY_TASK),
        ["Target"] = static player => TakeRewards(player, TASK_CATEGORY.ACHIEVEMENT),
        ["Guild"] = AnswerApplicants,
    };

    [Theory]
    [InlineData(SamplePlayer.New, 5)]
    [InlineData(SamplePlayer.Middle, 8)]
    [InlineData(SamplePlayer.Complete, 10)]
    public void A_morning_has_few_points_and_each_can_be_followed(string stage, int most)
    {
        using PlayingClient player = new PlayingClient(stage);
        player.WakeUp();
        player.Game.Run(6); // some points look at the clock every few seconds
        List<string> morning = Points();
        Assert.True(morning.Count <= most, string.Join(' ', morning));
        // What is taken may open something else, but that comes to an end.
        for (int round = 0; Points() is { Count: > 0 } points; round++)
        {
            Assert.True(round < 12, $"no end: {string.Join(' ', points)}");
            foreach (string point in points) s_ways[point](player);
            UIMgr.instance.ResetAllUI();
            UIMgr.instance.ShowUI("MainUI");
            player.Game.Run(6);
        }
    }

    private static List<string> Points() => [.. Below(UIMgr.instance.FindUI("MainUI")!).Where(static o => o.Name == "point" && o.ActiveInHierarchy).Select(static o => NameOf(o.Parent!))];

    private static IEnumerable<SceneObject> Below(SceneObject o) => o.Children.SelectMany(Below).Prepend(o);

    private static string NameOf(SceneObject o) => o.Name.Length > 0 ? o.Name : NameOf(o.Parent!);

    private static void FollowHeroes(PlayingClient player)
    {
        RedPointTests.FollowAll(player);
        foreach (ObjectRow guest in player.Actor.GetHeroController()!.GetNoActivateHeros(static _ => true))
            if (player.Actor.GetGuideController()!.IsNeedHandle($"actor.hero.{guest.Id}.activate")) player.Ask("hero/activate", JsonTree.Create("id", guest.Id));
    }

    private static void OpenBoxes(PlayingClient player)
    {
        foreach (JsonTree box in player.Actor.GetItemController()!.GetItems(ITEM_TYPE.ANY).FindAll(ItemController.IsBox))
        {
            (string id, int count) = (box.GetString("id"), box.GetInt("count"));
            if (ConfigManager.tables.Row<ItemRow>(id)!.SpecialBoxItem is not [{ } choice, ..]) player.Ask("item/openRandomBox", JsonTree.Create("item_id", id, "count", count));
            else
                for (; count > 0; count--) player.Ask("item/openRewardBox", JsonTree.Create("item_id", id, "select_id", choice));
        }
    }

    private static void Invite(PlayingClient player)
    {
        LotteryController lottery = player.Actor.GetLotteryController()!;
        if (!lottery.IsDiamondLotteryInCD()) player.Ask("lottery/drop", JsonTree.Create("lottery_id", LotteryController.Diamond, "free", true));
        if (lottery.commonLotteryFreeTimes > 0 && !lottery.IsCommonLotteryInCD()) player.Ask("lottery/drop", JsonTree.Create("lottery_id", LotteryController.Common, "free", true));
        string ticket = ConfigManager.tables.Row<LotteryRow>(LotteryController.Common)!.NeedItem;
        while (player.Actor.GetItemController()!.GetItemCount(ticket) > 0) player.Ask("lottery/drop", JsonTree.Create("lottery_id", LotteryController.Common));
    }

    private static void SeeFriends(PlayingClient player)
    {
        FriendController friends = player.Actor.GetFriendController()!;
        foreach (string uid in friends.GetFriendRequestList()!.GetKeysArray()) player.Ask("friend/agreeAddFriend", JsonTree.Create("uid", uid));
        foreach (JsonTree friend in friends.GetFriendListBySort().FindAll(friends.IsCanTakeStamina)) player.Ask("friend/takeStamina", JsonTree.Create("uid", friend.GetString("uid")));
    }

    private static void TakeLetters(PlayingClient player)
    {
        MailController mails = player.Actor.GetMailController()!;
        bool isThere = false;
        mails.GetMailList(() => isThere = true);
        player.Game.Until(() => isThere, what: "the letters");
        foreach (JsonTree mail in mails.mailList) player.Ask("mail/takeMail", JsonTree.Create("mail_uid", mail.GetString("uid")));
    }

    private static void ReadNews(PlayingClient player)
    {
        bool isThere = false;
        player.Actor.GetActivityController()!.SyncAllActivity(_ => isThere = true);
        player.Game.Until(() => isThere, what: "the list of what is on");
        foreach (string id in player.Actor.GetActivityController()!.activityList.GetKeysArray()) player.Ask("activity/viewActivity", JsonTree.Create("activity_id", id));
    }

    private static void TakeRewards(PlayingClient player, TASK_CATEGORY category)
    {
        TaskController tasks = player.Actor.GetTaskController()!;
        foreach (JsonTree task in tasks.GetTaskShowList(category, "", isSort: false, includeClosed: false))
            while (task.GetString("status") == "open" && tasks.IsCanTakeReward(task.GetString("type"))) player.Ask("task/takeReward", JsonTree.Create("task_type", task.GetString("type")));
        for (int box = 1; box <= TaskController.BoxCount; box++)
            if (tasks.DailyIsBoxOpened(box, tasks.dailyScore)) player.Ask("task/openDailyRewardBox", JsonTree.Create("box_id", box));
    }

    private static void AnswerApplicants(PlayingClient player)
    {
        GuildController guild = player.Actor.GetGuildController()!;
        bool isThere = false;
        guild.listRequests(() => isThere = true);
        player.Game.Until(() => isThere, what: "the requests");
        foreach (JsonTree request in guild.ReqList) player.Ask("guild/denyRequest", JsonTree.Create("req_uid", request.GetString("uid")));
    }
}
