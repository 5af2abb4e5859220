/*
 * Draws the lines that ChatController holds for the chosen channel, and again when the tab
 * changes, when "new_chat" brings lines for it, and at a steady interval. A sent message isn't
 * added here: __on_speak hands it to the controller, and it shows up once the gateway brings it
 * back. Until the server has taken the words, ChatDraft keeps them, and Said or GiveBack settles
 * what becomes of them. OnStart creates the draft and restores channel, partner and words, so it
 * must run before OnShow.
 */
namespace Dravo.Client;

/// <summary>The chat, one channel at a time.</summary>
[Screen("ChatMainUI")]
public sealed class UIChatMain : XUI
{
    /// <summary>
    /// Both the name of the chosen tab's object and the key into ChatController's lists, so a tab
    /// must be named like a channel known there; the lookup throws for any other.
    /// </summary>
    private string m_curChannel = "world";

    /// <summary>Whom private words are for: whoever wrote last, until the player has begun to answer.</summary>
    private JsonTree m_partner = JsonTree.Empty;

    private ChatDraft m_draft = null!;

    public UIChatMain() => isNeedGoBack = true;

    private static SceneObject Actor => GlobalManager.main_actor!;

    private static ChatController Chat => Actor.GetChatController()!;

    private InputField Words => xWidget<InputField>("speak_area/words")!;

    private ScrollView View => xWidget<ScrollView>("chat_panel")!;

    public static void Show() => UIMgr.instance.ShowUI("ChatMainUI");

    public override void OnStart()
    {
        base.OnStart();
        xWidget<UIToggleEx>("category")!.SetListener(() =>
        {
            m_curChannel = xWidget<UIToggleEx>("category")!.currentTab!.Object.Name;
            UpdateChatList();
            KeepDraft();
        });
        xButton("send").SetListener(() => __on_speak(Words.Text, m_curChannel));
        Words.Submitted = _ => __on_speak(Words.Text, m_curChannel);
        m_draft = new ChatDraft(this);
        // Restored before Changed is set below, so that putting the old words back doesn't itself
        // store a draft.
        if (m_draft.Read() is { Count: > 0 } draft)
            (m_curChannel, m_partner, Words.Text) = (draft.GetString("channel"), draft.GetSubJsonTree("partner") ?? JsonTree.Empty, draft.GetString("words"));
        Words.Changed = _ => KeepDraft();
        // Rows are filled with the current time and would grow stale. NONE keeps the redraw from
        // moving somebody who is reading older lines.
        Repeat(ChatRow.Minute, () => UpdateChatList(XList.AUTO_SCROLL_MODE.NONE));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Actor.GetEventController()!.SetEventListener("new_chat", this, OnNewChat, false);
        // The channel decides the tab here, not the other way round, so one restored from a draft
        // is the one that opens.
        xWidget<UIToggleEx>("category")!.SetTab(m_curChannel, false);
        UpdateChatList();
    }

    public void UpdateUI() => UpdateChatList();

    /// <summary>The message has arrived. The field may hold the next one by now.</summary>
    [Message] public void SendFinish() => View.ScrollSmooth(0, 1, true);

    private void KeepDraft() => m_draft.Keep(Words.Text, m_curChannel, m_partner);

    private void OnNewChat(XEvent e)
    {
        if (!IsActive()) return;
        // The event carries new lines by channel, so for "guild" the path is "chats.guild". News
        // elsewhere only changes the counts on the tabs.
        if (e.ps.GetSubJsonTreeList("chats." + m_curChannel) is { Count: > 0 } news) UpdateChatList(ChatRow.ModeOf(View, news));
        else ShowUnread();
    }

