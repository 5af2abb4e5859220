/*
 * Shows the guild's sign, name and auto-join setting, opens the windows that change the first two,
 * and lets the player leave. All of it is drawn from the controller's GuildInfo, again whenever
 * the window is shown, returns to the foreground or receives GuildChanged.
 */
namespace Dravo.Client;

/// <summary>Sign, name and door of the guild, and the way out.</summary>
[Screen("GuildManageUI")]
public sealed class UIGuildManage : GuildScreen
{
    private GuildController m_guildCtrl = null!;

    public UIGuildManage()
    {
        isNeedGoBack = true;
        modal = MODAL_TYPE.MODAL;
    }

    public static void Show() => UIMgr.instance.ShowUI("GuildManageUI");

    public override void OnStart()
    {
        base.OnStart();
        m_guildCtrl = GlobalManager.main_actor!.GetGuildController()!;
        xWidget<Button>("logo_area/action").SetListener(() => UIGuildLogo.Show(m_guildCtrl.GuildInfo.GetString("logo")));
        xWidget<Button>("name_area/action").SetListener(UIGuildChangeName.Show);
        // Both outcomes redraw the box from GuildInfo. A refusal leaves that data untouched, so
        // the box falls back to the old setting.
        xWidget<XCheckBox>("toggle_auto_join")!.SetListener(state => m_guildCtrl.setAutoJoin(state, __update_auto_join, __update_auto_join));
        xButton("BtnExit").SetListener(Leave);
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

    [Message] public void GuildChanged() => UpdateUI();

    /// <summary>A leader can only be the last one to go: nobody asks him what he may not do.</summary>
    private void Leave()
    {
        // With mc at 2 a leader only gets the message; with mc at 1 he gets the same question as
        // an ordinary member, and leaveGuild runs after his OK.
        if (m_guildCtrl.IsPlayerLeader && m_guildCtrl.GuildInfo.GetInt("mc") > 1) UIMgr.instance.ShowMessage("s_guild_leader_stays");
        else UIMgr.instance.ShowOKCancelMessageBox("s_exit_union_tip", () => m_guildCtrl.leaveGuild(CloseUI), null);
    }

    private void UpdateUI()
    {
        xWidget<SpriteWidget>("logo_area/logo")!.SetSpriteName(m_guildCtrl.GuildInfo.GetString("logo"));
        xLabel("name_area/name")!.SetTyped(m_guildCtrl.GuildInfo.GetString("name"));
        xSubObject("for_leader")!.SetActive(!m_guildCtrl.IsPlayerLeader);
        __update_auto_join();
    }

    private void __update_auto_join() => xWidget<XCheckBox>("toggle_auto_join")!.SetCheck(m_guildCtrl.GuildInfo.GetBool("auto_join"), false);
}
