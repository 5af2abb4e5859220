namespace Dravo.Server.Features;

/// <summary>
/// Quests of the day and achievements. Everything that is done counts at once, but a player sees only a few quests of the day at
/// a time: when one is finished and its reward taken, the next one steps forward with what was done for it already.
/// </summary>
internal sealed class Quests : Module
{
    private const int ShownAtATime = 3;
    private const int Daily = 2;
    private const int Boxes = 3;
    private const string Open = "open";
    private const string Over = "over";
    private const string Score = "daily_active.score";

    /// <summary>What was done today for quests that are not shown yet.</summary>
    private const string Waiting = $"{PlayerWriter.Hidden}.quests";

    private const string AllDone = $"{PlayerWriter.Hidden}.all_quests";

    private List<(string Id, QuestTypeRow Row)> DailyTypes => field ??= Types().Where(static type => IsDaily(type.Row)).ToList();

    /// <summary>The quests that days consist of, in their order.</summary>
    private List<(string Type, QuestRow Task)> OfDays => field ??= DailyTypes.Where(static type => type.Row.Deed.Length > 0)
        .Select(type => (type.Id, Task: World.Tables.Need<QuestRow>(type.Row.FirstTask))).OrderBy(static type => type.Task.ShowOrder).ToList();

    /// <summary>Achievements that the record itself answers, by what stands in place of a deed.</summary>
    private static readonly Dictionary<string, Func<PlayerWriter, JsonTree, int>> s_states = new()
    {
        ["=level"] = static (player, _) => player.Int("level"),
        ["=heroes"] = static (player, _) => player.Keys("hero").Count,
        ["=guild"] = static (player, _) => player.Text("guild.gid").Length > 0 ? 1 : 0,
        ["=level_won"] = static (player, task) => CampaignLevel.Find(player, task.GetString("target_id"))?.IsPassed == true ? 1 : 0,
    };

    // What others give a new player must be there before it is counted.
    public override int Order => 50;

    public override void Prepare(PlayerWriter player)
    {
        foreach ((string type, QuestTypeRow row) in Types().Where(static type => !IsDaily(type.Row)))
            if (!player.Has($"tasks.{type}")) Begin(player, type, row, 0);
            // There is more to do than when he had done it all.
            else if (TaskOf(player, type).Next is { Length: > 0 } next && player.Text($"tasks.{type}.status") == Over)
            {
                player.Set($"tasks.{type}.status", Open);
                GoOn(player, type, row, next);
            }
        if (!player.Has("daily_active.box.1")) CloseBoxes(player);
        ShowNext(player);
    }

    public override void StartDay(PlayerWriter player)
    {
        SendWhatWasLeft(player);
        foreach ((string type, _) in DailyTypes)
        {
            if (Find(player, type) is not { } quest) continue;
            if (quest.GetInt("avail_times") > 0) player.Set($"tasks.{type}.status", Open);
            else player.Remove($"tasks.{type}");
        }
        player.Remove(Waiting);
        CloseBoxes(player);
        ShowNext(player);
    }

