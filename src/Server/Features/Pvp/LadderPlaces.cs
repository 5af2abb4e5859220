using System.Globalization;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>
/// The places of a nation's ladder, from 0. Neighbours stand there by strength from the first day on; people begin at its end and
/// rise by taking somebody's place.
/// </summary>
internal sealed class LadderPlaces
{
    public const int None = -1;

    private readonly WorldCall _call;
    private readonly RecordWriter _record;

    private LadderPlaces(WorldCall call, RecordWriter record) => (_call, _record) = (call, record);

    public int Count => _record.Int("count");

    public static LadderPlaces Of(WorldCall call, string nation)
    {
        LadderPlaces places = new LadderPlaces(call, call.Shared($"ladder:{nation}"));
        if (!places._record.Has("count")) places.Fill(nation);
        return places;
    }

    public string At(int place) => _record.Text($"at.{place}");

    public int Find(string uid) => _record.Int($"of.{uid}", None);

    /// <summary>Whoever stands there and still exists, the best first.</summary>
    public IEnumerable<(int Place, Role Role)> From(int first, int count)
    {
        for (var place = Math.Max(0, first); place < Count && count > 0; place++)
        {
            if (_call.World.Roles.Find(At(place)) is not { } role) continue;
            yield return (place, role);
            count--;
        }
    }

    public int Join(string uid)
    {
        if (Find(uid) is not None and var known) return known;
        var place = Count;
        Put(uid, place);
        _record.Set("count", place + 1);
        return place;
    }

    /// <summary>Gives somebody a place; whoever stands between it and his old one moves down.</summary>
    public void Enter(string uid, int place)
    {
        var at = Join(uid);
        for (; at > place; at--) Put(At(at - 1), at);
        Put(uid, at);
    }

    /// <summary>Those behind him move up.</summary>
    public void Leave(string uid)
    {
        if (Find(uid) is not (>= 0 and var place)) return;
        for (; place < Count - 1; place++) Put(At(place + 1), place);
        _record.Remove($"at.{place}");
        _record.Remove($"of.{uid}");
        _record.Set("count", place);
    }

    public void Swap(string a, string b)
    {
        var (placeA, placeB) = (Find(a), Find(b));
        Put(a, placeB);
        Put(b, placeA);
    }

    /// <summary>Notes something about the ladder as a whole; true the first time.</summary>
    public bool IsFirst(string what)
    {
        if (_record.Bool(what)) return false;
        _record.Set(what, true);
        return true;
    }

    public void Forget(string what) => _record.Remove(what);

    private void Fill(string nation)
    {
        JsonTree at = new JsonTree(), of = new JsonTree();
        foreach (Neighbours.Villager villager in _call.World.Village.In(nation).All.OrderByDescending(villager => villager.TeamPower))
        {
            of[villager.Role.Uid] = at.Count;
            at[at.Count.ToString(CultureInfo.InvariantCulture)] = villager.Role.Uid;
        }
        _record.Set("count", at.Count);
        _record.Set("at", at);
        _record.Set("of", of);
    }

    private void Put(string uid, int place)
    {
        _record.Set($"at.{place}", uid);
        _record.Set($"of.{uid}", place);
    }
}
