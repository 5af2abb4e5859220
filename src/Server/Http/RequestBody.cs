namespace Dravo.Server;

/// <summary>
/// What a client has sent. It may hold anything: a value of the wrong kind refuses the request instead of failing as a
/// fault of the server.
/// </summary>
internal sealed class RequestBody(JsonTree tree)
{
    public int Count => tree.Count;

    public List<string> Keys => tree.GetKeys();

    public string GetString(string name, string otherwise = "") => Read(() => tree.GetString(name, otherwise));

    public int GetInt(string name, int otherwise = 0) => Read(() => checked((int)(tree.HaveProperty(name) ? tree.GetInt64(name) : otherwise)));

    public bool GetBool(string name) => Read(() => tree.GetBool(name, false));

    /// <summary>The object under a name; an empty one when there is none.</summary>
    public RequestBody GetTree(string name) => new(tree.GetSubJsonTree(name) ?? JsonTree.Empty);

    public bool Has(string name) => tree.HaveProperty(name);

    /// <summary>
    /// What tells this message from all others: its id together with what it asks for, because a client whose clock went
    /// back can use an id twice. Empty without an id. Session and node are those of the moment it was sent.
    /// </summary>
    public string MessageKey(string path)
    {
        if (GetString("msg_uid").Length == 0) return "";
        JsonTree asked = new JsonTree();
        foreach (var (key, value) in tree)
            if (key is not ("session_id" or "node_id")) asked[key] = value;
        return Accounts.Secrets.Digest($"{path} {asked}");
    }

    private static T Read<T>(Func<T> read)
    {
        try
        {
            return read();
        }
        catch (Exception wrongKind) when (wrongKind is FormatException or InvalidCastException or OverflowException)
        {
            throw new Refusal("s_error_input");
        }
    }
}
