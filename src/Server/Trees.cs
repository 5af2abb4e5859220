namespace Dravo.Server;

/// <summary>New trees in one expression: <c>Trees.Of(("uid", uid), ("level", 3))</c>.</summary>
internal static class Trees
{
    public static JsonTree Of(params ReadOnlySpan<(string Key, object? Value)> members)
    {
        JsonTree tree = new JsonTree();
        foreach ((string key, object? value) in members) tree[key] = value;
        return tree;
    }

    /// <summary>What somebody outside has sent as text; null when it is no JSON object, which is his fault and not worth an error.</summary>
    public static JsonTree? Read(string text) => JsonText.TryDeserializeObject(text, out object? value) ? value as JsonTree : null;
}
