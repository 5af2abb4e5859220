using System.Globalization;
using Dravo.Server.Neighbours;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>
/// One zone of the Grand Cup as it stands in the record that all share: the week it is in, who has signed up, the bracket with its
/// 31 places, the last finished one, and how far everybody has ever come.
/// </summary>
internal sealed class CupZone(WorldCall call, string id)
{
    public const int Champion = 31;

    /// <summary>Everybody's score before the first match.</summary>
    public const int BaseScore = 100;

    /// <summary>Of a place: nobody has won it yet, the winner came from the upper or the lower one before it, nobody is there, it is being fought for.</summary>
    public const int Open = 0, WonByA = 1, WonByB = 2, Empty = 3, Fought = 4;

    private const int Seats = 16;
    private const int FewestEntrants = 24;
    private const double ShareOfNeighbours = 0.7;
    private const int MostWon = 150;

    private static readonly int[] s_seeds = [1, 16, 8, 9, 4, 13, 5, 12, 2, 15, 7, 10, 3, 14, 6, 11];
    private static readonly string[] s_places = ["champion", "second", "four", "eight", "sixteen"];

    private readonly RecordWriter _record = call.Shared($"cup:{id}");

    public string Id => id;

    /// <summary>Weeks since the calendar began, which was a Monday.</summary>
    public int Week => _record.Int("week");

    /// <summary>0 until the bracket is drawn, 1 to 4 while it is fought, 5 when there is a champion.</summary>
    public int Round => _record.Int("round");

    public JsonTree Sixteen => Bracket("sixteen");

    public JsonTree History => Bracket("history");

    public List<string> Signed => _record.Keys("signed");

    /// <summary>Those who take part, or will as soon as the week before is over.</summary>
    public int Entrants => Signed.Count + _record.Keys("early").Count;

    public string ScoreList => $"cup:{id}:{Week}";

    private GameWorld World => call.World;

    public static int WeekOf(DateTimeOffset local) => local.DayNumber() / 7;

    public DateTimeOffset At(int day, int hour) => World.Clock.At(Week * 7 + day - 1, hour);

    public void BeginWeek(int week)
    {
        foreach (string uid in Signed) call.SetScore(ScoreList, uid, null);
        List<(string Uid, int Week)> early = _record.Keys("early").ConvertAll(uid => (uid, _record.Int($"early.{uid}")));
        _record.Set("week", week);
        _record.Set("round", 0);
        _record.Remove("sixteen");
        _record.Remove("signed");
        _record.Remove("entrants");
        _record.Remove("early");
        foreach ((string uid, int chosen) in early) Sign(uid, chosen);
    }

    /// <summary>The week to go on with: the present one, unless somebody has signed up for one that passed while nobody looked.</summary>
    public int NextWeek(int present) => _record.Keys("early").Select(uid => _record.Int($"early.{uid}")).Append(present).Min();

    /// <summary>On a Monday the last matches of the week before may still run: whoever signs up then waits for their end.</summary>
    public void Sign(string uid, int week)
    {
        if (week == Week) _record.Set($"signed.{uid}", true);
        else _record.Set($"early.{uid}", week);
    }

    /// <summary>The zone goes on then, and not before.</summary>
    public void Await(DateTime time)
    {
        World.Due.Cancel(call, _record.Int("next"));
        _record.Set("next", World.Due.Add(call, time, "cup.next", Trees.Of(("zone", id))));
    }

    public void SetRound(int round) => _record.Set("round", round);

    /// <summary>Who has come to a place; nobody for a player who has left the game.</summary>
    public string UidAt(int place) => _record.Text($"sixteen.{place}.uid") is var uid && World.Roles.Has(uid) ? uid : "";

    public int StateOf(int place) => _record.Int($"sixteen.{place}.state");

    public bool IsDecided(int place) => StateOf(place) is WonByA or WonByB or Empty;

    public bool HasPerson(int place) => World.Roles.FindPerson(UidAt(place)) is not null;

    /// <summary>The farthest place that somebody has reached; 0 for none.</summary>
    public int PlaceOf(string uid) => Enumerable.Range(1, Champion).LastOrDefault(place => UidAt(place) == uid);

    /// <summary>Whether somebody has begun the match for a place himself and may still be in the middle of it.</summary>
    public bool MayBeIn(int place, string uid) => call.Now - _record.Time($"sixteen.{place}.opened.{uid}", DateTime.UnixEpoch) < PlayedMatch.Longest;

    /// <summary>Somebody begins his match himself; false when he has done so before.</summary>
    public bool OpenMatch(int place, string uid)
    {
        string mark = $"sixteen.{place}.opened.{uid}";
        if (_record.Has(mark)) return false;
        _record.Set($"sixteen.{place}.state", Fought);
        _record.Set(mark, call.Now);
        return true;
    }

    public void Decide(int place, bool hasAWon, string report)
    {
        (int a, int b) = CupWeek.Before(place);
        // Whoever isn't there any more has lost.
        if (UidAt(hasAWon ? a : b).Length == 0) hasAWon = !hasAWon;
        int winner = hasAWon ? a : b;
        if (UidAt(winner).Length == 0)
        {
            _record.Set($"sixteen.{place}", Trees.Of(("state", Empty)));
            return;
        }
        _record.Set($"sixteen.{winner}.winer", true);
        _record.Set($"sixteen.{place}", Player(World.Roles.Find(UidAt(winner)), UidAt(winner), hasAWon ? WonByA : WonByB, report));
    }

