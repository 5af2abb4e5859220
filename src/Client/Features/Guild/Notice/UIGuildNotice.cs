/*
 * Shows the guild's notice in an input field and sends the edited text through UpdateNotice. The
 * field is read when btn_ok is pressed, and the window closes once the controller calls back.
 */
namespace Dravo.Client;

/// <summary>What all members read first.</summary>
[Screen("GuildNoticeUI")]
public sealed class UIGuildNotice : GuildScreen
{
    public UIGuildNotice()
    {
        isNeedGoBack = true;
        modal = MODAL_TYPE.MODAL;
    }

    public static void Show() => UIMgr.instance.ShowUI("GuildNoticeUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GuildController guild = GlobalManager.main_actor!.GetGuildController()!;
        InputField notice = xWidget<InputField>("notice")!;
        notice.Text = Localization.Get(guild.GuildInfo.GetString("notice"));
        xSubObject("for_leader")!.SetActive(!guild.IsPlayerLeader);
        xButton("btn_ok").SetListener(() => guild.UpdateNotice(notice.Text, CloseUI));
    }
}
