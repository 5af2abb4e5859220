using System.Globalization;

namespace Dravo.Server;

/// <summary>
/// What a client has sent. It may hold anything: a value of the wrong kind refuses the request instead of failing as a
/// fault of the server.
/// </summary>
internal sealed class RequestBody(JsonTree tree)
{
    private const int LongestList = 200;

    /// <summary>Names, ids and proofs are shorter. Whoever expects more says so.</summary>
    private const int LongestText = 1000;
    private const int LongestMessage = 100;

    private static readonly string[] s_secrets = ["session_id", "sender", "token", "password", "old_password"];

    /// <summary>Address of whoever has sent it.</summary>
    public string From { get; init; } = "";

    /// <summary>Address of this server as its sender knows it, such as "https://play.example.org".</summary>
    public string SentTo { get; init; } = "";

    public int Count => tree.Count;

    /// <summary>
    /// Whether it holds something that only its sender knows. Two devices can send the same message with the same id at the same second, and an id
    /// can be guessed.
    /// </summary>
    public bool IsOwn => s_secrets.Any(name => GetString(name).Length > 0);

    /// <summary>The names in an object; refuses more than a sensible client sends.</summary>
    public List<string> Keys => GetKeys(LongestList);

    /// <summary>The same where a sensible client may send more.</summary>
    public List<string> GetKeys(int most)
    {
        Refusal.When(tree.Count > most, "s_error_input");
        return tree.GetKeys().ConvertAll(static name => Check(name));
    }

    /// <summary>Id of the message; the same when a client sends it again. It is kept with what the message has made.</summary>
    public string Message => GetString("msg_uid", most: LongestMessage);

    /// <summary>A text, which may be kept wherever it goes: a longer one refuses the request.</summary>
    public string GetString(string name, string otherwise = "", int most = LongestText) => Check(Read(() => tree.GetString(name, otherwise)), most);

    /// <summary>The beginning of a text for the log, on one line.</summary>
    public string GetLine(string name, int most)
    {
        string text = GetString(name, most: int.MaxValue);
        return text[..Math.Min(text.Length, most)].ReplaceLineEndings(" | ");
    }

    public int GetInt(string name, int otherwise = 0) => Read(() => checked((int)(tree.HaveProperty(name) ? tree.GetInt64(name) : otherwise)));

    /// <summary>A fraction; what is no finite number is refused.</summary>
    public float GetFloat(string name, float otherwise = 0)
    {
        float value = Read(() => tree.GetFloat(name, otherwise));
        Refusal.Unless(float.IsFinite(value), "s_error_input");
        return value;
    }

    public bool GetBool(string name) => Read(() => tree.GetBool(name, false));

    /// <summary>The object under a name; an empty one when there is none.</summary>
    public RequestBody GetSubJsonTree(string name) => new(tree.GetSubJsonTree(name) ?? JsonTree.Empty);

    /// <summary>A copy of what the server keeps as it came, such as a replay; an empty tree when there is none.</summary>
    public JsonTree GetRecord(string name) => (tree.GetSubJsonTree(name) ?? JsonTree.Empty).CopyTrees();

    /// <summary>A list of texts or numbers, all as text; refuses other things and more than a sensible client sends.</summary>
    public List<string> GetStringList(string name, int most = LongestList) => GetList(name, most).ConvertAll(static one => one switch
    {
        string text => Check(text),
        int or long => Convert.ToString(one, CultureInfo.InvariantCulture)!,
        _ => throw new Refusal("s_error_input"),
    });

    /// <summary>A list of objects.</summary>
    public List<RequestBody> GetSubJsonTreeList(string name, int most = LongestList) =>
        GetList(name, most).ConvertAll(static one => one is JsonTree member ? new RequestBody(member) : throw new Refusal("s_error_input"));

    public bool Has(string name) => tree.HaveProperty(name);

    /// <summary>
    /// What tells this message from all others: its id together with what it asks for, because a client whose clock went
    /// back can use an id twice. Empty without an id. Session, node, packs and whether he fights are those of the moment it was sent.
    /// </summary>
    public string MessageKey(string path)
    {
        if (Message.Length == 0) return "";
        JsonTree asked = new JsonTree();
        foreach ((string key, object? value) in tree)
            if (key is not ("session_id" or "node_id" or "packs" or "is_fighting")) asked[key] = value;
        return Accounts.Secrets.Digest($"{path} {asked}");
    }

    private List<object?> GetList(string name, int most)
    {
        if (!tree.HaveProperty(name)) return [];
        // A list whose members are all of one kind comes as a list of that kind.
        System.Collections.IList? list = tree.GetObject(name, false) as System.Collections.IList;
        Refusal.Unless(list is not null && list.Count <= most, "s_error_input");
        return [.. list!.Cast<object?>()];
    }

    private static string Check(string text, int most = LongestText)
    {
        Refusal.When(text.Length > most, "s_error_input");
        return text;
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
