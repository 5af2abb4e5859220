/*
 * Keeps one mount for each kind under mount.list, the id of the ridden one under ride, and the
 * tricks under ride_skill. Notice turns spent stamina into train_exp, and Train spends that with
 * items and money to bring a kind to its next row. Ride picks among the mounts that Train stored,
 * and Teach raises the tricks they brought. The requests call DressHost once their writes are
 * done.
 */
namespace Dravo.Server.Features;

/// <summary>The player's stable: mounts rise by training, carrots and coins, and teach their rider a trick each.</summary>
internal sealed class HeroMounts : Module
{
    private const string Feature = "MountUI";
    private const int HighestTrick = 10;

    public override void Prepare(PlayerWriter player)
    {
        player.SetMissing("mount", Trees.Of(("list", new JsonTree())));
        player.SetMissing("train_exp", 0);
    }

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        if (!player.IsFeatureOpen(Feature)) return;
        foreach (string kind in player.Tables.Table<MountTypeRow>().GetKeys().Take(stage.HasAll ? int.MaxValue : 1))
        {
            JsonTree mount = Mounts.Next(kind, null, player.Tables)!;
            // Next with null gave the first mount. With HasAll the loop runs for rank 3 and 2, so
            // it climbs two more rows; otherwise it does not run. A kind with fewer rows stays at
            // its last.
            for (int rank = stage.HasAll ? 3 : 1; rank > 1; rank--) mount = Mounts.Next(kind, mount, player.Tables) ?? mount;
            player.Set($"mount.list.{kind}.id", mount.GetString("id"));
            player.Set($"ride_skill.{mount.GetString("skill_id")}", Trees.Of(("skill_id", mount.GetString("skill_id")), ("level", 1), ("usable", true)));
            if (player.Text("ride").Length == 0) player.Set("ride", mount.GetString("id"));
        }
        player.Set("train_exp", 5000);
        player.DressHost();
    }

    /// <summary>Whoever spends stamina has been out riding.</summary>
    public override void Notice(PlayerWriter player, Deed deed)
    {
        // The deed's Count is added as it is, so a payment of 6 stamina gives 6 train_exp, and
        // none while the feature is closed.
        if (deed is { Name: Deeds.Paid, Of: "stamina" } && player.IsFeatureOpen(Feature)) player.Add("train_exp", deed.Count);
    }

    [Endpoint("ride/levelup")]
    private void Train(PlayerCall call)
    {
        string kind = Find(call);
        string path = $"mount.list.{kind}.id";
        // Null while the player has no mount of this kind; Next then gives the first one.
        RideRow? present = call.Tables.Row<RideRow>(call.Player.Text(path));
        RideRow next = Mounts.Next(kind, present, call.Tables) ?? throw new Refusal("s_cur_max_ride");
        Refusal.When(call.Player.Int("train_exp") < next.NeedTrainExp, "s_mount_needs_training");
        call.Player.TakeItems(next.NeedItem);
        // Money comes from the row being left, but items and training from the row being reached.
        // For a first mount there is no row to leave, so all three come from the new one.
        call.Player.Pay("money", (present ?? next).NeedMoney);
        call.Player.Add("train_exp", -next.NeedTrainExp);
        call.Player.Set(path, next.Id);
        // The first mount is mounted at once; a ridden one stays ridden when it rises.
        string ridden = call.Player.Text("ride");
        // For a first mount of its kind present is null and the second test fails, so it does not
        // replace a mount of another kind that is being ridden.
        if (ridden.Length == 0 || ridden == present?.Id) call.Player.Set("ride", next.Id);
        string trick = next.SkillId;
        // A trick already known keeps the level it was taught to.
        if (!call.Player.Has($"ride_skill.{trick}")) call.Player.Set($"ride_skill.{trick}", Trees.Of(("skill_id", trick), ("level", 1), ("usable", true)));
        call.Player.DressHost();
        call.Player.Did("mount.train", of: kind);
    }

    [Endpoint("ride/changeMount")]
    private void Ride(PlayerCall call)
    {
        string mount = call.Player.Text($"mount.list.{Find(call)}.id");
        Refusal.When(mount.Length == 0, "s_error_input");
        call.Player.Set("ride", mount);
        call.Player.DressHost();
    }

    [Endpoint("ride/skilllevelup")]
    private void Teach(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        string id = call.Body.GetString("skill_id");
        // The id becomes one part of a dotted path, so a dot in it would lead to another place in
        // the tree.
        Refusal.When(id.Length == 0 || id.Contains('.') || !call.Player.Has($"ride_skill.{id}"), "s_error_input");
        int level = call.Player.Int($"ride_skill.{id}.level") + 1;
        // The key is the id followed by the level to be reached, in at least three digits: id 12
        // going from level 2 to 3 looks up 12003.
        RdSkillUpgradeRow? price = call.Tables.Row<RdSkillUpgradeRow>($"{id}{level:000}");
        // A trick at level 10 asks for 11 and is refused, even if the table has a row for it.
        Refusal.When(price is null || level > HighestTrick, "s_max_level");
        call.Player.TakeItems(price!.Cost);
        call.Player.Pay("money", price.NeedMoney);
        call.Player.Set($"ride_skill.{id}.level", level);
        call.Player.DressHost();
    }

    private static string Find(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        string kind = call.Body.GetString("mount_type");
        return call.Tables.Row<MountTypeRow>(kind) is null ? throw new Refusal("s_error_input") : kind;
    }
}
