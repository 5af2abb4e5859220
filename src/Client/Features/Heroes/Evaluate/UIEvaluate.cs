/*
 * Shows what players wrote about one hero, by score or by time, and sends new lines and likes.
 * Choosing a tab is what loads the list: the tab's listener asks the server and hands the reply to
 * ShowList. OnShow, a like and a sent line therefore all reload by calling SetTab again. The
 * hero's id must be set before that, as the request contains it.
 */
namespace Dravo.Client;

/// <summary>What players say about a hero, and a line to add to it. A page of the hero list.</summary>
[Screen("EvaluateUI")]
public sealed class UIEvaluate : XUI
{
    /// <summary>
    /// These numbers go to the server, while the strings below are the names of the tabs.
    /// </summary>
    private const int ByScore = 1, ByTime = 2;
    private const string Score = "score", Time = "time";

    /// <summary>
    /// The chosen tab is kept here, so the page opens on it again when shown for another hero.
    /// </summary>
    private string m_heroID = "", m_type = Score;
    private UIToggleEx m_funcTab = null!;
    private PropController? m_propCtrl;

    public UIEvaluate() => m_mutexGroup = "Hero";

    /// <summary>
    /// The first number is the least count of letters, the second the greatest.
    /// </summary>
    private static List<int> Limits => ConfigManager.misc.HeroAppraiseContentLimit;

    public static void Show(string hero_id) => UIMgr.instance.ShowUI("EvaluateUI", JsonTree.Create("hero_id", hero_id));

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = GlobalManager.main_actor?.GetPropController();
        m_funcTab = xWidget<UIToggleEx>("FuncTab")!;
        m_funcTab.SetListener(() =>
        {
            m_type = m_funcTab.currentTab!.Name;
            // Any tab other than Time asks for the order by score.
            Ask("hero_appraise/getAppraiseRank", JsonTree.Create("type", m_type == Time ? ByTime : ByScore, "hero_id", m_heroID), ShowList);
        });
        xButton("send").SetListener(Send);
        InputField words = xWidget<InputField>("words")!;
        words.CharacterLimit = Limits[1];
        words.Submitted = _ => Send();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_heroID = e.ps.GetString("hero_id");
        if (m_heroID.Length > 0) m_funcTab.SetTab(m_type, true);
    }

    /// <summary>How long ago something was, in the largest unit that fits.</summary>
    public static string AgeOf(DateTime time, DateTime now) => (now - time).TotalMinutes switch
    {
        < 1 => Localization.Get("s_just_time"),
        < 60 and var minutes => Localization.Get("s_minute", (int)minutes),
        < 1440 and var minutes => Localization.Get("s_hours", (int)(minutes / 60)),
        var minutes => Localization.Get("s_days", (int)(minutes / 1440)),
    };

    private void ShowList(JsonTree reply)
    {
        // One reading of the clock for all rows, so that their ages agree.
        DateTime now = TimeMgr.instance!.serverUTCTime;
        JsonTree likes = m_propCtrl?.GetSubJsonTree("hero_appraise." + m_heroID) ?? JsonTree.Empty;
        XList list = xWidget<XList>("layout")!;
        list.Fill(reply.GetSubJsonTreeList("rank"), (row, entry) => ShowEntry(row, entry, likes, now));
        ScrollView.At(list.Object)?.ResetPosition();
    }

    private void ShowEntry(Widget row, JsonTree entry, JsonTree likes, DateTime now)
    {
        string uid = entry.GetString("uid");
        row.GetWidget<Label>("name")!.SetTyped(entry.GetString("name"));
        row.GetWidget<Label>("power")!.SetInt(entry.GetInt("combat_power"));
        // AgeOf rounds down: 59.9 minutes give 59 minutes, 150 minutes give 2 hours and 2880 give
        // 2 days. A time slightly ahead of the clock counts as just now.
        row.GetWidget<Label>("time")!.Text = AgeOf(entry.GetTime("time"), now);
        row.GetWidget<Label>("score")!.SetInt(entry.GetInt("score"));
        string text = entry.GetString("text");
        row.GetWidget<Label>("text")!.SetTyped(entry.GetBool("house", true) ? Localization.Get(text) : text); // neighbours speak every language; an older server tells nobody apart
        // One like a day: yesterday's counts no more, nor that of the same day a month ago.
        bool isLiked = likes.GetSubJsonTree(uid) is { } like && like.GetBool("like") && GameDay.IsToday(like.GetTime("like_time"), GlobalManager.serverLocalTime);
        row.GetWidget<SpriteWidget>("mark")!.SetSpriteName(isLiked ? "like_on" : "like_off");
        // Players can't like their own line.
        row.GetWidget<Button>("like")!.IsInteractable = uid != m_propCtrl?.GetString("uid");
        // The list is loaded again after a like, which brings the new score and mark. The tab is
        // read when the answer comes, so it is the one open then.
        row.GetWidget<Button>("like")!.SetListener(() =>
            Ask("hero_appraise/like", JsonTree.Create("hero_id", m_heroID, "who", uid), () => m_funcTab.SetTab(m_type, true)));
    }

    private void Send()
    {
        InputField words = xWidget<InputField>("words")!;
        (string text, List<int> limits) = (words.Text.Trim(), Limits);
        // Counts letters as a reader sees them: an e with a combining accent is two chars but one
        // letter. Spaces at the ends are trimmed before and don't count.
        int letters = new StringInfo(text).LengthInTextElements;
        // Tested before the lower limit, so that an empty field gets its own message; the first
        // test that fails is the only one reported.
        if (letters == 0) UIMgr.instance.ShowMessage("s_input_is_empty");
        else if (letters < limits[0]) UIMgr.instance.ShowMessage(Localization.Get("s_appraise_text_count_tip_1", limits[0]));
        else if (letters > limits[1]) UIMgr.instance.ShowMessage(Localization.Get("s_appraise_text_count_tip_2", limits[1]));
        else if (BadWordManager.Instance.isBadWord(text)) UIMgr.instance.ShowMessage("s_is_bad_word_tip");
        else
            Ask("hero_appraise/appraise", JsonTree.Create("hero_id", m_heroID, "text", text), () =>
            {
                // Cleared only in the callback, so the text stays in the field until the line has
                // been accepted.
                words.Text = "";
                // Moves to the list by time, whichever tab was open, and loads it anew.
                m_funcTab.SetTab(Time, true);
            });
    }
}
