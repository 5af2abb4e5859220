namespace Dravo.Client;

/// <summary>The player's stable, and what its mounts have taught their rider.</summary>
[ActorComponent(50)]
public sealed class RideController : XActorBehaviour
{
    private static GameTables Tables => ConfigManager.tables;

    private PropController Properties => Object.GetPropController()!;

    public string CurMountID => Properties.GetString("ride");

    public RideRow? CurRide => ConfigManager.tables.Row<RideRow>(CurMountID);

    public int TrainExp => Properties.GetInt("train_exp");

    public override void OnStart()
    {
        base.OnStart();
        foreach (string path in (string[])["ride", "items", "train_exp"]) Properties.SetPropertyChangeEventListener(path, this, _ => CheckHandele());
        CheckHandele();
    }

    /// <summary>The row of the mount of a kind that the player has.</summary>
    public RideRow? GetOwnMount(string kind) => ConfigManager.tables.Row<RideRow>(Properties.GetString($"mount.list.{kind}.id"));

    /// <summary>One mount of each kind, the player's own or the one it would begin with.</summary>
    public List<JsonTree> GetAvailMountList() => [.. Tables.Table<MountTypeRow>().GetKeys().Select(kind => GetOwnMount(kind) ?? Mounts.Next(kind, null, Tables)?.Tree).OfType<JsonTree>()];

    public GrowthStep NextStep(string kind)
    {
        JsonTree host = Object.GetHeroController()!.GetMasterHero()!;
        RideRow? own = GetOwnMount(kind);
        if (Mounts.Next(kind, own, Tables) is not { } next) return new GrowthStep(host, null) { Road = nameof(Mounts) };
        string rides = Localization.Get("s_mount_rides", WidgetEx.Share(TrainExp, next.NeedTrainExp));
        return new GrowthStep(host, () => Belongings.Changed(host, "mounts." + kind, next.Id))
        {
            Road = nameof(Mounts),
            Needs = [.. JsonTree.ToID_CountArray(next.NeedItem)],
            Price = (own ?? next).NeedMoney,
            Text = own is null ? "s_mount_tame" : "s_mount_train",
            Besides = rides,
            Missing = TrainExp >= next.NeedTrainExp ? "" : rides,
        };
    }

    /// <summary>The level of a trick, 0 for one that nobody has taught yet.</summary>
    public int TrickLevel(string skill_id) => Properties.GetInt($"ride_skill.{skill_id}.level");

    public static RdSkillUpgradeRow? GetNextSkill(string skill_id, int level) => ConfigManager.tables.Row<RdSkillUpgradeRow>($"{skill_id}{level + 1:000}");

    private void CheckHandele() => Object.GetGuideController()!.SetRedPromptState("actor.ride",
        CurRide is { } ride && Object.GetFeatureController()!.IsFeatureOpen("MountUI") && NextStep(ride.Type).IsReady);
}

public static partial class SceneObjectComponentEx
{
    public static RideController? GetRideController(this SceneObject o) => o.GetComponent<RideController>();
}
