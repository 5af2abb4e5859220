/*
 * Shows the newest chat lines on a small strip. OnNewChat puts messages into a queue, and
 * SmartUpdate tells at most one of them per pause; after a gap TellWhatWasMissed goes through the
 * stored chat lists and tells everything at once. Both ways pass IsUnknown, which keeps a message
 * from appearing twice, and end in Tell, which sorts the line in and redraws. ForgetWhatIsGone
 * removes whatever the chat lists no longer hold.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>The strip on the hub on which new messages appear one after the other.</summary>
[Screen("PortableChatUI")]
public sealed class UIChatPortable : XUI
{
    private const float TickPause = 5;
    private const int LinesKept = 2;
    /// <summary>
    /// Bounds the memory of told numbers: once 400 newer ones have been noted, a number counts as
    /// unknown again.
    /// </summary>
    private const int NumbersKept = 400;

    private readonly List<JsonTree> m_flowMsgList = [];
    private readonly Queue<string> cacheWords = new();
    /// <summary>
    /// Sorted by time with the newest first; TellWhatWasMissed and Tell rely on this order.
    /// </summary>
    private readonly List<(DateTime Time, string Text, JsonTree Message)> m_lines = [];
    private double m_lastFlowTime;
    private DateTime m_start;

    public UIChatPortable()
    {
        m_clickThrough = true;
        m_autoBringFront = false;
    }

    private SceneObject Message => xSubObject("Message")!;

    public static void Show() => UIMgr.instance.ShowUI("PortableChatUI");

    public override void OnStart()
    {
        base.OnStart();
        // Lower bound for catching up as long as no line is on the strip.
        m_start = GlobalManager.serverUTCTime;
        // Without a line the place belongs to the city behind it.
        xSubObject("talk")!.SetListener(static () => Roads.Open("ChatMainUI"));
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Whoever is quick has opened a window by now, and that lies over it.
        UIMgr.instance.BringFront(this, UIMgr.instance.FindUI("MainUI")?.GetComponent<XUI>(), true);
        string help = ResourceManager.serverConfig.GetString("support_url");
        xSubObject("help")!.SetActive(help.Length > 0);
        xButton("help").SetListener(() => WebPages.Open(help));
        GlobalManager.main_actor?.GetEventController()?.SetEventListener("new_chat", this, OnNewChat, false);
        GlobalManager.main_actor?.GetEventController()?.SetEventListener(ChatController.Cleared, this, OnCleared, false);
        // Forgetting comes first, because the newest line left is where catching up begins. If a
        // removed line still stood there, older messages that were never shown would be passed
        // over.
        ForgetWhatIsGone();
        TellWhatWasMissed();
    }

    private void OnCleared(XEvent e) => ForgetWhatIsGone();

    public override void SmartUpdate()
    {
        double now = World.Current.Clock.Time;
        // The clock moves only when a line was really told. With the last one at 10, a message
        // that comes at 12 waits until after 15, while one that comes at 30 appears with the next
        // update.
        if (now - m_lastFlowTime > TickPause && PlayChatMessage()) m_lastFlowTime = now;
    }

    /// <summary>What was said before the player came is no news.</summary>
    private void OnNewChat(XEvent e)
    {
        if (e.ps.GetBool("first") || e.ps.GetSubJsonTree("chats") is not { } chats) return;
        JsonTree[] news = [.. chats.GetKeysArray().SelectMany(chats.GetSubJsonTreeList)];
        // A single line that is no longer fresh is enough to start catching up. The news is queued
        // after that, since catching up empties the queue; what has been told by then is skipped
        // by its number in PlayChatMessage.
        if (!Array.TrueForAll(news, ChatController.IsFresh)) TellWhatWasMissed();
        m_flowMsgList.AddRange(news);
    }

    /// <summary>While another page lies over the city or the line is lost, the strip hears nothing. Its newest lines stand there as soon as it is back.</summary>
    private void TellWhatWasMissed()
    {
        if (GlobalManager.main_actor?.GetChatController() is not { } talk) return;
        DateTime last = m_lines is [var newest, ..] ? newest.Time : m_start;
        m_flowMsgList.Clear();
        foreach (JsonTree message in ChatController.Spoken.SelectMany(talk.GetChatList).Where(line => line.GetTime("time") > last))
            if (IsUnknown(message)) Tell(message);
    }

    /// <summary>The talk of a guild is none of whoever has left it.</summary>
    private void ForgetWhatIsGone()
    {
        if (GlobalManager.main_actor?.GetChatController() is not { } talk) return;
        // Lines are matched by "sn" against all chat lists as they are now, both those that wait
        // and those on the strip.
        HashSet<int> known = [.. ChatController.Spoken.SelectMany(talk.GetChatList).Select(static line => line.GetInt("sn"))];
        _ = m_flowMsgList.RemoveAll(line => !known.Contains(line.GetInt("sn")));
        if (m_lines.RemoveAll(told => !known.Contains(told.Message.GetInt("sn"))) > 0) Write();
    }

    private bool PlayChatMessage()
    {
        while (m_flowMsgList.Count > 0)
        {
            JsonTree message = m_flowMsgList[0];
            m_flowMsgList.RemoveAt(0);
            // Known or stale messages are dropped within the same call, so they cost no pause.
            if (!IsUnknown(message) || !ChatController.IsFresh(message)) continue;
            Tell(message);
            return true;
        }
        return false;
    }

    /// <summary>
    /// Asking also notes the number, so the answer is true only the first time. Call it once for a
    /// message, just before deciding whether to tell it.
    /// </summary>
    private bool IsUnknown(JsonTree message)
    {
        string number = message.GetString("sn");
        if (cacheWords.Contains(number)) return false;
        cacheWords.Enqueue(number);
        if (cacheWords.Count > NumbersKept) cacheWords.Dequeue();
        return true;
    }

    private void Tell(JsonTree message)
    {
        string line = Localization.Get("s_chat_portable", MarkedText.Escape(message.GetString("name")), MarkedText.Escape(message.GetString("words")));
        DateTime time = message.GetTime("time");
        // Counts the lines that are newer; FindLastIndex gives -1 if there are none, which makes
        // 0, the top. With lines of 12:05 and 12:03, one of 12:04 goes to index 1, and 12:03 then
        // falls off the end. One older than both goes to index 2 and is removed at once.
        int newer = m_lines.FindLastIndex(told => told.Time > time) + 1; // some come late
        m_lines.Insert(newer, (time, GetLocalizationStr(message.GetString("channel")) + line, message));
        if (m_lines.Count > LinesKept) m_lines.RemoveAt(LinesKept);
        Write();
    }

    private void Write()
    {
        xSubObject("talk")!.SetActive(m_lines.Count > 0);
        Message.GetComponentInChildren<Label>(includeInactive: true)!.Text = string.Join('\n', m_lines.Select(static told => told.Text));
    }

    private static string GetLocalizationStr(string channel) => channel switch
    {
        "world" => $"[{Localization.Get("s_world_k")}] ",
        "guild" => $"[{Localization.Get("s_union")}] ",
        _ => "",
    };
}
