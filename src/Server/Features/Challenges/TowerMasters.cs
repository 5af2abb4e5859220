using Dravo.Server.Neighbours;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>The fastest climber of each floor in a nation. Where no player was yet, a neighbour sits on the chair.</summary>
internal static class TowerMasters
{
    private const float FastestNeighbour = 24;
    private const float SlowestNeighbour = 58;

    /// <summary>The master as the tower's screen reads him; null when nobody has come so far.</summary>
    public static JsonTree? Of(PlayerCall call, int floor)
    {
        if (Holder(call, floor) is not { } holder || call.World.Roles.Find(holder.Uid) is not { } role) return null;
        return Trees.Of(("uid", role.Uid), ("name", role.Name), ("nation_id", role.Nation), ("head_id", role.HeadId), ("use_time", holder.Time));
    }

    /// <summary>Takes the chair for whoever was faster than its master.</summary>
    public static void Claim(PlayerCall call, int floor, float time)
    {
        if (Holder(call, floor) is { } holder && holder.Time <= time) return;
        Book(call).Set($"{floor}", Trees.Of(("uid", call.Player.Uid), ("time", time)));
    }

    private static (string Uid, float Time)? Holder(PlayerCall call, int floor)
    {
        RecordWriter book = Book(call);
        string uid = book.Text($"{floor}.uid");
        if (call.World.Roles.Find(uid)?.Nation == call.Role.Nation) return (uid, book.Float($"{floor}.time"));
        IReadOnlyList<Standing> neighbours = call.World.Village.In(call.Role.Nation).Board(Tower.Mode);
        // The board is sorted, so whoever has come so far stands before everybody who hasn't.
        int able = neighbours.TakeWhile(one => one.Score >= floor).Count();
        if (able == 0) return null;
        ulong lot = Lots.Mix(Lots.Mix(0, call.Role.Nation), (ulong)floor);
        return (neighbours[(int)(lot % (ulong)able)].Uid, FastestNeighbour + (SlowestNeighbour - FastestNeighbour) * (float)Lots.Fraction(Lots.Mix(lot, "time")));
    }

    private static RecordWriter Book(PlayerCall call) => call.Shared($"tower:{call.Role.Nation}");
}
