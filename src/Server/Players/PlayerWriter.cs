using Dravo.Server.Storage;

namespace Dravo.Server.Players;

/// <summary>
/// The only way to change a role's record. What lies below <see cref="Hidden"/> stays on the server; everything else is
/// mirrored by the client, which gets each change as a dotted path with the reply.
/// </summary>
public sealed class PlayerWriter : RecordWriter
{
    /// <summary>Member of the record that no client ever sees: counters, running fights, pending offers.</summary>
    public const string Hidden = "private";

    internal PlayerWriter(Record record) : base(record)
    {
    }

    public string Uid => Record.Id;

    /// <summary>The whole record as the client may see it; null stands for members that are gone.</summary>
    public JsonTree Visible()
    {
        JsonTree copy = new JsonTree();
        foreach (var (key, value) in Record.Tree)
            if (key != Hidden) copy[key] = value;
        return copy;
    }

    internal JsonTree ChangeSet(IEnumerable<string> paths) => Values(paths.Where(IsVisible));

    private static bool IsVisible(string path) => path != Hidden && !path.StartsWith(Hidden + ".", StringComparison.Ordinal);
}
