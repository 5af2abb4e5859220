using Dravo.Server.Storage;

namespace Dravo.Server;

/// <summary>
/// One request of a role in the world. Everything it changes, also in records of others, is stored together or not at
/// all. Feature code throws a <see cref="Refusal"/> to take it all back.
/// </summary>
internal sealed class PlayerCall
{
    private readonly List<RecordWriter> _writers = [];
    private readonly List<(string Uid, string Method, string Parameters)> _pushes = [];
    private readonly Stack<Action> _undo = new();

    public PlayerCall(GameWorld world, string uid, RequestBody body)
    {
        World = world;
        Body = body;
        Player = new PlayerWriter(world.Records.Get(uid), world);
        _writers.Add(Player);
    }

    public GameWorld World { get; }

    /// <summary>What the client sent. Nothing in it is to be believed.</summary>
    public RequestBody Body { get; }

    /// <summary>Members of the reply's body; the change set is added by itself.</summary>
    public JsonTree Reply { get; } = new();

    /// <summary>The record of the role that asks.</summary>
    public PlayerWriter Player { get; }

    public Role Role => World.Roles.Find(Player.Uid)!;

    public GameTables Tables => World.Tables;

    public DateTime Now => World.Clock.UtcNow;

    /// <summary>All records this request has opened, the asking role's first.</summary>
    public IReadOnlyList<RecordWriter> Writers => _writers;

    public IReadOnlyList<(string Uid, string Method, string Parameters)> Pushes => _pushes;

    /// <summary>
    /// The record of another role, brought up to date and changed in the same transaction. Its client hears of it with its
    /// next reply.
    /// </summary>
    public PlayerWriter Other(string uid)
    {
        Refusal.When(World.Roles.Find(uid) is null, "s_can_not_found_user");
        PlayerWriter other = Open(uid, record => new PlayerWriter(record, World));
        if (other != Player) other.BringUpToDate();
        return other;
    }

    /// <summary>A record that belongs to no single role, such as a guild or a chat channel.</summary>
    public RecordWriter Shared(string id) => Open($"shared:{id}", record => new RecordWriter(record));

    /// <summary>Tells a role in the world something as soon as this request is stored.</summary>
    public void Push(string uid, string method, JsonTree parameters) => _pushes.Add((uid, method, parameters.ToString()));

    /// <summary>What is to be written besides the records.</summary>
    public Action<Statements>? Writing { get; private set; }

    /// <summary>For what is too large for a record; it is stored with the rest of the request or not at all.</summary>
    public void Write(Action<Statements> writing) => Writing += writing;

    /// <summary>Sets the points of a role, or of whatever a list ranks; null takes it out. Who keeps his points keeps his place.</summary>
    public void SetScore(string list, string uid, long? points)
    {
        Score? before = World.Scores[list].Find(uid);
        if (before?.Points == points) return;
        Writing += World.Scores.Enter(list, uid, points is { } given ? new Score(uid, given, Now) : null);
        _undo.Push(() => World.Scores.Enter(list, uid, before));
    }

    public void RollBack()
    {
        while (_undo.TryPop(out Action? undo)) undo();
        Writing = null;
        foreach (RecordWriter writer in _writers) writer.RollBack();
        _pushes.Clear();
    }

    private T Open<T>(string id, Func<Record, T> create) where T : RecordWriter
    {
        if (_writers.Find(writer => writer.Record.Id == id) is T open) return open;
        T writer = create(World.Records.Get(id));
        _writers.Add(writer);
        return writer;
    }
}
