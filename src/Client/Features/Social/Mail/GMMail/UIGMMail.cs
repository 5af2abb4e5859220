/*
 * Lets the player write to the game's staff, with a wait between two letters. OnStart restores the
 * drafts, which are stored on the device as they are typed; Send checks them through Complaint,
 * sends them and stores the time. UpdateUI compares that time with the current one and either
 * opens the button or runs a countdown that leads back to UpdateUI.
 */
namespace Dravo.Client;

/// <summary>A letter to those who look after the game, now and then.</summary>
[Screen("GMMailUI")]
public sealed class UIGMMail : XUI
{
    /// <summary>
    /// Times are kept as whole seconds since this moment. Changing it would shift Now against the
    /// times already stored and so falsify the wait.
    /// </summary>
    private readonly DateTime t = new(2017, 10, 2, 0, 0, 0, DateTimeKind.Utc);
    private string uid = "";
    private int interval_time;

    private static KeyValueStore Store => World.Current.Device.Store;

    private string LastSent => uid + ".gmmail_send_time";

    private int Now => XDateEx.GetSecondsBetween(t, GlobalManager.serverUTCTime);

    private InputField Subject => xWidget<InputField>("title_area")!;

    private InputField Content => xWidget<InputField>("content")!;

    public override void OnStart()
    {
        base.OnStart();
        // Has to come before Keep, which builds the storage key from it, so that accounts on one
        // device do not share drafts.
        uid = GlobalManager.main_actor!.GetPropController()!.GetString("uid");
        interval_time = ConfigManager.misc.GmmailSendIntervalTime;
        xButton("send").SetListener(Send);
        Keep(Subject);
        Keep(Content);
    }

    /// <summary>What has been begun is there again next time: the game may have to fetch something new meanwhile.</summary>
    private void Keep(InputField field)
    {
        string place = $"{uid}.gmmail_{field.Object.Name}";
        // The stored text goes in before Changed is set, so restoring it does not write it back.
        field.Text = Store.GetText(place);
        field.Changed = text => Store.SetText(place, text);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    private void UpdateUI()
    {
        // With an interval of 600, a letter sent 200 seconds ago leaves 400. Abs makes a stored
        // time that lies 200 seconds ahead count the same, instead of leaving 800.
        int rest = interval_time - Math.Abs(Now - Store.GetInt(LastSent));
        xButton("send")!.IsInteractable = rest <= 0;
        XCountdown count = xWidget<XCountdown>("sec")!;
        if (rest > 0) count.StartCountdown(rest, XCountdown.MODE.D_H_M_S, UpdateUI);
        else xLabel("sec")!.SetTextKey("s_send");
        ShowLink("facebook_group", ResourceManager.serverConfig.GetString("facebook.group"), "s_fb_group");
        ShowLink("support_mail", ResourceManager.serverConfig.GetString("mailto"), "s_support_mail");
    }

    private void ShowLink(string place, string address, string text)
    {
        xSubObject(place)!.SetActive(address.Length > 0);
        if (address.Length == 0) return;
        Label link = xWidget<Label>($"{place}/link")!;
        link.Text = $"[url={address}][u]{Localization.Get(text)}[/u][/url]";
        link.Object.SetListener(() => WebPages.Open(address));
    }

    private void Send()
    {
        if (Complaint() is { } complaint)
        {
            UIMgr.instance.ShowMessage(complaint);
            if (Subject.Text.Length > 0 && Content.Text.Length == 0) Content.IsFocused = true;
            return;
        }
        Ask("email/sendGMEmail", JsonTree.Create("title", Subject.Text, "text", Content.Text), () =>
        {
            Subject.Text = Content.Text = "";
            UIMgr.instance.ShowMessage("s_send_email_success");
            // Has to precede UpdateUI, which reads it to start the wait.
            Store.SetInt(LastSent, Now);
            UpdateUI();
            CloseUI();
        });
    }

    /// <summary>
    /// Gives the first complaint, or null if the letter may go. It is a text key or, from OutOf, a
    /// finished text.
    /// </summary>
    private string? Complaint()
    {
        (int subject, int content) = (Subject.Text.Trim().Length, Content.Text.Trim().Length);
        if (subject == 0 && content == 0) return "s_input_is_empty";
        if (content == 0) return "s_suggest_content_empty_tip";
        if (subject == 0) return "s_suggest_title_empty_tip";
        return OutOf("gmmail_subject_limit", subject, "s_hero_gmmail_title_limit_1", "s_hero_gmmail_title_limit_2")
            ?? OutOf("gmmail_content_limit", content, "s_suggest_content_empty_tip_1", "s_suggest_content_empty_tip_2")
            ?? (BadWordManager.Instance.isBadWord(Content.Text) || BadWordManager.Instance.isBadWord(Subject.Text) ? "s_is_bad_word_tip" : null);
    }

    /// <summary>Without a limit in the tables any length is fine.</summary>
    private static string? OutOf(string limit, int length, string tooShort, string tooLong)
    {
        if (ConfigManager.misc.Tree.GetIntList(limit) is not [var least, var most]) return null;
        // Both limits are themselves allowed: with 5 and 200, a length of 4 is too short and 201
        // too long.
        if (length < least) return Localization.Get(tooShort, least);
        return length > most ? Localization.Get(tooLong, most) : null;
    }
}
