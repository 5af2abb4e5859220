/*
 * Lets rallies take a sugar mine for their guild and hold it for a time. ForRally and Defenders
 * both turn away from a mine that the party's own guild holds, as it may have been taken while the
 * party was on its way. Win sends the old holder's march home, books the mine for the guild and
 * sets the party on guard until the same moment, and TurnHome gives the mine free.
 */
namespace Dravo.Server.Features;

/// <summary>A sugar mine, which a guild holds until its sugar is loose.</summary>
internal sealed class MineTarget : Target
{
    public override CASTLE_TYPE Type => CASTLE_TYPE.UNION_MINE;

    public override DayLimit? Limit => new(Mine.Trips, World.Tables.Misc.UnionMineTimes, "s_mine_times_used_up");

    public static Destination Of(Mine mine) => new(mine.Uid, CASTLE_TYPE.UNION_MINE, "s_union_mine", mine.Level, mine.Place, Quality: mine.Grade);

    public override Destination? ForRally(PlayerCall call, string uid)
    {
        if (Mine.Find(World, call.Role.Nation, uid) is not { } mine) return null;
        Refusal.When(mine.Holder()?.Gid == call.Player.Text("guild.gid"), "s_mine_is_yours");
        return Of(mine);
    }

    public override JsonTree? Defenders(WorldCall call, Party party) => Find(party) is { } mine && mine.Holder()?.Gid != GuildOf(party) ? mine.Defenders() : null;

    public override string Holder(Party party)
    {
        // A guild may hold the mine without a march. If it is the party's own, its gid is
        // returned, so that Siege says the party was overtaken and not that it came too late;
        // another guild without a march gives "", as if nobody were there.
        if (Find(party)?.Holder() is not var (gid, _, _, march)) return "";
        // Nobody drives his friends away, also those who hold it without a march.
        return march.Length == 0 && gid == GuildOf(party) ? gid : march;
    }

    /// <summary>
    /// A mine that has changed hands isn't gone; Siege notices that by comparing Holder with the
    /// rival it noted at the start.
    /// </summary>
    public override bool IsGone(WorldCall call, Party party) => Find(party) is null;

    public override string Win(SiegeEnd end)
    {
        Mine mine = Find(end.Party)!;
        // Expel does nothing where the old holder had no march there.
        if (mine.Holder() is var (_, _, leader, march)) end.Expel(leader, march, "s_report_mine_taken", [Guild.Of(World, end.Party.Leader.Uid)?.Name ?? end.Party.Leader.Role.Name]);
        DateTime until = end.Call.Now + mine.Hold;
        mine.Take(end.Call, GuildOf(end.Party), until, end.Party.Leader.Uid, end.Party.Uid);
        end.Party.Guard(until, Trees.Of(("union_score", mine.Sugar)));
        // The deed counts for everybody in the party, not just for the leader.
        foreach (PlayerWriter owner in end.Party.Owners) owner.Did("world_map.mine");
        return "s_report_mine_won";
    }

    public override string Lose(SiegeEnd end) => "s_report_mine_lost";

    // Sugar comes out of the ground only at the end.
    public override double Gathered(double time) => 0;

    /// <summary>
    /// The mine may no longer be there when the march turns home; then there is nothing to leave.
    /// </summary>
    public override void TurnHome(WorldCall call, MarchWriter march) => Mine.Find(World, march.Owner.Role.Nation, march.Record.TUid)?.Leave(call, march.Uid);

    private Mine? Find(Party party) => Mine.Find(World, party.Leader.Role.Nation, party.TargetUid);

    private string GuildOf(Party party) => Guild.GidOf(World, party.Leader.Uid);
}
