namespace Dravo.Client;

/// <summary>What is said in all channels, as far as it is remembered. Messages only come over the gateway, one's own, too.</summary>
[ActorComponent(18)]
public sealed partial class ChatController : XActorBehaviour
{
    private const string System = "system";
    private const string Board = "board";
    private const string Guild = "guild";
    internal const string Private = "private";

    /// <summary>The player's event when the lines of a channel are his no more.</summary>
    internal const string Cleared = "chat_cleared";

    private static readonly TimeSpan s_freshness = TimeSpan.FromMinutes(1);
    private static readonly string[] s_channels = [System, Board, "world", Guild, Private];

    private readonly Dictionary<string, List<JsonTree>> m_chats = s_channels.ToDictionary(static channel => channel, static _ => new List<JsonTree>());
    private FeatureController? m_featureCtrl;
    private PropController m_propCtrl = null!;
    private bool m_first = true;
    private string m_guild = "";

    public static int max_channel_show_count => ConfigManager.misc.MaxClientChatShowCount;

    public int worldChatFreeTimes => m_propCtrl.GetInt("chat.world_chat_free_times");

    public DateTime lastWorldChatTime => m_propCtrl.__GetJsonTree().GetTime("chat.last_world_chat_time", DateTime.MinValue);

    public int worldChatNeedDiamond => ConfigManager.misc.WorldChatCostDiamond;

    public override void OnStart()
    {
        base.OnStart();
        m_featureCtrl = Object.GetFeatureController();
        m_propCtrl = Object.GetPropController()!;
        m_guild = m_propCtrl.GetString("guild.gid");
        Object.GetGatewayController()?.SetNotityListener("notify_chat_list", new XUIEventCallback(this, RefreshChatList));
        Object.GetSyncController()?.KeepFresh(Turn.Line, _ => SyncChats());
    }

    /// <summary>With a new guild or a new line, all the last talk comes again. Only this is news to the city.</summary>
    internal static bool IsFresh(JsonTree line) => line.GetTime("time") + s_freshness > GlobalManager.serverUTCTime;

    /// <summary>The oldest first. The list lives on, so nobody else may change it.</summary>
    public List<JsonTree> GetChatList(string channel) => m_chats[channel];

    /// <summary>Asks for the last messages; they come over the gateway.</summary>
    public void SyncChats() => Server.Ask("/chat/syncChat", null, AskOptions.Silent | AskOptions.Beside | AskOptions.Once);

    /// <summary>The player is in another guild now, whose talk is none of the old one's.</summary>
    public void FollowGuild(string gid)
    {
        if (gid != m_guild) Clear(Guild);
        m_guild = gid;
        if (gid.Length > 0) SyncChats();
    }

    /// <param name="refused">Runs when the server says no; the player knows by then.</param>
    /// <param name="said">Runs when the server has the words.</param>
    public void SpeakWorld(string words, Action? refused = null, Action? said = null)
    {
        if (m_featureCtrl?.IsFeatureOpen("world_chat") != false)
        {
            Speak("world", words, "", refused, said);
            return;
        }
        UIMgr.instance.ShowMessage(m_featureCtrl.GetFeatureOpenStr("world_chat"));
        refused?.Invoke();
    }

    public void SpeakUnion(string words, Action? refused = null, Action? said = null) => Speak(Guild, words, "", refused, said);

    /// <summary>An answer; the server knows who has written.</summary>
    public void SpeakPrivate(string uid, string words, Action? refused = null, Action? said = null) => Speak(Private, words, uid, refused, said);

    /// <summary>The message of whoever has written to the player last; empty when nobody has.</summary>
    public JsonTree LastWriter() => m_chats[Private].FindLast(line => line.GetString("uid") != m_propCtrl.GetString("uid")) ?? JsonTree.Empty;

    public void SetHasNewMessage(string channel, bool hasNewMessage) => Object.GetGuideController()?.SetRedPromptState("chat." + channel, hasNewMessage);

    /// <summary>The oldest of the news that run over the top of the city; null when there are none.</summary>
    public JsonTree? PopBillboardMsg()
    {
        List<JsonTree> board = m_chats[Board];
        JsonTree? first = board.FirstOrDefault();
        if (first is not null) board.RemoveAt(0);
        return first;
    }

    public void ClearBoardMsg() => m_chats[Board].Clear();

    public void ClearPrivateMsg(Action<JsonTree>? cb) => Server.Ask("/chat/clearPrivateMsg", null, () =>
    {
        Clear(Private);
        cb?.Invoke(JsonTree.Empty);
    });

