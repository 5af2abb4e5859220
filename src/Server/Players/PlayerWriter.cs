using Dravo.Server.Storage;

namespace Dravo.Server.Players;

/// <summary>
/// The only way to change a role's record, the asker's own or another one's. What lies below <see cref="Hidden"/> stays on
/// the server; everything else is mirrored by the client, which gets each change as a dotted path with the reply.
/// <para>What can be done to a role is an extension method: the common ones stand beside this class, others in their feature.</para>
/// </summary>
public sealed class PlayerWriter : RecordWriter
{
    /// <summary>Member of the record that no client ever sees: counters, running fights, pending offers.</summary>
    public const string Hidden = "private";

    internal PlayerWriter(Record record, GameWorld world) : base(record) => World = world;

    public string Uid => Record.Id;

    public DateTime Now => World.Clock.UtcNow;

    internal GameWorld World { get; }

    /// <summary>The work that changes this role, for what else changes with it: places on boards, records that all share.</summary>
    internal WorldCall? Call { get; init; }

    internal GameTables Tables => World.Tables;

    /// <summary>What lists and look-ups know of this role.</summary>
    internal Role Role => World.Roles.Find(Uid)!;

    /// <summary>The whole record as the client may see it; null stands for members that are gone.</summary>
    public JsonTree Visible()
    {
        JsonTree copy = new JsonTree();
        foreach ((string key, object? value) in Record.Tree)
            if (key != Hidden) copy[key] = value;
        return copy;
    }

    /// <summary>Its client hears of the changes with its next reply.</summary>
    internal void LeaveUntold() => Record.Untold.UnionWith(ChangedPaths().Where(IsVisible));

    internal JsonTree ChangeSet(IEnumerable<string> paths) => Values(paths.Where(IsVisible));

    private static bool IsVisible(string path) => path != Hidden && !path.StartsWith(Hidden + ".", StringComparison.Ordinal);
}
