/*
 * Handles fields, which the winner's march holds for the land's gathering time. Holder names the
 * march that is there, so that Siege can tell when another one has taken the field during the
 * fight. Win sends the old holder home and books the new one, Finish adds a find for those who
 * stay to the end, and TurnHome gives the field free.
 */
namespace Dravo.Server.Features;

/// <summary>A field on which the winners gather for some hours, until somebody drives them away.</summary>
internal sealed class FieldTarget : LandTarget
{
    public override CASTLE_TYPE Type => CASTLE_TYPE.RESOURCE;

    protected override int MostBelow => World.Tables.Misc.ResourceMinLevelDiff;

    // Whoever gathers there already has shown the way.
    protected override bool IsNear(PlayerCall call, Land land, JsonTree team) => LandBook.Holder(World, land) is not null;

    public override string Holder(Party party) => Find(party) is { } land ? LandBook.Holder(World, land)?.March ?? "" : "";

    public override string Win(SiegeEnd end)
    {
        Land land = Find(end.Party)!;
        if (LandBook.Holder(World, land) is { } holder)
        {
            end.Enemy = holder.Uid;
            // The old holder goes before Hold books the new one. Expel does nothing if his march
            // no longer stands guard.
            end.Expel(holder.Uid, holder.March, "s_report_field_taken", [land.Name, $"{land.Level}", end.Party.Leader.Role.Name]);
        }
        DateTime until = end.Call.Now + land.Gathering;
        // The march and the land book get the same end, so that both agree on how long the field
        // is held.
        end.Party.Guard(until, Trees.Of((land.Kind, land.Yield)));
        LandBook.Hold(end.Call, land, end.Party.Leader.Uid, end.Party.Uid, until);
        end.Party.Leader.Did("world_map.field", of: land.Kind);
        return "s_report_field_won";
    }

    public override string Lose(SiegeEnd end)
    {
        // Without a holder the fight was against the field's own guards, or the land has gone
        // since; then the report names no enemy.
        if (Find(end.Party) is not { } land || LandBook.Holder(World, land) is not { } holder) return "s_report_field_guarded";
        end.Enemy = holder.Uid;
        return "s_report_field_lost";
    }

    /// <summary>Whoever stays to the end finds something beside what grows there: the same whenever somebody looks.</summary>
    public override void Finish(MarchWriter march)
    {
        int level = march.Record.TLevel;
        // Both ends of a band belong to it: [4, 6] fits levels 4, 5 and 6. A row whose Level isn't
        // a pair is passed over.
        CastleResourceRow? band = march.Owner.Tables.Rows<CastleResourceRow>().FirstOrDefault(row => row.Type == (int)Type && row.Level is [var lowest, var highest] && lowest <= level && level <= highest);
        // The dice are seeded with the march's Uid, which makes the draw repeatable. Without a
        // band or a draw the march's items stay as they are.
        if (band is not null && march.Owner.Draw(band.Tree.GetStringList($"{march.Record.TResourceType}_items"), new Dice(Neighbours.Lots.Mix(0, march.Uid))) is var (item, count)) march.Items = Trees.Of((item, count));
    }

    public override void TurnHome(WorldCall call, MarchWriter march)
    {
        if (Land.Find(march.Owner, march.Record.TUid) is { } land) LandBook.Leave(call, land, march.Uid);
    }
}
