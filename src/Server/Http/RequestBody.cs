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