    /// <summary>Takes in what the gateway brings: lists of messages by channel.</summary>
    public void RefreshChatList(JsonTree new_chats)
    {
        bool hasNew = false;
        foreach (string channel in new_chats.GetKeysArray())
        {
            List<JsonTree> news = new_chats.GetSubJsonTreeList(channel);
            // The old guild's last words may still be on their way when the player has left it.
            if (news.Count == 0 || (channel == Guild && m_guild.Length == 0)) continue;
            if (!m_chats.TryGetValue(channel, out List<JsonTree>? known))
            {
                Log.Warning("nobody knows the channel " + channel);
                continue;
            }
            foreach (JsonTree line in news)
                if (channel == System || line.GetString("uid").Length == 0) Prepare(line, channel == System);
                else if (line.GetBool("house")) line["words"] = Localization.Get(line.GetString("words")); // neighbours speak every language
                else line["words"] = NamedThings.Read(line.GetString("words"));
            hasNew |= Merge(news, known);
        }
        foreach (List<JsonTree> chat in m_chats.Values) SortAndTrim(chat);
        JsonTree payload = JsonTree.Create("chats", new_chats, "first", m_first);
        CountUnread(m_first);
        if (hasNew && !m_first && new_chats.GetSubJsonTreeList(Private).Count > 0) Moments.Heard("message");
        m_first = false;
        if (hasNew) Object.GetEventController()?.FireEvent("new_chat", payload);
    }

    private void Clear(string channel)
    {
        m_chats[channel].Clear();
        Object.GetEventController()?.FireEvent(Cleared, JsonTree.Empty);
    }

    private bool Merge(List<JsonTree> news, List<JsonTree> known)
    {
        List<JsonTree> board = m_chats[Board];
        HashSet<int> numbers = [.. known.Select(static line => line.GetInt("sn"))];
        bool hasNew = false;
        foreach (JsonTree line in news)
        {
            if (numbers.Add(line.GetInt("sn")))
            {
                known.Add(line);
                hasNew = true;
            }
            if (line.GetBool("board") && IsFresh(line) && !board.Exists(one => one.GetInt("sn") == line.GetInt("sn"))) board.Add(line);
        }
        return hasNew;
    }

    private static void SortAndTrim(List<JsonTree> chat)
    {
        JsonTree[] sorted = [.. chat.Select(static line => (Line: line, Time: line.GetTime("time"))).OrderBy(static one => one.Time)
            .ThenBy(static one => one.Line.GetInt("sn")).Select(static one => one.Line).TakeLast(max_channel_show_count)];
        chat.Clear();
        chat.AddRange(sorted);
    }

    /// <summary>A line that nobody has spoken: its texts are keys, and for news they stand in the table.</summary>
    private static void Prepare(JsonTree line, bool isNews)
    {
        if (isNews && ConfigManager.tables.Row<NoticeRow>(line.GetInt("id")) is { } notice)
        {
            line["name"] = Localization.Get(notice.Name);
            line["img"] = notice.Img;
            line["board"] = notice.Broadtimes > 0;
            line["words"] = notice.Text;
        }
        else
        {
            line["name"] = Localization.Get(line.GetString("name"));
        }
        string words = Localization.Get(line.GetString("words"));
        string[] parts = [.. line.GetStringList("prama").Select(LocalizationMgr.Get)];
        line["words"] = parts.Length > 0 ? Fill(words, parts) : words;
    }

    private static string Fill(string words, string[] parts)
    {
        try
        {
            return Localization.Fill(words, parts);
        }
        catch (FormatException e)
        {
            Log.Warning($"\"{words}\" does not take {parts.Length} words: {e.Message}");
            return words;
        }
    }

    private void Speak(string channel, string words, string to, Action? refused, Action? said)
    {
        words = words.Replace("\r\n", "", StringComparison.Ordinal).Replace("\n", "", StringComparison.Ordinal);
        JsonTree message = JsonTree.Create("channel", channel, "words", words, "head_id", m_propCtrl.GetString("head_id"));
        if (to.Length > 0) message.SetString("uid", to);
        Server.Ask("/chat/speak", message, () =>
        {
            said?.Invoke();
            UIMgr.instance.OnEvent("ChatMainUI", "SendFinish", null);
        }, refused is null ? null : error =>
        {
            UIMgr.instance.ShowMessage(error);
            refused();
        }, AskOptions.Silent | AskOptions.Beside); // the player goes on typing
    }
}

public static partial class SceneObjectComponentEx
{
    public static ChatController? GetChatController(this SceneObject o) => o.GetComponent<ChatController>();
}
