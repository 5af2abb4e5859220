using Dravo.Server.Storage;

namespace Dravo.Server;

/// <summary>
/// One piece of work on records: a role's request or something that was due. Everything it changes is stored together or
/// not at all.
/// </summary>
internal class WorldCall(GameWorld world)
{
    private readonly List<RecordWriter> _writers = [];
    private readonly List<(string Uid, string Method, string Parameters)> _pushes = [];
    private readonly Stack<Action> _undo = new();
    private readonly HashSet<string> _posted = [];

    public GameWorld World => world;

    public GameTables Tables => World.Tables;

    public DateTime Now => World.Clock.UtcNow;

    /// <summary>All records this call has opened, the asking role's first.</summary>
    public IReadOnlyList<RecordWriter> Writers => _writers;

    public IReadOnlyList<(string Uid, string Method, string Parameters)> Pushes => _pushes;

    /// <summary>
    /// The record of another role, brought up to date and changed in the same transaction. Its client hears of it with its
    /// next reply.
    /// </summary>
    public PlayerWriter Other(string uid)
    {
        Refusal.When(World.Roles.Find(uid) is null, "s_player_gone");
        PlayerWriter other = OpenRole(uid);
        if (!IsAsker(other)) other.BringUpToDate();
        return other;
    }

    /// <summary>
    /// The same without letting time pass for him: for a change that hangs on nothing in his record that time changes, where many are reached at
    /// once. Some of them may be away for good.
    /// </summary>
    public PlayerWriter Reach(string uid)
    {
        Refusal.When(World.Roles.Find(uid) is null, "s_player_gone");
        return OpenRole(uid);
    }

    /// <summary>Time has passed for him already.</summary>
    protected virtual bool IsAsker(PlayerWriter player) => false;

    /// <summary>A record that belongs to no single role, such as a guild or a chat channel.</summary>
    public RecordWriter Shared(string id) => Open($"shared:{id}", record => new RecordWriter(record));

    /// <summary>Tells a role in the world something as soon as this call is stored.</summary>
    public void Push(string uid, string method, JsonTree parameters) => _pushes.Add((uid, method, parameters.ToString()));

    /// <summary>What is to be written besides the records.</summary>
    public Action<Statements>? Writing { get; private set; }

    /// <summary>For what is too large for a record; it is stored with the rest of the request or not at all.</summary>
    public void Write(Action<Statements> writing) => Writing += writing;

    /// <summary>For what lies in memory besides the records: takes it back if the request can't be carried out, or not yet.</summary>
    public void IfTakenBack(Action undo) => _undo.Push(undo);

    /// <summary>Sets the points of a role, or of whatever a list ranks; null takes it out. Who keeps his points keeps his place.</summary>
    public void SetScore(string list, string uid, long? points)
    {
        Score? before = World.Scores[list].Find(uid);
        if (before?.Points == points) return;
        Writing += World.Scores.Enter(list, uid, points is { } given ? new Score(uid, given, Now) : null);
        _undo.Push(() => World.Scores.Enter(list, uid, before));
    }

    /// <summary>Takes everybody out of a ranking.</summary>
    public void ClearScores(string list)
    {
        ScoreList before = World.Scores[list];
        Writing += World.Scores.Replace(list, new ScoreList());
        _undo.Push(() => World.Scores.Replace(list, before));
    }

    /// <summary>
    /// Writes to somebody without opening his record, as when a thousand get a letter at once. It lies in his box as soon as he is touched.
    /// Neighbours have none.
    /// </summary>
    public void Post(string uid, string template, params ReadOnlySpan<(string Key, object? Value)> content)
    {
        if (World.Roles.FindPerson(uid) is null) return;
        _posted.Add(uid);
        Writing += World.Post.Send(uid, Trees.Of([("id", template), .. content]));
        Push(uid, "notify_changes", JsonTree.Empty);
    }

    /// <summary>Brings a role's letters into his box, if there are any.</summary>
    public void Deliver(PlayerWriter player)
    {
        // What this call itself has written to him is not on the way yet.
        if (!World.Post.HasFor(player.Uid) || _posted.Contains(player.Uid)) return;
        (List<JsonTree> letters, Action<Statements> writing) = World.Post.Take(player.Uid);
        Writing += writing;
        _undo.Push(() => World.Post.GiveBack(player.Uid, letters));
        player.SendMails(letters.Select(static letter => letter.CopyTrees()));
    }

    public void RollBack()
    {
        while (_undo.TryPop(out Action? undo)) undo();
        Writing = null;
        foreach (RecordWriter writer in _writers) writer.RollBack();
        _pushes.Clear();
    }

    protected PlayerWriter OpenRole(string uid) => Open(uid, record => new PlayerWriter(record, World) { Call = this });

    private T Open<T>(string id, Func<Record, T> create) where T : RecordWriter
    {
        if (_writers.Find(writer => writer.Record.Id == id) is T open) return open;
        T writer = create(World.Records.Get(id));
        _writers.Add(writer);
        return writer;
    }
}
