namespace Dravo.Server.Storage;

/// <summary>
/// All rankings by name: read them here, change them by <see cref="PlayerCall.SetScore"/>. Only to be used while holding the
/// world's lock.
/// </summary>
internal sealed class ScoreBook(Database database, Errands errands)
{
    private readonly Arrivals<ScoreList> _arrivals = new(database, errands, Load);
    private readonly Dictionary<string, ScoreList> _lists = [];

    /// <summary>The ranking with that name; an empty one when there is none yet.</summary>
    public ScoreList this[string list]
    {
        get
        {
            if (!_lists.TryGetValue(list, out ScoreList? known)) _lists.Add(list, known = _arrivals.Take(list));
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
        _lists[list] = scores;
        return db => db.Execute("DELETE FROM scores WHERE list = ?1", list);
    }

    /// <summary>Drops what memory holds, after a change did not reach the disk.</summary>
    public void Forget()
    {
        _lists.Clear();
        _arrivals.Forget();
    }

    private static Func<ScoreList> Load(Statements db, string list)
    {
        List<Score> all = db.Rows("SELECT uid, points, time FROM scores WHERE list = ?1",
            static row => new Score(row.GetString(0), row.GetInt64(1), new DateTime(row.GetInt64(2), DateTimeKind.Utc)), list);
        return () =>
        {
            ScoreList scores = new ScoreList();
            all.ForEach(scores.Put);
            return scores;
        };
    }
}
