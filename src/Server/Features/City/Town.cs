/*
 * Answers the requests that start, shorten and end building jobs in a castle, and shortens the
 * study of a drill the same way. A job is a few values under a path: TownJobs writes its running
 * flag and end time, and TownTime.LiveOn finishes those whose end has come. So no request raises a
 * level itself: it checks, takes what the step costs, moves the end and then calls Reckon, which
 * lets LiveOn do the rest. Without that last call the change would wait for the next look at the
 * castle.
 */
namespace Dravo.Server.Features;

/// <summary>The castle's buildings: they grow, two at a time, and what is in a hurry costs items or diamonds.</summary>
internal sealed class Town : Module
{
    private const int StudyType = 8;
    private const string BuildersItem = "9";
    private const string StudyItem = "10";

    // What is learned in the buildings follows from their levels.
    public override int Order => -1;

    public override IEnumerable<(string Path, Action<PlayerCall> Answer)> TableRequests => TownBuilding.All.SelectMany(building =>
        new (string, Action<PlayerCall>)[]
        {
            (building.UpgradeUrl, call => Upgrade(call, building)),
            // Whatever has ended is finished before any request.
            (building.CheckUrl, static _ => { }),
            (building.FreeUrl, call => FinishFree(call.Player, building)),
        });

    public override void Prepare(PlayerWriter player)
    {
        foreach (TownBuilding building in TownBuilding.All) player.SetMissing(building.LevelPath, building == TownBuilding.Prison ? 0 : 1);
    }

    public override void PassTime(PlayerWriter player) => TownTime.LiveOn(player);

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        foreach (TownBuilding building in TownBuilding.All)
        {
            int level = Math.Clamp(stage.Place.Whole("building"), 1, player.Tables.Misc.WorldBuildMaxLevel);
            player.Set(building.LevelPath, level);
        }
        // Sample levels don't pass through TownJobs.Raise, which hands out points as the college
        // grows, so the points are set here: level 5 gives 4.
        player.Set("town.college.point", player.Int("town.college.level") - 1);
        // Somebody is always building.
        if (!stage.HasAll) TownJobs.Start(player, TownBuilding.Store.Path, 5400);
    }

    [Endpoint("speed_up/speedUp")]
    private void SpeedUp(PlayerCall call)
    {
        int type = call.Body.GetInt("speed_up_type");
        // The study is no building, so its type is caught before the lookup; an unknown type is
        // refused.
        string path = type == StudyType ? TownJobs.Study : TownBuilding.Find(type)?.Path ?? throw new Refusal("s_error_input");
        // It may have ended on the way; nobody pays for that.
        if (!call.Player.Bool($"{path}.in_cd")) return;
        // Read before anything moves the end, since both the number of items and the price in
        // diamonds follow from it.
        int left = TownJobs.SecondsLeft(call.Player, path);
        switch (call.Body.GetInt("cost_type"))
        {
            case 1:
                Shorten(call.Player, path, left, type == StudyType ? StudyItem : BuildersItem, call.Body.GetSubJsonTree("params"));
                break;
            case 2:
                call.Player.Pay("diamond", type == StudyType ? TownPrices.Study(call.Tables, left) : TownPrices.Upgrade(call.Tables, left));
                TownJobs.End(call.Player, path);
                break;
            default:
                throw new Refusal("s_error_input");
        }
        Reckon(call.Player, path);
    }

    /// <summary>Takes no more items than the job still needs.</summary>
    private static void Shorten(PlayerWriter player, string path, int left, string kind, RequestBody sent)
    {
        (string id, int count) = (sent.GetString("item_id"), sent.GetInt("item_count"));
        ItemRow? row = player.Tables.Row<ItemRow>(id);
        // An unknown item counts as 0 seconds, which the next check refuses.
        int seconds = 60 * (row?.AccelerateMins ?? 0);
        Refusal.Unless(row?.SubType == kind && seconds > 0 && count > 0, "s_error_input");
        Refusal.When(player.CountItem(id) < count, "s_error_no_enough_items");
        // Rounds up: with 100 seconds left and items of 60, five sent become two. Within the last
        // second left is 0, and one item is still taken.
        count = Math.Min(count, Math.Max(1, (left + seconds - 1) / seconds));
        player.TakeItem(id, count);
        // Two items of 60 against 100 seconds put the end 20 seconds into the past, where Reckon
        // finds the job over.
        player.Set($"{path}.cd", TownJobs.EndOf(player, path).AddSeconds(-(double)seconds * count));
    }

    private static void Upgrade(PlayerCall call, TownBuilding building)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature(TownBuilding.Feature);
        Refusal.When(player.Bool(building.GrowingPath), "s_build_is_upgrading");
        Refusal.When(TownJobs.Running(player) >= player.Tables.Misc.CastleBuildingUpgradeQueue, "s_build_queue_full");
        BuildingRow? next = building.After(player.Int(building.LevelPath), player.Tables);
        Refusal.When(next is null, "s_world_build_max");
        // A flat list of pairs, building type and least level: 3, 5, 1, 2 asks for level 5 of type
        // 3 and level 2 of type 1.
        List<int> conditions = next!.PreBuildCondition;
        for (int i = 0; i + 1 < conditions.Count; i += 2)
            Refusal.When(player.Int($"{TownBuilding.Find(conditions[i])?.Path}.level") < conditions[i + 1], "s_build_condition");
        // Comes after the checks above, so an upgrade they refuse has cost nothing.
        foreach (string resource in (ReadOnlySpan<string>)["wood", "water", "crystal"]) player.Pay(resource, next.Tree.GetInt($"{resource}_consume"));
        TownJobs.Start(player, building.Path, next.NeedTime);
        Reckon(player, building.Path);
        call.Reply["cd"] = player.Text($"{building.Path}.cd");
    }

    private static void FinishFree(PlayerWriter player, TownBuilding building)
    {
        // A job that ended before this request is no error.
        if (!player.Bool(building.GrowingPath)) return;
        Refusal.Unless(TownPrices.Upgrade(player.Tables, TownJobs.SecondsLeft(player, building.Path)) == 0, "s_error_no_enough_diamond");
        TownJobs.End(player, building.Path);
        Reckon(player, building.Path);
    }

    /// <summary>Finishes what has ended by now, and tells the client what the rest of a job would cost.</summary>
    private static void Reckon(PlayerWriter player, string path)
    {
        // LiveOn goes first, so that a building just finished shows a price of 0. The study gets
        // no price here, as its path begins differently.
        TownTime.LiveOn(player);
        if (path.StartsWith("town.", StringComparison.Ordinal))
            player.Set($"{path}.cd_diamond", player.Bool($"{path}.in_cd") ? TownPrices.Upgrade(player.Tables, TownJobs.SecondsLeft(player, path)) : 0);
    }
}
