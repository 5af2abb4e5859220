namespace Dravo.Client;

/// <summary>Brings a new guest into the world without any screen: for pictures and tests of what lies behind the login.</summary>
public static class SamplePlayer
{
    /// <summary>Has just begun.</summary>
    public const string New = "new";

    /// <summary>At level 42, with a dozen heroes.</summary>
    public const string Middle = "middle";

    /// <summary>At the last level, with one of everything.</summary>
    public const string Complete = "complete";

    private const string NameTaken = "s_actor_name_taken";

    private static readonly string[] s_names =
    [
        "Rowan", "Tilda", "Corin", "Wenna", "Perrin", "Sanna", "Otto", "Juno", "Hobb", "Isa", "Marten", "Linnea", "Ansel", "Bryn", "Odette", "Fenn",
        "Gisla", "Halvar", "Ilka", "Jorin", "Kestrel", "Ludo", "Mirre", "Nils", "Orla", "Pim", "Quill", "Runa", "Sorrel", "Thea", "Ulf", "Vesna",
        "Wilmot", "Yara", "Zeno", "Alder", "Birke", "Cato", "Dorrit", "Elske", "Falk", "Greet", "Hedda", "Ivo", "Jette", "Kaspar", "Lotte", "Minna",
    ];

    /// <summary>Needs a server. Ends when the start-up is over and nothing of it can come between; the screen is empty then.</summary>
    public static IEnumerator Arrive()
    {
        GuideManager.instance.isMuted = true;
        while (ResourceManager.progress < 1) yield return null;
        while (GlobalManager.instance.currentState is not UserPlatformLoginState || !UIMgr.instance.IsUIActive("PlatformLoginUI")) yield return null;
        UIMgr.instance.ResetAllUI();
    }

    /// <summary>Needs a server that knows everybody as a tester. Ends when the player's object is there.</summary>
    /// <param name="stage">How far he has come: <see cref="New"/>, <see cref="Middle"/> or <see cref="Complete"/>.</param>
    public static IEnumerator Enter(string stage = New)
    {
        yield return Arrive();
        JsonTree account = new JsonTree();
        yield return Ask("qarvoUserMgr/register", JsonTree.Create("login_mode", "guest"), account);
        GlobalManager.instance.userInfo = JsonTree.Create("token", account.GetString("token"), "userID", account.GetString("userID"), "login_platform_id", "qarvo");
        JsonTree who = JsonTree.Create("token", account.GetString("token"), "userID", account.GetString("userID"), "nation_id", "1");
        JsonTree role = new JsonTree();
        // One server may serve many pictures, and no two players share a name.
        for (int i = 0; role.GetString("actor_uid").Length == 0; i++)
            yield return Ask("userMgr/newRole", With(who, "name", NameOf(i), "head_id", "1", "master_hero", "139"), role, NameTaken);
        JsonTree entry = With(who, "select_uid", role.GetString("actor_uid"), "account_uid", account.GetString("userID"),
            "login_platform_id", "qarvo", "nation_change", false);
        JsonTree record = new JsonTree();
        yield return EnterWorld(entry, record);
        if (stage != New)
        {
            // He grows before the client knows him, so nothing of it is news.
            yield return Command("growSample", "stage", stage);
            record = new JsonTree();
            yield return EnterWorld(entry, record);
        }
        JsonTree? more = record.GetSubJsonTree("__ext_data");
        record.Remove("__ext_data");
        yield return ObjectBuilder.CreateMainPlayer(record, more);
    }

    /// <summary>A tester's command; the server has to know this player as one.</summary>
    public static IEnumerator Command(string name, params object?[] parameters)
    {
        JsonTree body = JsonTree.Create(parameters);
        body.SetString("name", name);
        yield return Ask("test/execCmd", body, new JsonTree());
    }

    /// <summary>Raises player and heroes. The news that a level brings would cover what is to be seen.</summary>
    public static IEnumerator SetLevel(int level)
    {
        yield return Command("setHeroLevel", "level", level);
        for (int frame = 0; frame < 12; frame++)
        {
            yield return null;
            UIMgr.instance.ResetAllUI();
        }
    }

    private static IEnumerator EnterWorld(JsonTree entry, JsonTree record)
    {
        yield return Ask("userMgr/enterWorld", entry, record);
        PropController session = GlobalManager.instance.globalProperties;
        session.SetString("session_id", record.GetString("session_id"), fireEvent: false);
        session.SetString("node_id", record.GetString("node_id"), fireEvent: false);
    }

    public static string NameOf(int i) => s_names[i % s_names.Length] + (i < s_names.Length ? "" : $"{i / s_names.Length + 1}");

    private static JsonTree With(JsonTree tree, params object?[] more)
    {
        JsonTree made = tree.Clone();
        made.Merge(JsonTree.Create(more));
        return made;
    }

    private static IEnumerator Ask(string url, JsonTree body, JsonTree reply, string expected = "ok")
    {
        bool isAnswered = false;
        GlobalManager.requestMgr.Request(url, body, (_, _, error, res) =>
        {
            if (error != "ok" && error != expected) Log.Error($"{url}: {error}");
            reply.Merge(res ?? JsonTree.Empty);
            isAnswered = true;
        }, isHandleError: true);
        while (!isAnswered) yield return null;
    }
}
