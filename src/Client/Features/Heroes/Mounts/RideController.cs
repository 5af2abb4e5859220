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
        Properties.SetPropertyChangeEventListener(["ride", "items", "train_exp", "money"], this, CheckHandele);
        CheckHandele();
    }

    /// <summary>The level of the player's mount of a kind; none while he has no such mount.</summary>
    public RideRow? GetOwnMount(string mount_type) => Tables.Row<RideRow>(Properties.GetString($"mount.list.{mount_type}.id"));

    public bool IsOwnMount(string mount_type) => GetOwnMount(mount_type) is not null;

    /// <summary>One mount of each kind, the player's own or the one it would begin with.</summary>
    public List<RideRow> GetAvailMountList() => [.. Tables.Table<MountTypeRow>().GetKeys().Select(kind => GetOwnMount(kind) ?? Mounts.Next(kind, null, Tables)).OfType<RideRow>()];

    /// <summary>What a mount becomes next; itself at its last level.</summary>
    public static RideRow GetNextLevelCfg(RideRow mount) => Mounts.Next(mount.Type, mount, Tables) ?? mount;

    /// <summary>What all mounts of the player give.</summary>
    /// <param name="mount_type">The mount that is one level further in this, or there at all; empty for none.</param>
    public JsonTree GetMountCP(string mount_type)
    {
        JsonTree sum = new JsonTree();
        foreach (string kind in Tables.Table<MountTypeRow>().GetKeys())
        {
            RideRow? mount = GetOwnMount(kind);
            if (kind == mount_type) mount = Mounts.Next(kind, mount, Tables) ?? mount;
            sum.AddNumberic(mount?.NCp, keepPositiveInt: true);
        }
        return sum;
    }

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

    /// <summary>Whether any mount has taught a trick.</summary>
    public bool isActiveSkill() => Properties.GetSubJsonTree("ride_skill") is { Count: > 0 };

    /// <summary>The tricks that mounts have taught; none before the first.</summary>
    public List<JsonTree>? GetRideSkillLists() =>
        isActiveSkill() ? [.. Properties.GetSubJsonTree("ride_skill")!.GetKeys().Select(GetSkillProp).OfType<JsonTree>()] : null;

    public JsonTree? GetSkillProp(string skill_id)
    {
        if (Properties.GetSubJsonTree($"ride_skill.{skill_id}") is not { } skill)
        {
            Log.Error("fail to find skill");
            return null;
        }
        skill.prototype ??= Tables.Row<SkillRow>(skill_id);
        return skill;
    }

    /// <summary>A trick that was taught; an empty record for any other.</summary>
    public JsonTree GetSkillByID(string skill_id) => GetRideSkillLists()?.Find(skill => skill.GetString("skill_id") == skill_id) ?? new JsonTree();

    /// <summary>What the next level of a trick takes; none at the last one.</summary>
    public static RdSkillUpgradeRow? GetNextSkill(SkillRecord skill) => Tables.Row<RdSkillUpgradeRow>($"{skill.SkillId}{skill.Level + 1:000}");

    /// <summary>Tames a mount or trains it.</summary>
    public void UpgradeRide(string mount_type, Action cb) => Server.Ask("/ride/levelup", JsonTree.Create("mount_type", mount_type), cb);

    public void ChangeMount(string mount_type, Action cb) => Server.Ask("/ride/changeMount", JsonTree.Create("mount_type", mount_type), cb);

    public void UpgradeRideSkill(string skill_id, Action cb) => Server.Ask("/ride/skilllevelup", JsonTree.Create("skill_id", skill_id), cb);

    /// <summary>Whether the ridden mount can be trained.</summary>
    public bool IsNeedHandle() => CurRide is { } ride && Object.GetFeatureController()!.IsFeatureOpen("MountUI") && NextStep(ride.Type).IsReady;

    public void CheckHandele() => Object.GetGuideController()!.SetRedPromptState("actor.ride", IsNeedHandle());
}

public static partial class SceneObjectComponentEx
{
    public static RideController? GetRideController(this SceneObject o) => o.GetComponent<RideController>();
}
