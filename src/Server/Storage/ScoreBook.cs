namespace Dravo.Server.Storage;

/// <summary>
/// All rankings by name: read them here, change them by <see cref="PlayerCall.SetScore"/>. Only to be used while holding the
/// world's lock. They come from the disk together: everybody who comes back is in dozens, and would begin anew for each that is missing.
/// </summary>
internal sealed class ScoreBook(Database database, Errands errands)
{
    private const string All = "";

    private readonly Arrivals<Dictionary<string, ScoreList>> _arrivals = new(database, errands, static (db, _) => Load(db));
    private Dictionary<string, ScoreList>? _lists;

    private Dictionary<string, ScoreList> Lists => _lists ??= _arrivals.Take(All);

    public IEnumerable<string> Names => Lists.Keys;

    /// <summary>Fetches all of them, if they aren't here.</summary>
    public void Bring() => _ = Lists;

    /// <summary>The ranking with that name; an empty one when there is none yet.</summary>
    public ScoreList this[string list]
    {
        get
        {
            if (!Lists.TryGetValue(list, out ScoreList? known)) Lists.Add(list, known = new ScoreList());
            return known;
        }
    }

    /// <summary>Puts a score into a list, or takes it out, and returns what is to be written for it.</summary>
    public Action<Statements> Enter(string list, string uid, Score? score)
    {
        if (score is not { } given)
        {
            this[list].Remove(uid);
            return db => db.Execute("DELETE FROM scores WHERE list = ?1 AND uid = ?2", list, uid);
        }
        this[list].Put(given);
        return db => db.Execute("INSERT OR REPLACE INTO scores (list, uid, points, time) VALUES (?1, ?2, ?3, ?4)",
            list, uid, given.Points, given.Time.Ticks);
    }

    /// <summary>Puts another ranking in the place of one, and returns what ends that one on disk.</summary>
    public Action<Statements> Replace(string list, ScoreList scores)
    {
        Lists[list] = scores;
        return db => db.Execute("DELETE FROM scores WHERE list = ?1", list);
    }

    /// <summary>Drops what memory holds, after a change did not reach the disk.</summary>
    public void Forget()
    {
        _lists = null;
        _arrivals.Forget();
    }

    private static Func<Dictionary<string, ScoreList>> Load(Statements db)
    {
        List<(string List, Score Score)> all = db.Rows("SELECT list, uid, points, time FROM scores",
            static row => (row.GetString(0), new Score(row.GetString(1), row.GetInt64(2), new DateTime(row.GetInt64(3), DateTimeKind.Utc))));
        return () =>
        {
            Dictionary<string, ScoreList> lists = [];
            foreach ((string list, Score score) in all)
            {
                if (!lists.TryGetValue(list, out ScoreList? scores)) lists.Add(list, scores = new ScoreList());
                scores.Put(score);
            }
            return lists;
        };
    }
}
