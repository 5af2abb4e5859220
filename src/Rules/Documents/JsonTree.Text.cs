namespace Dravo.Rules;

public partial class JsonTree
{
    /// <summary>None when the text holds no JSON object; the reason is logged.</summary>
    public static JsonTree? Parse(string? text)
    {
        JsonTree tree = new JsonTree();
        return tree.SetJsonString(text) ? tree : null;
    }

    /// <summary>The same from UTF-8, as files and the network give it.</summary>
    public static JsonTree? Parse(ReadOnlySpan<byte> utf8)
    {
        if (JsonText.TryDeserialize(utf8, out JsonValue value) && value.Tree is { } tree) return tree;
        RulesHost.LogError("Invalid JSON string");
        return null;
    }

    /// <summary>Takes the text's members in place of the own ones. On bad text nothing changes, and the error is logged.</summary>
    public bool SetJsonString(string? text)
    {
        if (text is null || !JsonText.TryDeserialize(text, out JsonValue value) || value.Tree is not { } tree)
        {
            // The text itself stays out of the log: it may hold a token.
            RulesHost.LogError(text is null ? "bad json string: none given" : "Invalid JSON string");
            return false;
        }
        _keys = tree._keys;
        _values = tree._values;
        _version++;
        return true;
    }

    /// <summary>Stores any JSON value at a path. Throws on bad text.</summary>
    public bool SetJsonString(string path, string? text)
    {
        CheckFrozen("");
        if (JsonText.DeserializeObject(text) is not { } value)
        {
            RulesHost.LogError($"bad json string {path}");
            return false;
        }
        SetObject(path, value);
        return true;
    }

    /// <summary>The own members as JSON text.</summary>
    public override string ToString() => JsonText.SerializeObject(this);

    /// <summary>The own members as JSON text in UTF-8.</summary>
    public byte[] ToUtf8()
    {
        using JsonWriter writer = new JsonWriter();
        writer.Write(JsonValue.OfReference(this));
        return System.Text.Encoding.UTF8.GetBytes(writer.Written.ToArray());
    }

    public string ToJsonString(string key)
    {
        int i = _keys.IndexOf(key);
        return i < 0 ? "" : _values[i].ToText();
    }

    public string GetJson(string path) => GetSubJsonTree(path)?.ToString() ?? "";

    /// <summary>
    /// A deep copy, as if sent and received: numbers become 64-bit ones, objects of the program are lost. The prototype
    /// is shared.
    /// </summary>
    public JsonTree Clone()
    {
        using JsonWriter writer = new JsonWriter();
        writer.Write(JsonValue.OfReference(this));
        if (!JsonText.TryDeserialize(writer.Written, out JsonValue copy)) throw new InvalidOperationException("a document could not be copied");
        copy.Tree!._prototype = _prototype;
        return copy.Tree;
    }
}
