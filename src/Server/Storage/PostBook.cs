namespace Dravo.Server.Storage;

/// <summary>
/// Letters on their way to roles whose records needn't be opened for them, as when a thousand get one at once. Only to be used while
/// holding the world's lock.
/// </summary>
internal sealed class PostBook(Database database, Errands errands)
{
    private readonly Arrivals<List<JsonTree>> _letters = new(database, errands, static (db, role) =>
    {
        List<string> texts = db.Rows("SELECT letter FROM post WHERE role = ?1 ORDER BY number", static row => row.GetString(0), role);
        return () => texts.ConvertAll(static text => JsonTree.Parse(text)!);
    });

    private HashSet<string>? _awaited;

    private HashSet<string> Awaited => _awaited ??=
        database.Run(static db => db.Rows("SELECT DISTINCT role FROM post", static row => row.GetString(0))).GetAwaiter().GetResult().ToHashSet();

    /// <summary>Whether there may be letters for a role.</summary>
    public bool HasFor(string role) => Awaited.Contains(role);

    /// <summary>For a rule that is about to open the records of several.</summary>
    public void Bring(IEnumerable<string> roles) => _letters.Bring(roles.Where(HasFor));

    /// <summary>Sends a letter and returns what is to be written for it.</summary>
    public Action<Statements> Send(string role, JsonTree letter)
    {
        Awaited.Add(role);
        _letters.Forget(role);
        string text = letter.ToString();
        return db => db.Execute("INSERT INTO post (role, letter) VALUES (?1, ?2)", role, text);
    }

    /// <summary>The letters for a role, in their order, and what is to be written once they lie in his box.</summary>
    public (List<JsonTree> Letters, Action<Statements> Writing) Take(string role)
    {
        List<JsonTree> letters = _letters.Take(role);
        Awaited.Remove(role);
        return (letters, db => db.Execute("DELETE FROM post WHERE role = ?1", role));
    }

    /// <summary>They lie in no box after all.</summary>
    public void GiveBack(string role, List<JsonTree> letters)
    {
        Awaited.Add(role);
        _letters.GiveBack(role, letters);
    }

    /// <summary>Drops what memory holds, after a change did not reach the disk.</summary>
    public void Forget()
    {
        _awaited = null;
        _letters.Forget();
    }
}