    private void UpdateChatList(XList.AUTO_SCROLL_MODE mode = XList.AUTO_SCROLL_MODE.LAST)
    {
        ShowWhomFor();
        DateTime now = GlobalManager.serverUTCTime;
        XList list = xWidget<XList>("chat_list")!;
        list.autoScrollMode = mode;
        list.m_empty = m_curChannel switch { "system" => "s_chat_no_news", ChatController.Private => "s_chat_no_notes", _ => "s_chat_nothing" };
        list.Fill(Chat.GetChatList(m_curChannel), (row, message) =>
        {
            ChatRow.Fill(row, message, now);
            row.GetWidget<Label>("server")!.SetTextKey(message.GetString("server_name"));
            ShowTranslation(row, message);
        });
        list.UpdateScroll();
        // Must come before ShowUnread: it moves the seen number up to the newest line, and the
        // open channel then counts 0.
        Chat.MarkRead(m_curChannel);
        ShowUnread();
    }

    private void ShowWhomFor()
    {
        bool isPrivate = m_curChannel == ChatController.Private;
        if (m_partner.IsEmpty() || Words.Text.Length == 0) m_partner = Chat.LastWriter(); // a look at another channel doesn't change who is answered
        Words.Hint = !isPrivate || m_partner.IsEmpty() ? Localization.Get("s_chat_hint") : Localization.Get("s_chat_answer", m_partner.GetString("name"));
        // Nobody can write to "system", nor privately before somebody has written. __on_speak
        // relies on the first, since it treats whatever is neither world nor guild as private.
        xSubObject("speak_area")!.SetActive(m_curChannel != "system" && !(isPrivate && m_partner.IsEmpty()));
    }

    private void ShowUnread()
    {
        foreach (SceneObject tab in xSubObject("category")!.Children) tab.SetGuideCount(Chat.GetUnread(tab.Name));
    }

    /// <summary>Only where the server knows somebody who translates.</summary>
    private static void ShowTranslation(Widget row, JsonTree message)
    {
        Button button = row.GetWidget<Button>("t")!;
        // Lines that nobody has spoken have no "uid" and get no button.
        button.Object.SetActive(ResourceManager.serverConfig.GetBool("has_translator") && message.GetString("uid").Length > 0);
        button.IsInteractable = !message.GetBool("translated");
        string words = message.GetString("words");
        button.SetListener(() => Server.Ask("/translateMgr/translate",
            JsonTree.Create("text", words, "from_lang", "", "to_lang", LocalizationMgr.languageShortCode), reply =>
            {
                // Changes the message that the controller's list holds, not just the row, so a
                // later redraw shows the translation, even if this row is gone by now.
                message["translated"] = true;
                message["original"] = words;
                message["words"] = reply.GetString("t_text");
                if (!row.IsAlive()) return;
                row.GetWidget<Label>("words")!.SetTyped(message.GetString("words"));
                button.IsInteractable = false;
            }));
    }

    private void __on_speak(string words, string channel)
    {
        words = words.Trim();
        if (words.Length == 0 || BadWordManager.Instance.isBadWord(words))
        {
            UIMgr.instance.ShowMessage(words.Length == 0 ? "s_input_is_empty" : "s_is_bad_word_tip");
            return;
        }
        // Held in a local because an empty field lets ShowWhomFor replace m_partner with a newer
        // writer before the server has answered.
        JsonTree partner = m_partner;
        if (channel == ChatController.Private && partner.IsEmpty()) return;
        Words.Text = "";
        // Comes after the field is emptied: if that sets off Changed, KeepDraft clears the store,
        // and the words under way must be put back.
        m_draft.Keep(words, channel, partner);
        if (channel == "world") Chat.SpeakWorld(words, GiveBack, Said);
        else if (channel == "guild") Chat.SpeakUnion(words, GiveBack, Said);
        else Chat.SpeakPrivate(partner.GetString("uid"), words, GiveBack, Said);

        void Said() => m_draft.Forget(words);

        // Runs when the server refuses or the world chat isn't open yet. A message begun meanwhile
        // is left alone. The partner is set before the text, so a draft stored on that change has
        // the right one.
        void GiveBack()
        {
            // Somebody else may have written meanwhile, and these words are not for him.
            if (Words.Text.Length == 0) (m_partner, Words.Text) = (partner, words);
        }
    }
}
