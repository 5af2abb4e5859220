namespace Dravo.Server.Features;

/// <summary>Land outside the gates, which is there for two days and yields what it has once.</summary>
internal abstract class LandTarget : Target
{
    public static Destination Of(Land land) => new(land.Uid, land.Type, land.Name, land.Level, land.Place, land.Kind, land.Quality);

    public override Destination? ForTeam(PlayerCall call, string uid, JsonTree team)
    {
        if (!Land.IsUid(uid)) return null;
        // A list of yesterday still shows what is gone.
        Land land = Land.Find(World, call.Role.Nation, uid) ?? throw new Refusal("s_land_empty");
        if (land.Type != Type) return null;
        Refusal.When(LandBook.IsEmpty(World, land), "s_land_empty");
        int above = land.Level - call.Player.Int("level");
        Refusal.When(above > call.Tables.Misc.ResourceMaxLevelDiff, "s_land_too_strong");
        Refusal.When(-above > MostBelow, "s_land_too_weak");
        return Of(land) with { IsNear = IsNear(call, land, team) };
    }

    /// <summary>Levels that it may lie below whoever goes there.</summary>
    protected abstract int MostBelow { get; }

    /// <summary>What else it takes to go there, and whether the team stands before it at once.</summary>
    protected abstract bool IsNear(PlayerCall call, Land land, JsonTree team);

    public override JsonTree? Defenders(WorldCall call, Party party) => IsGone(call, party) ? null : LandView.Defenders(World, Find(party)!);

    public override bool IsGone(WorldCall call, Party party) => Find(party) is not { } land || LandBook.IsEmpty(World, land);

    protected static Land? Find(Party party) => Land.Find(party.Leader, party.TargetUid);
}