    /// <summary>Everybody's score in the score matches, the best first. Neighbours fight through the day as people do.</summary>
    /// <param name="progress">How much of that day has passed.</param>
    public List<Standing> Scores(double progress)
    {
        // Their strength is in their order already.
        List<Neighbour> neighbours = _record.Has("entrants") ? [.. _record.Texts("entrants").Select(World.Village.Greet).OfType<Neighbour>()] : Candidates().ConvertAll(static one => one.Neighbour);
        List<Standing> all = neighbours.Select((one, place) => new Standing(one.Uid, ScoreOf(one, 1 - (double)place / neighbours.Count, progress))).ToList();
        ScoreList people = World.Scores[ScoreList];
        all.AddRange(people.Range(0, people.Count).Where(score => World.Roles.Has(score.Uid)).Select(score => new Standing(score.Uid, (int)score.Points)));
        // Whoever has signed up takes part, though he has fought no match.
        all.AddRange(Signed.Where(uid => World.Roles.Has(uid) && people.Find(uid) is null).Select(static uid => new Standing(uid, BaseScore)));
        return all.OrderByDescending(one => one.Score).ToList();
    }

    /// <summary>The neighbours who take part, the strongest first. From the end of the sign-up on it is always the same ones.</summary>
    public List<Villager> Neighbours() => _record.Has("entrants") ? [.. _record.Texts("entrants").Select(World.Village.Meet).OfType<Villager>()] : Candidates();

    public void CloseSignUp()
    {
        if (!_record.Has("entrants")) _record.Set("entrants", Candidates().ConvertAll(static one => one.Role.Uid));
    }

    /// <summary>Where a zone has too few of its level, the next ones below come along.</summary>
    private List<Villager> Candidates()
    {
        List<int> levels = World.Tables.Need<WorldRankMatchRow>(id).LevelRange;
        List<Villager> all = World.Roles.People.Select(role => role.Nation).Distinct().SelectMany(nation => World.Village.In(nation).All)
            .Where(one => one.Role.Level <= levels[1] && one.Neighbour.Luck($"cup {Week}") < ShareOfNeighbours).ToList();
        List<Villager> own = all.FindAll(one => one.Role.Level >= levels[0]);
        if (own.Count < FewestEntrants)
            own.AddRange(all.Where(one => one.Role.Level < levels[0]).OrderByDescending(one => one.Role.Level).Take(FewestEntrants - own.Count).ToList());
        return own.OrderByDescending(one => one.TeamPower).ToList();
    }

    /// <summary>Puts the best sixteen into the seats, so that the two best can only meet in the final.</summary>
    public void Draw(List<Standing> scores)
    {
        JsonTree seats = new JsonTree();
        foreach ((int seat, int seed) in s_seeds.Index())
        {
            string uid = seed <= scores.Count ? scores[seed - 1].Uid : "";
            seats[(seat + 1).ToString(CultureInfo.InvariantCulture)] = Player(World.Roles.Find(uid), uid, uid.Length > 0 ? Open : Empty, "");
        }
        _record.Set("sixteen", seats);
    }

    /// <summary>Keeps the finished bracket and counts everybody's place; 0 is the champion's.</summary>
    public List<(string Uid, int Place)> Finish()
    {
        List<(string, int)> places = [];
        foreach (string uid in Enumerable.Range(1, Seats).Select(UidAt).Where(uid => uid.Length > 0))
        {
            int place = 5 - CupWeek.RoundOf(PlaceOf(uid));
            places.Add((uid, place));
            _record.Add($"fame.{uid}.{s_places[place]}", 1);
        }
        _record.Set("history", Sixteen);
        return places;
    }

    /// <summary>Who has won the most, by the places reached.</summary>
    public IEnumerable<(Role Role, JsonTree Counts)> Fame() => _record.Keys("fame")
        .Select(uid => (Role: World.Roles.Find(uid)!, Counts: _record.Tree($"fame.{uid}")!)).Where(one => one.Role is not null)
        .OrderByDescending(one => s_places.Aggregate(0L, (sum, place) => sum * 1000 + one.Counts.GetInt(place, 0)));

    private int ScoreOf(Neighbour one, double strength, double progress) =>
        BaseScore + (int)(progress * MostWon * (0.7 * strength + 0.6 * one.Luck($"cup score {Week}") - 0.3));

    private JsonTree Bracket(string name)
    {
        JsonTree places = new JsonTree();
        foreach ((string place, object? one) in _record.Tree(name) ?? JsonTree.Empty) places[place] = World.Roles.WithName((JsonTree)one!);
        return places;
    }

    private static JsonTree Player(Role? role, string uid, int state, string report) => Trees.Of(("uid", uid), ("name", role?.Name ?? ""),
        ("head_id", role?.HeadId ?? ""), ("nation_id", role?.Nation ?? ""), ("state", state), ("report_uid", report));
}