    public override void Notice(PlayerWriter player, Deed deed)
    {
        foreach ((string type, QuestTypeRow row) in Types())
        {
            string counted = row.Deed;
            // What was reached stays so until its reward is taken, also when a guild is left meanwhile.
            if (counted.StartsWith('=') && !IsReached(player, type)) Read(player, type, row);
            else if (counted == deed.Name && (row.Of is { Length: 0 } || row.Of == deed.Of)) Count(player, type, row, deed.Count);
        }
        if (deed.Name == Deeds.LevelUp) ShowNext(player);
    }

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        player.Did("mainline.win", 3);
        player.Did("lottery");
        player.Did("hero.memory", 12);
        player.Did("friend.new", 2);
        if (player.Text("tasks.1001.status") == Open) Take(player, "1001");
    }

    [Endpoint("task/takeReward")]
    private void TakeReward(PlayerCall call) => Take(call.Player, call.Body.GetString("task_type"));

    [Endpoint("task/openDailyRewardBox")]
    private void OpenBox(PlayerCall call)
    {
        int box = call.Body.GetInt("box_id");
        Refusal.Unless(box is >= 1 and <= Boxes, "s_error_input");
        Refusal.Unless(IsBoxReady(call.Player, box), "s_no_enough_daily_score");
        call.Player.Set($"daily_active.box.{box}.status", true);
        call.Player.GiveReward(call.Player.Tree($"daily_active.box.{box}.reward")!);
    }

    /// <summary>The store tells nobody whether somebody has rated the game, so the client says so itself.</summary>
    [Endpoint("task/inc_task_progress")]
    private void CountRating(PlayerCall call) => CountOutside(call, call.Body.GetString("task_type"), "600");

    [Endpoint("task/incTaskProgress")]
    private void CountSharing(PlayerCall call) => CountOutside(call, $"{call.Body.GetInt("task_type")}", "500", "510");

    /// <summary>A card that pays out once a day for so many days more.</summary>
    public static void AddCard(PlayerWriter player, string type)
    {
        QuestTypeRow row = player.Tables.Need<QuestTypeRow>(type);
        if (!player.Has($"tasks.{type}")) Begin(player, type, row, 0);
        player.Add($"tasks.{type}.avail_times", row.MaxAvailTimes);
        player.Did(Deeds.CardBought, of: type);
    }

    [TesterCommand("addMonthCard")]
    private static void AddCard(PlayerCall call)
    {
        Refusal.Unless(call.Body.GetString("id") is QuestTypeRow.MonthCard or QuestTypeRow.SuperMonthCard, "s_error_input");
        AddCard(call.Player, call.Body.GetString("id"));
    }

    /// <summary>Tells everybody the deed that a quest waits for, as often as it needs.</summary>
    [TesterCommand("doQuest")]
    private static void Do(PlayerCall call)
    {
        QuestTypeRow? row = call.Tables.Row<QuestTypeRow>(call.Body.GetString("id"));
        Refusal.Unless(row is not null && call.Player.Has($"tasks.{call.Body.GetString("id")}"), "s_error_input");
        call.Player.Did(row!.Deed, TaskOf(call.Player, call.Body.GetString("id")).TargetValue, row.Of);
    }

    [TesterCommand("did")]
    private static void Tell(PlayerCall call) => call.Player.Did(call.Body.GetString("id"), Math.Max(1, call.Body.GetInt("count", 1)), call.Body.GetString("of"));

    private static void CountOutside(PlayerCall call, string type, params ReadOnlySpan<string> allowed)
    {
        Refusal.Unless(allowed.Contains(type), "s_error_input");
        call.Player.Set($"tasks.{type}.value", 1);
    }

    private void Take(PlayerWriter player, string type)
    {
        QuestTypeRow? row = player.Tables.Row<QuestTypeRow>(type);
        Refusal.Unless(row is not null && player.Text($"tasks.{type}.status") == Open, "s_error_input");
        QuestRow task = TaskOf(player, type);
        Refusal.Unless(IsToday(task, player.Int("level"), player.Int("vip_level"), World.Clock.LocalNow), "s_error_input");
        Refusal.Unless(!task.NeedFacebook && player.Int($"tasks.{type}.value") >= task.TargetValue, "s_error_input");
        Refusal.Unless(QuestLimits.IsRightTime(task, World.Clock.LocalNow), "s_not_right_time");
        if (row!.MaxAvailTimes > 0)
        {
            Refusal.Unless(player.Int($"tasks.{type}.avail_times") > 0, "s_error_input");
            player.Add($"tasks.{type}.avail_times", -1);
        }
        if (IsDaily(row)) player.Set($"tasks.{type}.status", "taken");
        else GoOn(player, type, row, task.Next);
        player.Add(Score, task.Points);
        OpenBoxes(player);
        player.GiveReward(QuestRewards.For(player.Tables, task, player.Int("level")));
        ShowNext(player);
        if (IsDaily(row) && !OfToday(player).Any(other => player.Text($"tasks.{other}.status") == Open) && player.AddToday(AllDone) == 1) player.Did("quests.all");
    }

    private void GoOn(PlayerWriter player, string type, QuestTypeRow row, string next)
    {
        if (next.Length == 0)
        {
            player.Set($"tasks.{type}.status", Over);
            return;
        }
        player.Set($"tasks.{type}.cur_task", next);
        Read(player, type, row);
    }

    private static void Begin(PlayerWriter player, string type, QuestTypeRow row, int value)
    {
        player.Set($"tasks.{type}", Trees.Of(("type", type), ("cur_task", row.FirstTask), ("value", value), ("status", Open)));
        Read(player, type, row);
    }

    /// <summary>Brings quests of today forward until enough of them are to be seen. Meals are there all day and show themselves at their hour.</summary>
    private void ShowNext(PlayerWriter player)
    {
        List<string> today = OfToday(player);
        int shown = today.Count(type => IsOpen(player, type));
        foreach (string type in today.Where(type => Find(player, type) is null).TakeWhile(_ => shown++ < ShownAtATime).ToList())
            Begin(player, type, player.Tables.Need<QuestTypeRow>(type), player.Int($"{Waiting}.{type}"));
        foreach ((string type, QuestTypeRow row) in DailyTypes)
            if (IsMeal(row) && Find(player, type) is null) Begin(player, type, row, 0);
    }

    /// <summary>The quests that a player's day consists of, in their order.</summary>
    private List<string> OfToday(PlayerWriter player)
    {
        (int level, int vip, DateTimeOffset now) = (player.Int("level"), player.Int("vip_level"), World.Clock.LocalNow);
        return OfDays.FindAll(one => IsToday(one.Task, level, vip, now)).ConvertAll(static one => one.Type);
    }

    private static bool IsToday(QuestRow task, int level, int vip, DateTimeOffset now) =>
        QuestLimits.IsQualified(task, level, vip) && QuestLimits.IsRightWeekDay(task.OpenWeekDay, now);

    private void Count(PlayerWriter player, string type, QuestTypeRow row, int count)
    {
        if (IsOpen(player, type)) player.Add($"tasks.{type}.value", count);
        else if (Find(player, type) is null && QuestLimits.IsRightWeekDay(player.Tables.Need<QuestRow>(row.FirstTask).OpenWeekDay, World.Clock.LocalNow))
            player.Add($"{Waiting}.{type}", count);
    }

    private static void Read(PlayerWriter player, string type, QuestTypeRow row)
    {
        if (player.Has($"tasks.{type}") && s_states.TryGetValue(row.Deed, out Func<PlayerWriter, JsonTree, int>? state))
            player.Set($"tasks.{type}.value", state(player, TaskOf(player, type)));
    }

    /// <summary>What was finished yesterday and not taken comes by mail, so that nothing is lost.</summary>
    private void SendWhatWasLeft(PlayerWriter player)
    {
        List<JsonTree> left = [];
        int room = ShownAtATime;
        List<(string Type, QuestRow Task)> yesterday = OfYesterday(player);
        foreach ((string type, QuestRow task) in yesterday)
        {
            bool isShown = Find(player, type) is not null;
            // One that is done would have made room for the next.
            if (!isShown && room == 0) break;
            if (player.Int(isShown ? $"tasks.{type}.value" : $"{Waiting}.{type}") < task.TargetValue)
            {
                room--;
                continue;
            }
            left.Add(QuestRewards.For(player.Tables, task, player.Int("level")));
            player.Add(Score, task.Points); // they may open a box
        }
        if (left.Count > 0 && left.Count == yesterday.Count) player.Did("quests.all");
        for (int box = 1; box <= Boxes; box++)
            if (IsBoxReady(player, box)) left.Add(player.Tree($"daily_active.box.{box}.reward")!);
        if (left.Count == 0) return;
        int Sum(string amount) => left.Sum(reward => reward.GetInt(amount, 0));
        player.SendMail("quests", ("money", Sum("money")), ("diamond", Sum("diamond")), ("exp", Sum("exp")), ("vip_exp", Sum("vip_exp")),
            ("item_list", left.SelectMany(static reward => reward.GetStringList("item_list").Concat(reward.GetStringList("item"))).ToList()));
    }

    /// <summary>Whatever was not taken of the day that has ended: first what was shown, then what would have come, in its order.</summary>
    private List<(string Type, QuestRow Task)> OfYesterday(PlayerWriter player)
    {
        (int level, int vip) = (player.Int("level"), player.Int("vip_level"));
        return
        [
            .. OfDays.Where(one => IsOpen(player, one.Type)),
            .. OfDays.Where(one => Find(player, one.Type) is null && QuestLimits.IsQualified(one.Task, level, vip)
                && (one.Task.OpenWeekDay.Count == 0 || player.Has($"{Waiting}.{one.Type}"))),
        ];
    }

    private static bool IsBoxReady(PlayerWriter player, int box) =>
        player.Has($"daily_active.box.{box}.reward") && !player.Bool($"daily_active.box.{box}.status") && player.Int(Score) >= NeededScore(player, box);

    private static void OpenBoxes(PlayerWriter player)
    {
        for (int box = 1; box <= Boxes; box++)
            if (IsBoxReady(player, box)) player.Set(OpenedWith(box), NeededScore(player, box));
    }

    private static int NeededScore(PlayerWriter player, int box) =>
        QuestLimits.NeededScore(player.Tables.Row<DailyActiveRewardRow>(box), player.Int("level"), player.Int(OpenedWith(box)));

    private static string OpenedWith(int box) => $"daily_active.box.{box}.score";

    private static void CloseBoxes(PlayerWriter player)
    {
        player.Set(Score, 0);
        for (int box = 1; box <= Boxes; box++)
            player.Set($"daily_active.box.{box}", Trees.Of(("status", false), ("reward", player.Tables.Need<DailyActiveRewardRow>($"{box}").Reward)));
    }

    private static bool IsReached(PlayerWriter player, string type) => Find(player, type) is { } quest && quest.GetInt("value") >= TaskOf(player, type).TargetValue;

    /// <summary>What the record says of a quest; null for one that hasn't begun. No path is built for it, since each deed and each day asks for all of them.</summary>
    private static JsonTree? Find(PlayerWriter player, string type) => player.Tree("tasks")?.GetSubJsonTree(type);

    private static bool IsOpen(PlayerWriter player, string type) => Find(player, type)?.GetString("status") == Open;

    /// <summary>The step at which somebody is.</summary>
    private static QuestRow TaskOf(PlayerWriter player, string type) => player.Tables.Need<QuestRow>(Find(player, type)?.GetString("cur_task") ?? "");

    private static bool IsDaily(QuestTypeRow row) => row.Category == Daily;

    private static bool IsMeal(QuestTypeRow row) => IsDaily(row) && row.Deed.Length == 0 && row.MaxAvailTimes == 0;

    private IEnumerable<(string Id, QuestTypeRow Row)> Types()
    {
        foreach (QuestTypeRow row in World.Tables.Rows<QuestTypeRow>()) yield return (row.Id, row);
    }
}
