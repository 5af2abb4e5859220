using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>
/// The places of a nation's ladder, from 0. Neighbours stand there by strength from the first day on; people begin at its end and
/// rise by taking somebody's place.
/// </summary>
internal sealed class LadderPlaces
{
    public const int None = -1;

    private const string Houses = "houses";

    private readonly WorldCall _call;
    private readonly RecordWriter _record;
    private readonly string _list;

    private LadderPlaces(WorldCall call, string nation) => (_call, _record, _list) = (call, call.Shared(ListOf(nation)), ListOf(nation));

    /// <summary>The ranking in which a nation's places stand.</summary>
    public static string ListOf(string nation) => $"ladder:{nation}";

    public int Count => Scores.Count;

    // Points only say who stands before whom.
    private ScoreList Scores => _call.World.Scores[_list];

    public static LadderPlaces Of(WorldCall call, string nation)
    {
        LadderPlaces places = new LadderPlaces(call, nation);
        if (places.Count == 0 || places._record.Int(Houses) != call.World.Village.Size) places.Fill(nation);
        return places;
    }

    public int Find(string uid) => Scores.RankOf(uid);

    /// <summary>Whoever stands there and still exists, the best first.</summary>
    public IEnumerable<(int Place, Role Role)> From(int first, int count)
    {
        for (int place = Math.Max(0, first); place < Count && count > 0; place++)
        {
            if (_call.World.Roles.Find(Scores.Range(place, 1)[0].Uid) is not { } role) continue;
            yield return (place, role);
            count--;
        }
    }

    public int Join(string uid)
    {
        if (Find(uid) is not None and var known) return known;
        _call.SetScore(_list, uid, Count == 0 ? 0 : Scores.Range(Count - 1, 1)[0].Points - 1);
        return Count - 1;
    }

    /// <summary>Gives somebody a place; whoever stands between it and his old one moves down.</summary>
    public void Enter(string uid, int place)
    {
        for (int at = Join(uid); at > place; at--) Swap(uid, Scores.Range(at - 1, 1)[0].Uid);
    }

    /// <summary>Those behind him move up.</summary>
    public void Leave(string uid) => _call.SetScore(_list, uid, null);

    public void Swap(string a, string b)
    {
        (long pointsA, long pointsB) = (Scores.Find(a)!.Value.Points, Scores.Find(b)!.Value.Points);
        _call.SetScore(_list, a, pointsB);
        _call.SetScore(_list, b, pointsA);
    }

    /// <summary>Notes something about the ladder as a whole; true the first time.</summary>
    public bool IsFirst(string what)
    {
        if (_record.Bool(what)) return false;
        _record.Set(what, true);
        return true;
    }

    public void Forget(string what) => _record.Remove(what);

    /// <summary>Whoever runs the server may let more or fewer neighbours live here at any time: those gone make room, new ones begin at the end.</summary>
    private void Fill(string nation)
    {
        foreach (Score one in Scores.Range(0, Count))
            if (!_call.World.Roles.Has(one.Uid)) Leave(one.Uid);
        foreach (Neighbours.Villager one in _call.World.Village.In(nation).All.OrderByDescending(static villager => villager.TeamPower)) Join(one.Role.Uid);
        _record.Set(Houses, _call.World.Village.Size);
    }
}
