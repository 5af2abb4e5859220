/*
 * Shows the player's guild from the controller's GuildInfo, with the guild chat and buttons to the
 * other guild windows. Show has the controller read the guild first and opens the window from the
 * callback, so that UpdateUI finds fresh data. Showing, coming back to the foreground and the
 * GuildChanged message redraw everything, while new guild chat and a timer refill the chat list
 * alone. Typed words pass through m_draft, which is read back when the window starts.
 */
namespace Dravo.Client;

/// <summary>The player's guild: who it is, what there is to do, and its chat.</summary>
[Screen("GuildMainUI")]
public sealed class UIGuildMain : GuildScreen
{
    private GuildController m_guildCtrl = null!;
    private ChatDraft m_draft = null!;

    public UIGuildMain() => isNeedGoBack = true;

    private static SceneObject Actor => GlobalManager.main_actor!;

    private InputField Words => xWidget<InputField>("speak_area/words")!;

    [Road("GuildMainUI")]
    public static void Show() => Actor.GetGuildController()!.syncGuildInfo(static () => UIMgr.instance.ShowUI("GuildMainUI"));

    public static void Close() => UIMgr.instance.CloseUI("GuildMainUI");

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("GuildMainUI");

    public override void OnStart()
    {
        base.OnStart();
        m_guildCtrl = Actor.GetGuildController()!;
        Actor.GetEventController()!.SetEventListener("new_chat", this, OnNewChat, false);
        Actor.GetGuideController()?.SetEventListener(GuildController.GuildPoint_Req_Count, this, _ => ShowRequests());
        // Rows are filled against the time of the refill, so they have to be filled again as time
        // passes. Nothing new has come then, hence NONE.
        Repeat(ChatRow.Minute, () => __update_guild_chat(XList.AUTO_SCROLL_MODE.NONE));
        xButton("BtnNotice").SetListener(static () => UIMgr.instance.ShowUI("GuildNoticeUI"));
        xButton("btn_mgr").SetListener(static () => UIMgr.instance.ShowUI("GuildManageUI"));
        xButton("BtnShop").SetListener(static () => UIShop.ShowShop("guild", ""));
        xButton("btn_guild_match").SetListener(static () => Roads.Open("GuildMatchMainUI"));
        xButton("btn_mem_list").SetListener(static () => UIMgr.instance.ShowUI("GuildMemberListUI"));
        // Leadership is looked up at each press, since it can pass to somebody else while the
        // window is open.
        xButton("btn_req_list").SetListener(() =>
        {
            if (m_guildCtrl.IsPlayerLeader) UIMgr.instance.ShowUI("GuildReqListUI");
            else UIMgr.instance.ShowMessage("s_need_guild_leader_perm");
        });
        xButton("send").SetListener(Speak);
        Words.Submitted = _ => Speak();
        m_draft = new ChatDraft(this);
        // The draft goes into the box before Changed is set, so putting it back does not count as
        // typing.
        Words.Text = m_draft.Read().GetString("words");
        Words.Changed = words => m_draft.Keep(words);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    public override void OnForeground()
    {
        base.OnForeground();
        UpdateUI();
    }

    /// <summary>
    /// The controller sends this by the string "GuildChanged" once it has replaced GuildInfo, so
    /// the two names must change together.
    /// </summary>
    [Message] public void GuildChanged() => UpdateUI();

    private void UpdateUI()
    {
        JsonTree guild = m_guildCtrl.GuildInfo;
        xWidget<SpriteWidget>("info_panel/logo")!.SetSpriteName(guild.GetString("logo"));
        xLabel("info_panel/name")!.SetTyped(guild.GetString("name"));
        xLabel("info_panel/leader_name")!.SetTyped(guild.GetString("leader_name"));
        xLabel("info_panel/t_cp")!.SetInt(guild.GetInt("t_cp"));
        string notice = guild.GetString("notice");
        xLabel("notice")!.SetTyped(Localization.Get(notice.Length > 0 ? notice : "s_guild_no_notice"));
        ShowRequests();
        __update_guild_chat();
    }

    /// <summary>
    /// Without a guide controller the comparison with true yields false, and no point is shown.
    /// </summary>
    private void ShowRequests() =>
        xSubObject("btn_req_list")!.ShowGuidePoint(Actor.GetGuideController()?.IsNeedHandle(GuildController.GuildPoint_Req_Count) == true);

    private void __update_guild_chat(XList.AUTO_SCROLL_MODE mode = XList.AUTO_SCROLL_MODE.LAST)
    {
        DateTime now = GlobalManager.serverUTCTime;
        XList list = xWidget<XList>("ChatList")!;
        list.autoScrollMode = mode;
        list.Fill(Actor.GetChatController()!.GetChatList("guild"), (row, message) => ChatRow.Fill(row, message, now));
        list.UpdateScroll();
        Actor.GetChatController()!.MarkRead("guild");
    }

    private void OnNewChat(XEvent e)
    {
        // The mode is worked out from the panel before the refill, while it still stands as the
        // player left it.
        if (IsActive() && e.ps.GetSubJsonTreeList("chats.guild") is { Count: > 0 } news) __update_guild_chat(ChatRow.ModeOf(xWidget<ScrollView>("ListPanel")!, news));
    }

    private void Speak()
    {
        string words = Words.Text.Trim();
        Words.IsFocused = true; // whoever has pressed the button goes on typing, too
        if (words.Length == 0)
        {
            UIMgr.instance.ShowMessage("s_input_is_empty");
            return;
        }
        Words.Text = "";
        // Kept after the box has been cleared, so that the words outlive the wait for the
        // callbacks below.
        m_draft.Keep(words);
        // The first callback puts the words back only into an empty box, or it would overwrite a
        // line begun meanwhile.
        Actor.GetChatController()!.SpeakUnion(words, () =>
        {
            if (Words.Text.Length == 0) Words.Text = words;
        }, () => m_draft.Forget(words));
    }
}
